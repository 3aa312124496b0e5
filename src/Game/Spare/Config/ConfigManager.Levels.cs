namespace Quillet.Game;

// Single values of the levels of the puzzle game that is open.
public sealed partial class ConfigManager
{
    public int GetTileLevelConfigCount() => TileLevelConfigs.Count;

    // If a level doesn't exist, these methods return the values of the first level.
    public string GetTileLevelRewardById(int levelId) => GetTileLevelConfigById(levelId)?.LevelReward ?? "";
    public int GetSelectedLevelReplayCoin(int levelId) => GetTileLevelConfigById(levelId)?.ReplayCoin ?? 0;
    public int GetTileLevelScale(int levelId) => GetTileLevelConfigById(levelId)?.Scale ?? 0;
}
