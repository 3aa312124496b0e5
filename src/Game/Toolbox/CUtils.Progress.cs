namespace Quillet.Game;

// Describes the player's progress for reports.
public static partial class CUtils
{
    private const string NoLevel = "-1";

    /// <summary>Error texts that are longer than 20 characters are cut to 18.</summary>
    private const int MaxErrorLength = 20, ShortErrorLength = 18;

    /// <summary>The levels for which reports include the time between correct words.</summary>
    private static readonly int[] LevelsWithWordTimes = [44, 51, 61, 90, 121, 147, 518, 529, 539];

    private static LevelData Level => Data.LevelData;

    /// <summary>Returns how many hints the player has, including all kinds.</summary>
    public static int GetRemainAllHint()
    {
        var hints = Data.SkillData;
        return hints.NormalHintRemainCount + hints.SpecificHintRemainCount + hints.MultiHintRemainCount;
    }

    /// <summary>Returns the number of the open level. Returns -1 if no level of the word game is open.</summary>
    public static int GetCurAbsClassicLevel() =>
        PlayMode.FindByLevelScene(Stage.Scenes.Active) is { HasClassicLevels: true } ? Level.CurrentAbsLevel : -1;

    /// <summary>Returns the open level of the gardens, such as "2-7" for level 7 in garden 2. Returns "-1" if no such level is open.</summary>
    public static string GetCurAbsButterflyLevel() =>
        PlayMode.FindByLevelScene(Stage.Scenes.Active)?.GardenLevelName ?? NoLevel;

    /// <summary>
    /// Returns the newest level that the player has reached in the gardens, such as "2-7". Returns "-1" if the player hasn't won any yet.
    /// </summary>
    public static string GetLastAbsButterflyLevel()
    {
        var garden = Level.ButterflyCurrentSubworld;
        var level = Level.GetCurrentUnlockLevel();
        return garden == 0 && level == 0 ? NoLevel : $"{garden + 1}-{level + 1}";
    }

    /// <summary>Whether the player has just unlocked the second part of the map, and should see the tutorial about it.</summary>
    public static bool Is13LevelAndShowGUid() => Level.CurrentAbsUnlockLevel == 13 && !Data.GuideData.NewSubWorld.Value;

    /// <summary>Whether reports for the current level include the time between correct words.</summary>
    public static bool GetContainTargetLevel() =>
        Data.OrNull() is { } data && LevelsWithWordTimes.Contains(data.LevelData.CurrentAbsLevel);

    /// <summary>Shortens the text of an error, so that reports can count similar errors together.</summary>
    public static string GetErrorTypeStr(string? errorText)
    {
        if (string.IsNullOrEmpty(errorText)) return "unknown";
        return errorText.Length <= MaxErrorLength ? errorText : errorText[..ShortErrorLength];
    }
}
