namespace Quillet.Game;

// The player's progress, for reports.
public static partial class CUtils
{
    private const string NoLevel = "-1";

    /// <summary>Longer error texts are cut to <see cref="ShortErrorLength"/> characters.</summary>
    private const int MaxErrorLength = 20, ShortErrorLength = 18;

    private static LevelData Level => Data.LevelData;

    /// <summary>Returns how many hints of all kinds the player has.</summary>
    public static int GetRemainAllHint()
    {
        var hints = Data.SkillData;
        return hints.NormalHintRemainCount + hints.SpecificHintRemainCount + hints.MultiHintRemainCount;
    }

    /// <summary>Returns -1 if no level of the main game is open.</summary>
    public static int GetCurAbsClassicLevel() => PlayMode.FindByLevelScene(Stage.Scenes.Active) is { HasClassicLevels: true } ? Level.CurrentAbsLevel : -1;

    /// <summary>Returns the open level of the gardens, such as "2-7"; "-1" if none is open.</summary>
    public static string GetCurAbsButterflyLevel() => PlayMode.FindByLevelScene(Stage.Scenes.Active)?.GardenLevelName ?? NoLevel;

    /// <summary>Returns the newest level of the gardens, whatever is open; "-1" if the player hasn't won any.</summary>
    public static string GetLastAbsButterflyLevel()
    {
        var garden = Level.ButterflyCurrentSubworld;
        var level = Level.GetCurrentUnlockLevel();
        return garden == 0 && level == 0 ? NoLevel : $"{garden + 1}-{level + 1}";
    }

    /// <summary>Whether the player has just unlocked the second sub-world, whose guide hasn't been shown yet.</summary>
    public static bool Is13LevelAndShowGUid() => Level.CurrentAbsUnlockLevel == 13 && !Data.GuideData.NewSubWorld.Value;

    /// <summary>Shortens an error's text, so that reports can group errors by it.</summary>
    public static string GetErrorTypeStr(string? errorText)
    {
        if (string.IsNullOrEmpty(errorText)) return "unknown";
        return errorText.Length <= MaxErrorLength ? errorText : errorText[..ShortErrorLength];
    }
}
