namespace Quillet.Game;

/// <summary>
/// Holds the configuration of the player's segment. It is missing until the first one has been installed, and can be replaced at any time. So callers
/// mustn't store parts of it.
/// </summary>
public sealed class UserConfigData
{
    private UserConfig? config;

    public UserConfigADs ADsConfig => config?.ConfigADs ?? UserConfigADs.None;
    public IapStore? IapStore => config?.ConfigStoreData;
    public UserConfigGiftReward? RewardConfig => config?.ConfigGiftReward;
    public UserConfigLevelDifficulty? LevelDifficultyConfig => config?.ConfigLevelDifficulty;
    public ConfigRateDialog? ConfigRateDialog => config?.ConfigRateDialog;

    public UserConfig? GetCurrentUserConfig() => config;

    /// <param name="hintProduct">The index of the contents that the player gets in packs of the shop.</param>
    public void SetUserConfigData(UserConfig config, int hintProduct = 0)
    {
        this.config = config;
        ConvertIapType(hintProduct);
    }

    public void ConvertIapType(int hintProduct) => IapStore?.ConvertIapType(hintProduct);
}

/// <summary>The configuration of a segment: ads, shop, gifts, difficulty, and the request to rate the game.</summary>
public sealed class UserConfig
{
    public string? ConfigName;
    public UserConfigADs? ConfigADs;
    public IapStore? ConfigStoreData;
    public UserConfigGiftReward? ConfigGiftReward;
    public UserConfigLevelDifficulty? ConfigLevelDifficulty;
    public ConfigRateDialog? ConfigRateDialog;
}

/// <summary>The conditions under which a player gets the harder levels.</summary>
public sealed class UserConfigLevelDifficulty
{
    /// <summary>The player has to have at least this many coins.</summary>
    public int LevelDifficultyAdjustCoins;

    /// <summary>The number of levels between two harder ones.</summary>
    public int LevelDifficultyAdjustIndex;
}

/// <summary>The conditions under which the player is asked to rate the game.</summary>
public sealed class ConfigRateDialog
{
    public bool IsShown;

    /// <summary>Whether to use the dialog that also accepts a comment.</summary>
    public bool IsFilterComment;

    public int FirstBeginLevel;
    public int SecondBeginLevel;
    public int RewardCoin;
}

/// <summary>The prizes of the lucky wheel, and the daily gifts.</summary>
public sealed class UserConfigGiftReward
{
    /// <summary>The amounts of the eight prizes: "20,50,...".</summary>
    public string LuckyWheelRewadCount = "";

    /// <summary>The probability of each prize.</summary>
    public string LuckyWheelProbability = "";

    public UserConfigDailySign? DailySign;
}

public sealed class UserConfigDailySign
{
    public int DailyStartHour = 3;
    public int DailyStartMinutes;

    /// <summary>Rounds of gifts. New players get the first round once, and after that the second one is repeated.</summary>
    public UserConfigDailyGiftRound[] DailyGifts = [];
}

/// <summary>A round of daily gifts, with one for each day.</summary>
public sealed class UserConfigDailyGiftRound
{
    public int Round;
    public UserConfigDailyGiftItem[] Items = [];
}
