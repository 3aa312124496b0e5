namespace Quillet.Game;

// Where the player stands, as reports ask for it.
public static partial class CUtils
{
    private const string NoLevel = "-1";
    private const int LongestErrorType = 20, ErrorTypeStart = 18;

    private static LevelData Level => Data.LevelData;

    public static int GetRemainAllHint() => Data.SkillData.MultiHintRemainCount + Data.SkillData.SpecificHintRemainCount + Data.SkillData.NormalHintRemainCount;

    /// <summary>-1 outside of the classic levels.</summary>
    public static int GetCurAbsClassicLevel() => PlayMode.FindByLevelScene(Stage.Scenes.Active) is { HasClassicLevels: true } ? Level.CurrentAbsLevel : -1;

    /// <summary>"2-7", or "-1" where no butterflies fly.</summary>
    public static string GetCurAbsButterflyLevel() => PlayMode.FindByLevelScene(Stage.Scenes.Active)?.GardenLevelName ?? NoLevel;

    /// <summary>The same in any scene; "-1" for who hasn't begun.</summary>
    public static string GetLastAbsButterflyLevel()
    {
        var (garden, level) = (Level.ButterflyCurrentSubworld, Level.GetCurrentUnlockLevel());
        return (garden, level) == (0, 0) ? NoLevel : $"{garden + 1}-{level + 1}";
    }

    public static bool Is13LevelAndShowGUid() => Level.CurrentAbsUnlockLevel == 13 && !Data.GuideData.NewSubWorld.Value;

    /// <summary>A short key for an error.</summary>
    public static string GetErrorTypeStr(string? errorLog) =>
        string.IsNullOrEmpty(errorLog) ? "unknown" : errorLog.Length <= LongestErrorType ? errorLog : errorLog[..ErrorTypeStart];
}
