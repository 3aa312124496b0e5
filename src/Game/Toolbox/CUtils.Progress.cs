namespace Quillet.Game;

// Facts about the player's progress that reports contain.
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

    /// <summary>Returns the number of the open level; -1 if it doesn't belong to the main game.</summary>
    public static int GetCurAbsClassicLevel() => PlayMode.FindByLevelScene(Stage.Scenes.Active) is { HasClassicLevels: true } ? Level.CurrentAbsLevel : -1;

    /// <summary>Returns the garden and the number of the open level, such as "2-7"; "-1" if no level of the gardens is open.</summary>
    public static string GetCurAbsButterflyLevel() => PlayMode.FindByLevelScene(Stage.Scenes.Active)?.GardenLevelName ?? NoLevel;

    /// <summary>Returns the newest level of the gardens that the player has reached, such as "2-7"; "-1" if no level has been won yet.</summary>
    public static string GetLastAbsButterflyLevel()
    {
        var garden = Level.ButterflyCurrentSubworld;
        var level = Level.GetCurrentUnlockLevel();
        return garden == 0 && level == 0 ? NoLevel : $"{garden + 1}-{level + 1}";
    }

    /// <summary>Whether the player has just unlocked the second part of the map, and hasn't seen the tutorial about it yet.</summary>
    public static bool Is13LevelAndShowGUid() => Level.CurrentAbsUnlockLevel == 13 && !Data.GuideData.NewSubWorld.Value;

    /// <summary>Shortens an error's text, so that reports can group errors by it.</summary>
    public static string GetErrorTypeStr(string? errorText)
    {
        if (string.IsNullOrEmpty(errorText)) return "unknown";
        return errorText.Length <= MaxErrorLength ? errorText : errorText[..ShortErrorLength];
    }
}
