namespace Quillet.Game;

/// <summary>What reports say about where the player stands.</summary>
public static partial class CUtils
{
    private const string NoLevel = "-1";
    private const int LongestErrorType = 20, ErrorTypeStart = 18;

    private static LevelData Level => Data.LevelData;

    /// <summary>The same in any scene; "-1" for who hasn't begun.</summary>
    public static string GetLastAbsButterflyLevel() =>
        (Level.ButterflyCurrentSubworld, Level.GetCurrentUnlockLevel()) == (0, 0) ? NoLevel : ButterflyLevel;

    public static bool Is13LevelAndShowGUid() => Level.CurrentAbsUnlockLevel == 13 && !Data.GuideData.NewSubWorld.Value;

    /// <summary>A short key for an error.</summary>
    public static string GetErrorTypeStr(string? errorLog) =>
        string.IsNullOrEmpty(errorLog) ? "unknown" : errorLog.Length <= LongestErrorType ? errorLog : errorLog[..ErrorTypeStart];

    private static string ButterflyLevel => $"{Level.ButterflyCurrentSubworld + 1}-{Level.GetCurrentUnlockLevel() + 1}";
}
