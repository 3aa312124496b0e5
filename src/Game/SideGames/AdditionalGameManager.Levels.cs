using Newtonsoft.Json;

namespace Quillet.Game.SideGames;

// How far the player is on the map of the open game, and the way into its levels.
public sealed partial class AdditionalGameManager
{
    /// <summary>The level in play, or the one that was played last on this visit.</summary>
    public LevelRun? CurrentRun { get; private set; }
    public int PlayingLevel => CurrentRun?.Level ?? lastLevel;
    /// <summary>Whether a level is played that had been passed.</summary>
    public bool IsRepeatPlay => CurrentRun?.IsReplay == true;
    public bool isPlayingCheckLevel => CurrentRun?.LevelConfig is { Checkpoint: 1 };

    private int lastLevel;

    public int BeginLevelId => Tables.BeginLevelId;
    public int EndLevelId => Tables.EndLevelId;

    /// <summary>The next level on the map; one past the last when all are won.</summary>
    public int CurLevel
    {
        get => Reached(PrefKeys.TileGameCurLevel);
        set => UPlayerPrefs.SetInt(PrefKeys.TileGameCurLevel, value);
    }

    public int MaxReachLevel
    {
        get => Reached(PrefKeys.TileGameMaxLevel);
        set => UPlayerPrefs.SetInt(PrefKeys.TileGameMaxLevel, value);
    }

    /// <summary>The last gift that was reached.</summary>
    public int CurCheckLevel
    {
        get => Reached(PrefKeys.TileGameCurCheckLevel);
        set => UPlayerPrefs.SetInt(PrefKeys.TileGameCurCheckLevel, value);
    }

    public bool AllLevelFinished => MaxReachLevel > EndLevelId;

    /// <summary>The levels whose gifts were opened.</summary>
    public List<int> OpenedGifts
    {
        get => Read<List<int>>(PrefKeys.TileGameOpenedGifts);
        set => UPlayerPrefs.SetString(PrefKeys.TileGameOpenedGifts, JsonConvert.SerializeObject(value));
    }

    /// <summary>How many stages of a level's reward were paid, where it pays in stages.</summary>
    public Dictionary<int, int> RewardsAlreadyGet
    {
        get => Read<Dictionary<int, int>>(PrefKeys.TILEGAME_LEVEL_REWARDS);
        set => UPlayerPrefs.SetString(PrefKeys.TILEGAME_LEVEL_REWARDS, JsonConvert.SerializeObject(value));
    }

    /// <summary>The levels whose gifts can be opened.</summary>
    public List<int> CheckPointGifts()
    {
        var (opened, next) = (OpenedGifts, CurLevel);
        return [.. Tables.TileLevelConfigs.Where(row => row.Checkpoint == 1 && row.Id < next && !opened.Contains(row.Id)).Select(static row => row.Id).Order()];
    }

    /// <summary>The next level, for a heart.</summary>
    public void EnterLevel() => EnterLevel(CurLevel, checkHeart: true);

    /// <param name="checkHeart">Not for a level that was passed: that one has a price.</param>
    /// <param name="price">In coins. It is taken with the step into the level, so that nobody pays for one that can't be had.</param>
    public void EnterLevel(int levelId, bool checkHeart, int price = 0)
    {
        if (SideGame.Current is not { } game || TryShowEndPage(levelId)) return;
        var row = Tables.GetTileLevelConfigById(levelId)!;
        if (!game.HasBoard(row)) TellMissing();
        else if (checkHeart && HeartManager.Instance.Count < 1) PageManager.Instance?.OpenUI("UITileStamina");
        else if (!TilePropManager.Instance.UseProp(TileGamePropId.Quillet_Coin, price)) StoreDialog.Open(StoreDialog.OpenSource.TileGame);
        else
        {
            Play(game, new(row) { IsReplay = levelId != CurLevel });
            if (price > 0) BQAnalyReport.CoinConsumeNew(price, "Tile_Replay");
        }
    }

    /// <summary>Whether a heart is good for anything: for a new level, or in the one that isn't given up yet.</summary>
    public bool CanUseHearts => CurrentRun is { IsPlaying: true } or { CanPlayOn: true } || (IsDuringOpenTime && CurLevel <= EndLevelId);

    /// <summary>Says that the week is over, or that there are no more levels. Answers false, and says nothing, while this one can be played.</summary>
    public bool TryShowEndPage(int levelId)
    {
        var game = SideGame.Current!;
        if (IsDuringOpenTime && levelId <= EndLevelId) return false;
        PageManager.Instance?.OpenUI(game.EndPage, IsDuringOpenTime ? UITileGameAllLevelFinishParams.Finished(game) : UITileGameAllLevelFinishParams.TimeIsUp);
        return true;
    }

    /// <summary>Opens a level, or a run without one, whatever week it is.</summary>
    public void Play(SideGame game, LevelRun run)
    {
        (CurrentRun, lastLevel) = (run, run.Level);
        run.Begin(game);
        game.OpenLevelPage(run);
    }

    /// <summary>The service may name a board that can't be had, or can't be played.</summary>
    private void TellMissing()
    {
        Toast.instance?.ShowMessage("This level can't be opened. Please try again later.");
        if (PageManager.Instance?.ActivePageCount() == 0) OpenGameStartPage(new());
    }

    /// <summary>The level is won. That of a replay changes nothing but the last gift.</summary>
    internal void LevelFinish(LevelRun run)
    {
        if (run.LevelConfig is not { } row) return;
        if (row.Id == CurLevel)
        {
            CurLevel = row.Id + 1;
            MaxReachLevel = Math.Max(MaxReachLevel, CurLevel);
        }
        if (row.Checkpoint == 1) CurCheckLevel = row.Id;
    }

    /// <summary>Where the map rolls back, a lost level leads to the last gift.</summary>
    internal void LevelFail(LevelRun run)
    {
        if (NeedRollBack && run is { LevelConfig: not null, IsReplay: false }) CurLevel = CurCheckLevel;
    }

    /// <summary>On a map that the player has yet to enter, its first level.</summary>
    private int Reached(string key) => IsNewActivity && activity is { TileOpenConfig.IsNewMap: 1 } ? BeginLevelId : UPlayerPrefs.GetInt(key, BeginLevelId);

    /// <summary>What was earned there and not opened is given now.</summary>
    private void LeaveMap(int week)
    {
        TakeRest(week);
        JourneyMap.ResetShownLevels();
        foreach (var key in new[]
        {
            PrefKeys.TileGameCurLevel, PrefKeys.TileGameMaxLevel, PrefKeys.TileGameCurCheckLevel, PrefKeys.TileGameOpenedGifts, PrefKeys.TILEGAME_LEVEL_REWARDS,
        }) UPlayerPrefs.DeleteKey(key);
    }

    private static T Read<T>(string key) where T : new() => UPlayerPrefs.GetObject<T>(key, new());
}
