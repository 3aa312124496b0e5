using Newtonsoft.Json;

namespace Quillet.Game;

// This part loads levels, and decides whether the player gets a harder version of a level.
public sealed partial class DataManager
{
    /// <summary>Loads the levels of a sub-world, unless they are loaded already. After an error, <see cref="WordData"/> contains no levels.</summary>
    public void LoadLevel(int world, int subWorld)
    {
        var index = world * Const.NUM_SUBWORLD + subWorld + 1;
        if (WordData.GameNormalSubWorld?.Number == index) return;
        WordData.GameNormalSubWorld = null;
        try
        {
            WordData.GameNormalSubWorld = LevelAssetLoadUtils.GetSubWorld(world, subWorld);
            WordData.GameNormalSubWorld.Number = index;
        }
        catch (Exception error) when (error is IOException or JsonException) { KeelLog.Log.Exception(error); }
    }

    /// <summary>
    /// Returns the level to play. Players with many coins sometimes get a harder version of a new level, if the server has sent any. This is decided
    /// only once for each new level.
    /// </summary>
    public GameLevel? GetGameLevel(int worldIndex, int subWorldIndex, int levelIndex)
    {
        LevelData.IsDynamicLevel = false;
        if (!HasUserConfig || BusinessData.ConfigData.LevelDifficultyConfig is not { } difficulty)
        {
            // "The segment has no configuration, so the normal level is loaded"
            KeelLog.Log.Info("用户分层数据空，加载默认关卡");
            return GetNormalLevel(levelIndex);
        }
        if (WordData.AttatchWordLib is null)
        {
            // "There are no hard levels, so the normal one is loaded"
            KeelLog.Log.Info("动态关卡数据空，加载默认关卡");
            return GetNormalLevel(levelIndex);
        }
        var wasHardBefore = LevelData.CurrentLevelType == LevelData.LevelType.Hard;
        if (!wasHardBefore && !IsReadyForHardLevel(difficulty)) return GetNormalLevel(levelIndex);
        if (WordData.GameHardSubWorld?.GetGameLevel(levelIndex) is not { } hardLevel) return GetNormalLevel(levelIndex);

        // "Entering the hard level again", or "for the first time"
        KeelLog.Log.Info(wasHardBefore ? "再次进入动态关卡" : "第一次进入动态关卡");
        LevelData.DynamicLevel = LevelData.CurrentAbsUnlockLevel;
        LevelData.CurrentLevelType = LevelData.LevelType.Hard;
        LevelData.IsDynamicLevel = true;
        return hardLevel;
    }

    private GameLevel? GetNormalLevel(int levelIndex)
    {
        LevelData.CurrentLevelType = LevelData.LevelType.Easy;
        return WordData.GameNormalSubWorld?.GetGameLevel(levelIndex);
    }

    private bool IsReadyForHardLevel(UserConfigLevelDifficulty difficulty) =>
        LevelData.CurrentLevelType == LevelData.LevelType.Default
        && CurrencyData.CurrentBalance >= difficulty.LevelDifficultyAdjustCoins
        && LevelData.CurrentAbsUnlockLevel - LevelData.DynamicLevel >= difficulty.LevelDifficultyAdjustIndex;
}
