namespace Quillet.Game;

/// <summary>The levels of the Halloween event. They are all in one file, in rounds of five levels. Each night uses some of the rounds.</summary>
public static class HalloweenLevels
{
    private const string FileName = "Halloween";
    public const int RoundCount = 22;

    /// <summary>Returns a level's index in the file from its name, such as "h12-4"; null if there is no such level.</summary>
    public static int? FindIndex(string name)
    {
        if (LevelName.Parse(name, 'h', RoundCount, LocalHalloweenData.LevelsPerRound) is not { } indices) return null;
        return indices.Group * LocalHalloweenData.LevelsPerRound + indices.Level;
    }

    /// <summary>Loads the player's next level. Returns false if the level can't be loaded.</summary>
    public static bool TryLoadNext(GameLevelData level)
    {
        var words = Data.WordData;
        words.HalloweenWordLib ??= LoadFile();
        if (words.HalloweenWordLib is not { Levels: { Count: > 0 } levels })
        {
            ReportDataManager.HolidyaLogicCheck(place: "pos5");
            return false;
        }
        var index = Data.BigActivitysdata.localHalloweenData.GetCurrentLevelIndex();
        // The service can announce more nights than there are levels for.
        if (index >= levels.Count)
        {
            ReportDataManager.AnlyTag("holidayLevelIndex");
            // "Halloween has exceeded the maximum"
            KeelLog.Log.Warning("万圣节超出了最大限制");
            index = levels.Count - 1;
        }
        return level.LoadButterFlyGameData(levels[index], atNight: true);
    }

    private static ButterFlyWordLib? LoadFile()
    {
        var levels = Chapter.LoadLevels(FileName);
        return levels is null ? null : new() { Levels = levels };
    }
}
