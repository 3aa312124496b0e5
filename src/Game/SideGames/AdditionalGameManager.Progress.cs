using Newtonsoft.Json;

namespace Quillet.Game.SideGames;

// The player's progress on the map.
public sealed partial class AdditionalGameManager
{
    /// <summary>The first level of the map.</summary>
    public int BeginLevelId => Tables.BeginLevelId;

    /// <summary>The last level of the map.</summary>
    public int EndLevelId => Tables.EndLevelId;

    /// <summary>The next level that the player has to win. After the last level, this is <see cref="EndLevelId"/> + 1.</summary>
    public int CurLevel
    {
        get => GetProgress(PrefKeys.TileGameCurLevel);
        set => UPlayerPrefs.SetInt(PrefKeys.TileGameCurLevel, value);
    }

    /// <summary>The highest level that the player has reached. On some maps, the player falls back to an earlier level after a loss.</summary>
    public int MaxReachLevel
    {
        get => GetProgress(PrefKeys.TileGameMaxLevel);
        set => UPlayerPrefs.SetInt(PrefKeys.TileGameMaxLevel, value);
    }

    /// <summary>The last won level that had a gift. On some maps, the player returns there after a loss.</summary>
    public int CurCheckLevel
    {
        get => GetProgress(PrefKeys.TileGameCurCheckLevel);
        set => UPlayerPrefs.SetInt(PrefKeys.TileGameCurCheckLevel, value);
    }

    public bool AllLevelFinished => MaxReachLevel > EndLevelId;

    /// <summary>In some games, a level has several rewards. This stores how many of them the player has received, by level.</summary>
    public Dictionary<int, int> RewardsAlreadyGet
    {
        get => ReadObject<Dictionary<int, int>>(PrefKeys.TILEGAME_LEVEL_REWARDS);
        set => UPlayerPrefs.SetString(PrefKeys.TILEGAME_LEVEL_REWARDS, JsonConvert.SerializeObject(value));
    }

    /// <summary>Updates the player's progress on the map after a won level.</summary>
    internal void LevelFinish(LevelRun run)
    {
        if (run.LevelConfig is not { } row) return;
        if (row.Id == CurLevel)
        {
            CurLevel = row.Id + 1;
            MaxReachLevel = Math.Max(MaxReachLevel, CurLevel);
        }
        if (row.HasGift) CurCheckLevel = row.Id;
    }

    /// <summary>Called after a lost level. On some maps, the player has to go back to the level with the last gift.</summary>
    internal void LevelFail(LevelRun run)
    {
        if (NeedRollBack && run is { LevelConfig: not null, IsReplay: false }) CurLevel = CurCheckLevel;
    }

    /// <summary>Returns a stored level number. On a new map that the player hasn't visited yet, returns the first level.</summary>
    private int GetProgress(string key)
    {
        var isMapUnvisited = IsNewActivity && activity is { TileOpenConfig.ResetsMap: true };
        return isMapUnvisited ? BeginLevelId : UPlayerPrefs.GetInt(key, BeginLevelId);
    }

    /// <summary>Resets the player's progress for a new map. Before that, gives the player the contents of unopened gifts.</summary>
    private void ResetMap(int week)
    {
        ClaimLeftoverGifts(week);
        JourneyMap.ResetShownLevels();
        UPlayerPrefs.DeleteKey(PrefKeys.TileGameCurLevel);
        UPlayerPrefs.DeleteKey(PrefKeys.TileGameMaxLevel);
        UPlayerPrefs.DeleteKey(PrefKeys.TileGameCurCheckLevel);
        UPlayerPrefs.DeleteKey(PrefKeys.TileGameOpenedGifts);
        UPlayerPrefs.DeleteKey(PrefKeys.TILEGAME_LEVEL_REWARDS);
    }

    private static T ReadObject<T>(string key) where T : new() => UPlayerPrefs.GetObject<T>(key, new());
}
