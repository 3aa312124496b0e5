namespace Quillet.Game;

/// <summary>Holds the business configuration of the player's segment. There is none before the first is installed.</summary>
public sealed class UserConfigData
{
    private UserConfig? _userLevelConfigData;

    public UserConfigADs? ADsConfig => _userLevelConfigData?.ConfigADs;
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

public sealed class UserConfigADs
{
    /// <summary>After so many visits to the shop there are ads between levels.</summary>
    public int InterstitialShopOpenTimes;
    public GamePlayRewardVideoConfig? GamePlayRewardVideoConfig_;
    public SubworldRewardVideoConfig? SubworldRewardVideoConfig;
}

/// <summary>The video that is offered when a sub-world is complete.</summary>
public sealed class SubworldRewardVideoConfig
{
    public int RewardCoin;
}

/// <summary>When a video is offered within a level.</summary>
public sealed class GamePlayRewardVideoConfig
{
    /// <summary>After so many wrong words in a row.</summary>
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
