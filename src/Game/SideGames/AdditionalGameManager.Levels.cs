using Newtonsoft.Json;

namespace Quillet.Game.SideGames;

// The player's progress on the map of the open game, and the entry into its levels.
public sealed partial class AdditionalGameManager
{
    private int lastLevel;

    /// <summary>The level in play, or the one that was just played; null once the start page has opened.</summary>
    public LevelRun? CurrentRun { get; private set; }

    /// <summary>The number of the level in play, or else of the one that was played last.</summary>
    public int PlayingLevel => CurrentRun?.Level ?? lastLevel;

    /// <summary>Whether the level in play had already been won before.</summary>
    public bool IsRepeatPlay => CurrentRun?.IsReplay == true;

    public bool IsPlayingGiftLevel => CurrentRun?.LevelConfig is { HasGift: true };

    /// <summary>The first level of the map.</summary>
    public int BeginLevelId => Tables.BeginLevelId;

    /// <summary>The last level of the map.</summary>
    public int EndLevelId => Tables.EndLevelId;

    /// <summary>The next level to play on the map; <see cref="EndLevelId"/> + 1 when all are won.</summary>
    public int CurLevel
    {
        get => GetProgress(PrefKeys.TileGameCurLevel);
        set => UPlayerPrefs.SetInt(PrefKeys.TileGameCurLevel, value);
    }

    /// <summary>The highest <see cref="CurLevel"/> so far. It stays when a lost level sends the player back.</summary>
    public int MaxReachLevel
    {
        get => GetProgress(PrefKeys.TileGameMaxLevel);
        set => UPlayerPrefs.SetInt(PrefKeys.TileGameMaxLevel, value);
    }

    /// <summary>The last level with a gift that the player won.</summary>
    public int CurCheckLevel
    {
        get => GetProgress(PrefKeys.TileGameCurCheckLevel);
        set => UPlayerPrefs.SetInt(PrefKeys.TileGameCurCheckLevel, value);
    }

    public bool AllLevelFinished => MaxReachLevel > EndLevelId;

    /// <summary>The levels whose gifts the player has opened.</summary>
    public List<int> OpenedGifts
    {
        get => ReadObject<List<int>>(PrefKeys.TileGameOpenedGifts);
        set => UPlayerPrefs.SetString(PrefKeys.TileGameOpenedGifts, JsonConvert.SerializeObject(value));
    }

    /// <summary>For levels that pay their reward in stages: how many stages were paid, by level.</summary>
    public Dictionary<int, int> RewardsAlreadyGet
    {
        get => ReadObject<Dictionary<int, int>>(PrefKeys.TILEGAME_LEVEL_REWARDS);
        set => UPlayerPrefs.SetString(PrefKeys.TILEGAME_LEVEL_REWARDS, JsonConvert.SerializeObject(value));
    }

    /// <summary>Whether the player has any use for a heart: for a new level, or to go on with the one in play.</summary>
    public bool CanUseHearts
    {
        get
        {
            var hasNewLevel = IsDuringOpenTime && CurLevel <= EndLevelId;
            return hasNewLevel || CurrentRun is { CanContinue: true };
        }
    }

    /// <summary>Returns the levels whose gifts can be opened, in ascending order.</summary>
    public List<int> CheckPointGifts()
    {
        var openedGifts = OpenedGifts;
        var currentLevel = CurLevel;
        var unopenedGifts = Tables.TileLevelConfigs.Where(row => row.HasGift && row.Id < currentLevel && !openedGifts.Contains(row.Id));
        return [.. unopenedGifts.Select(static row => row.Id).Order()];
    }

    /// <summary>Opens the next level. The player needs a heart for it.</summary>
    public void EnterLevel() => EnterLevel(CurLevel, checkHeart: true);

    /// <summary>Opens a level, or a page that says why it can't be played.</summary>
    /// <param name="checkHeart">Whether the player needs a heart. False for replays, which cost <paramref name="price"/> instead.</param>
    /// <param name="price">In coins. It is taken only after all other checks, so that the player never pays for a level that can't open.</param>
    public void EnterLevel(int levelId, bool checkHeart, int price = 0)
    {
        if (SideGame.Current is not { } game || TryShowEndPage(levelId)) return;
        var row = Tables.GetTileLevelConfigById(levelId)!;
        if (!game.HasBoard(row))
        {
            ShowMissingBoard();
            return;
        }
        if (checkHeart && HeartManager.Instance.Count < 1)
        {
            PageManager.Instance?.OpenUI("UITileStamina");
            return;
        }
        if (!TilePropManager.Instance.UseProp(TileGamePropId.Quillet_Coin, price))
        {
            StoreDialog.Open(StoreDialog.OpenSource.TileGame);
            return;
        }
        Play(game, new(row) { IsReplay = levelId != CurLevel });
        if (price > 0) BQAnalyReport.CoinConsumeNew(price, "Tile_Replay");
    }

    /// <summary>Opens the end page if the week is over or there are no more levels. Returns false if the level can be played.</summary>
    public bool TryShowEndPage(int levelId)
    {
        var game = SideGame.Current!;
        if (IsDuringOpenTime && levelId <= EndLevelId) return false;
        var texts = IsDuringOpenTime ? UITileGameAllLevelFinishParams.CreateFinished(game) : UITileGameAllLevelFinishParams.TimeIsUp;
        PageManager.Instance?.OpenUI(game.EndPage, texts);
        return true;
    }

    /// <summary>Starts a level of any game, even of one that isn't open this week.</summary>
    public void Play(SideGame game, LevelRun run)
    {
        CurrentRun = run;
        lastLevel = run.Level;
        run.Begin(game);
        game.OpenLevelPage(run);
    }

    /// <summary>Advances the player's progress after a win. A replay changes only <see cref="CurCheckLevel"/>.</summary>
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

    /// <summary>Sends the player back to the last gift after a loss, if the map of this week does that.</summary>
    internal void LevelFail(LevelRun run)
    {
        if (NeedRollBack && run is { LevelConfig: not null, IsReplay: false }) CurLevel = CurCheckLevel;
    }

    /// <summary>Tells the player that a level can't be opened. This happens if a level table from the service names a missing or invalid board.</summary>
    private void ShowMissingBoard()
    {
        Toast.Instance?.ShowMessage("This level can't be opened. Please try again later.");
        if (PageManager.Instance?.ActivePageCount() == 0) OpenGameStartPage(new());
    }

    /// <summary>Returns a stored level number; the first level if the player hasn't entered this week's new map yet.</summary>
    private int GetProgress(string key)
    {
        var isMapUnvisited = IsNewActivity && activity is { TileOpenConfig.ResetsMap: true };
        return isMapUnvisited ? BeginLevelId : UPlayerPrefs.GetInt(key, BeginLevelId);
    }

    /// <summary>Deletes the progress on an earlier week's map. Gifts that were earned there are credited first.</summary>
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
