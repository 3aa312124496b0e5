namespace Quillet.Game;

/// <summary>Holds the business configuration of the player's segment. There is none before the first is installed.</summary>
public sealed class UserConfigData
{
    private UserConfig? _userLevelConfigData;

    public UserConfigADs ADsConfig => _userLevelConfigData?.ConfigADs ?? UserConfigADs.Usual;
    public UserConfigLevelDifficulty? LevelDifficultyConfig => _userLevelConfigData?.ConfigLevelDifficulty;
    public RateDialogConfig? ConfigRateDialog => _userLevelConfigData?.ConfigRateDialog;
    public IapStore? IapStore => _userLevelConfigData?.ConfigStoreData;

    public UserConfig? GetCurrentUserConfig() => _userLevelConfigData;
    public void SetUserConfigData(UserConfig config) => _userLevelConfigData = config;
}

public sealed class UserConfig
{
    public UserConfigADs? ConfigADs;
    public UserConfigLevelDifficulty? ConfigLevelDifficulty;
    public IapStore? ConfigStoreData;
    public RateDialogConfig? ConfigRateDialog;
}

/// <summary>When ads are offered. A placement that isn't configured is switched off.</summary>
public sealed class UserConfigADs
{
    /// <summary>What holds while nothing was configured.</summary>
    public static UserConfigADs Usual { get; } = new()
    {
        VideoCycleHours = Const.RewardVideoResetPerHours, VideoMaxCount = 20,
        GamePlayRewardVideoConfig_ = new() { IsShown = true, BeginLevel = 5, RewardHint = true, VideoWaitTime = 120, WrongTimes = 3 },
    };

    /// <summary>After so many visits to the shop there are ads between levels.</summary>
    public int InterstitialShopOpenTimes;
    /// <summary>So many rewarded videos can be watched in so many hours.</summary>
    public int VideoMaxCount;
    public int VideoCycleHours;
    public GamePlayRewardVideoConfig? GamePlayRewardVideoConfig_;
    public SubworldRewardVideoConfig? SubworldRewardVideoConfig;
}

/// <summary>A place where videos are offered for a reward.</summary>
public class BaseRewardVideoConfig
{
    public bool IsShown;
    /// <summary>From this level on.</summary>
    public int BeginLevel;
    public int RewardCoin;
    /// <summary>A hint in place of the coins.</summary>
    public bool RewardHint;
    /// <summary>Seconds from one video to the next.</summary>
    public int VideoWaitTime;
}

/// <summary>The video that is offered when a sub-world is complete.</summary>
public sealed class SubworldRewardVideoConfig : BaseRewardVideoConfig;

/// <summary>The video that is offered within a level.</summary>
public sealed class GamePlayRewardVideoConfig : BaseRewardVideoConfig
{
    /// <summary>After so many wrong words in a row it is offered at once.</summary>
    public int WrongTimes;
}

/// <summary>From when on a player gets the harder levels.</summary>
public sealed class UserConfigLevelDifficulty
{
    public int LevelDifficultyAdjustCoins;
    public int LevelDifficultyAdjustIndex;
}

/// <summary>When the player is asked to rate the game.</summary>
public sealed class RateDialogConfig
{
    public bool IsShown;
    /// <summary>Ask with the dialog that takes a comment.</summary>
    public bool IsFilterComment;
    public int FirstBeginLevel;
    public int SecondBeginLevel;
}
