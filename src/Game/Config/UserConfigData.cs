namespace Quillet.Game;

/// <summary>
/// Holds the configuration for the player's segment, which is null until it has been loaded. The configuration can be replaced at any time, so other code
/// mustn't keep references to parts of it.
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

    /// <param name="hintProduct">The index of the player's group, which determines how many hints a shop pack contains.</param>
    public void SetUserConfigData(UserConfig config, int hintProduct = 0)
    {
        this.config = config;
        ConvertIapType(hintProduct);
    }

    public void ConvertIapType(int hintProduct) => IapStore?.ConvertIapType(hintProduct);
}

/// <summary>The configuration for a segment of players: ads, shop, gifts, difficulty, and the request to rate the game.</summary>
public sealed class UserConfig
{
    public string? ConfigName;
    public UserConfigADs? ConfigADs;
    public IapStore? ConfigStoreData;
    public UserConfigGiftReward? ConfigGiftReward;
    public UserConfigLevelDifficulty? ConfigLevelDifficulty;
    public ConfigRateDialog? ConfigRateDialog;
}

/// <summary>The conditions under which the player gets harder levels.</summary>
public sealed class UserConfigLevelDifficulty
{
    /// <summary>The number of coins that a player must have to get harder levels.</summary>
    public int LevelDifficultyAdjustCoins;

    /// <summary>The smallest distance between two hard levels. If it is 5, at most every fifth level is hard.</summary>
    public int LevelDifficultyAdjustIndex;
}

/// <summary>The conditions under which the player is asked to rate the game.</summary>
public sealed class ConfigRateDialog
{
    public bool IsShown;

    /// <summary>Whether the player can also write a comment when rating the game.</summary>
    public bool IsFilterComment;

    public int FirstBeginLevel;
    public int SecondBeginLevel;
    public int RewardCoin;
}

/// <summary>The prizes of the lucky wheel, and the daily gifts.</summary>
public sealed class UserConfigGiftReward
{
    /// <summary>The amounts of the lucky wheel's eight prizes, such as "20,50,...".</summary>
    public string LuckyWheelRewadCount = "";

    /// <summary>The probability of each prize of the lucky wheel.</summary>
    public string LuckyWheelProbability = "";

    public UserConfigDailySign? DailySign;
}

public sealed partial class UserConfigDailySign
{
    public int DailyStartHour = 3;
    public int DailyStartMinutes;

    /// <summary>The daily gifts, in rounds of several days. New players get the first round once; after that, the second one is repeated.</summary>
    public UserConfigDailyGiftRound[] DailyGifts = [];
}

/// <summary>A round of daily gifts, with one gift for each day.</summary>
public sealed class UserConfigDailyGiftRound
{
    public int Round;
    public UserConfigDailyGiftItem[] Items = [];
}
