namespace Quillet.Game;

/// <summary>Holds the business configuration of the player's segment. There is none before the first is installed.</summary>
public sealed class UserConfigData
{
    private UserConfig? _userLevelConfigData;

    public UserConfigADs? ADsConfig => _userLevelConfigData?.ConfigADs;
    public UserConfigLevelDifficulty? LevelDifficultyConfig => _userLevelConfigData?.ConfigLevelDifficulty;

    public UserConfig? GetCurrentUserConfig() => _userLevelConfigData;
    public void SetUserConfigData(UserConfig config) => _userLevelConfigData = config;
}

public sealed class UserConfig
{
    public UserConfigADs? ConfigADs;
    public UserConfigLevelDifficulty? ConfigLevelDifficulty;
}

public sealed class UserConfigADs
{
    /// <summary>After so many visits to the shop there are ads between levels.</summary>
    public int InterstitialShopOpenTimes;
}

/// <summary>From when on a player gets the harder levels.</summary>
public sealed class UserConfigLevelDifficulty
{
    public int LevelDifficultyAdjustCoins;
    public int LevelDifficultyAdjustIndex;
}
