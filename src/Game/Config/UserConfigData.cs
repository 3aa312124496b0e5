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
