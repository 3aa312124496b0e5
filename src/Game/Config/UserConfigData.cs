namespace Quillet.Game;

/// <summary>
/// Holds the business configuration of the player's segment. There is none before the first is installed, and a new one can come at
/// any time, so nobody keeps a part of it.
/// </summary>
public sealed class UserConfigData
{
    private UserConfig? _userLevelConfigData;

    public UserConfigADs ADsConfig => _userLevelConfigData?.ConfigADs ?? UserConfigADs.None;
    public IapStore? IapStore => _userLevelConfigData?.ConfigStoreData;
    public UserConfigGiftReward? RewardConfig => _userLevelConfigData?.ConfigGiftReward;
    public UserConfigLevelDifficulty? LevelDifficultyConfig => _userLevelConfigData?.ConfigLevelDifficulty;
    public ConfigRateDialog? ConfigRateDialog => _userLevelConfigData?.ConfigRateDialog;

    public UserConfig? GetCurrentUserConfig() => _userLevelConfigData;

    /// <param name="hintProduct">Which variant of each pack the player gets.</param>
    public void SetUserConfigData(UserConfig config, int hintProduct = 0)
    {
        _userLevelConfigData = config;
        ConvertIapType(hintProduct);
    }

    public void ConvertIapType(int hintProduct) => IapStore?.ConvertIapType(hintProduct);
}

/// <summary>What the game offers to players of one segment.</summary>
public sealed class UserConfig
{
    public string? ConfigName;
    public UserConfigADs? ConfigADs;
    public IapStore? ConfigStoreData;
    public UserConfigGiftReward? ConfigGiftReward;
    public UserConfigLevelDifficulty? ConfigLevelDifficulty;
    public ConfigRateDialog? ConfigRateDialog;
}

/// <summary>From when on a player gets the harder levels.</summary>
public sealed class UserConfigLevelDifficulty
{
    public int LevelDifficultyAdjustCoins;
    public int LevelDifficultyAdjustIndex;
}

/// <summary>When the player is asked to rate the game.</summary>
public sealed class ConfigRateDialog
{
    public bool IsShown;
    /// <summary>Ask with the dialog that takes a comment.</summary>
    public bool IsFilterComment;
    public int FirstBeginLevel;
    public int SecondBeginLevel;
    public int RewardCoin;
}

/// <summary>The wheel's prizes and the gifts of each day.</summary>
public sealed class UserConfigGiftReward
{
    /// <summary>Eight amounts, and how likely each is: "20,50,...".</summary>
    public string LuckyWheelRewadCount = "";
    public string LuckyWheelProbability = "";
    public UserConfigDailySign? DailySign;
}

public sealed class UserConfigDailySign
{
    public int DailyStartHour = 3;
    public int DailyStartMinutes;
    /// <summary>The first is for new players, the second comes again and again.</summary>
    public UserConfigDailyGiftRound[] DailyGifts = [];

    /// <summary>When a day of gifts begins.</summary>
    public TimeSpan GetStartTimeSpan() => new(DailyStartHour, DailyStartMinutes, 0);
}

/// <summary>A gift for each day.</summary>
public sealed class UserConfigDailyGiftRound
{
    public int Round;
    public UserConfigDailyGiftItem[] Items = [];
}
