using Newtonsoft.Json;

namespace Quillet.Game.SideGames;

// The player's progress on the map, and the start of levels.
public sealed partial class AdditionalGameManager
{
    private int lastLevel;

    /// <summary>The level that is being played, or that has just ended. Null when the start page has opened.</summary>
    public LevelRun? CurrentRun { get; private set; }

    /// <summary>The number of the level that is being played, or of the last one that was played.</summary>
    public int PlayingLevel => CurrentRun?.Level ?? lastLevel;

    /// <summary>Whether the player is playing a level that they had already won.</summary>
    public bool IsRepeatPlay => CurrentRun?.IsReplay == true;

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

    /// <summary>The levels whose gifts the player has opened.</summary>
    public List<int> OpenedGifts
    {
        get => ReadObject<List<int>>(PrefKeys.TileGameOpenedGifts);
        set => UPlayerPrefs.SetString(PrefKeys.TileGameOpenedGifts, JsonConvert.SerializeObject(value));
    }

    /// <summary>In some games, a level has several rewards. This stores how many of them the player has received, by level.</summary>
    public Dictionary<int, int> RewardsAlreadyGet
    {
        get => ReadObject<Dictionary<int, int>>(PrefKeys.TILEGAME_LEVEL_REWARDS);
        set => UPlayerPrefs.SetString(PrefKeys.TILEGAME_LEVEL_REWARDS, JsonConvert.SerializeObject(value));
    }

    /// <summary>Whether a heart would be of use to the player now, to start a new level or to continue the current one.</summary>
    public bool CanUseHearts
    {
        get
        {
            var hasNewLevel = IsDuringOpenTime && CurLevel <= EndLevelId;
            return hasNewLevel || CurrentRun is { CanContinue: true };
        }
    }

    /// <summary>Returns the levels with gifts that the player can open now, in ascending order.</summary>
    public List<int> CheckPointGifts()
    {
        var openedGifts = OpenedGifts;
        var currentLevel = CurLevel;
        var unopenedGifts = Tables.TileLevelConfigs.Where(row => row.HasGift && row.Id < currentLevel && !openedGifts.Contains(row.Id));
        return [.. unopenedGifts.Select(static row => row.Id).Order()];
    }

    /// <summary>Starts the next level if the player has a heart.</summary>
    public void EnterLevel() => EnterLevel(CurLevel, checkHeart: true);

    /// <summary>Starts a level. If the player can't play it, shows the reason.</summary>
    /// <param name="checkHeart">Whether the player needs a heart. To play a won level again, the player pays coins instead.</param>
    /// <param name="price">The price in coins. The player only pays if the level can start.</param>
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

    /// <summary>Opens the final page if the game has closed or all levels are won. Returns false if the level can be played.</summary>
    public bool TryShowEndPage(int levelId)
    {
        var game = SideGame.Current!;
        if (IsDuringOpenTime && levelId <= EndLevelId) return false;
        var texts = IsDuringOpenTime ? UITileGameAllLevelFinishParams.CreateFinished(game) : UITileGameAllLevelFinishParams.TimeIsUp;
        PageManager.Instance?.OpenUI(game.EndPage, texts);
        return true;
    }

    /// <summary>Starts a level of any puzzle game, even if the game isn't open this week.</summary>
    public void Play(SideGame game, LevelRun run)
    {
        CurrentRun = run;
        lastLevel = run.Level;
        run.Begin(game);
        game.OpenLevelPage(run);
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

    /// <summary>Shows a message because the level's board is missing or invalid. This happens if the server has sent a wrong table of levels.</summary>
    private void ShowMissingBoard()
    {
        Toast.Instance?.ShowMessage("This level can't be opened. Please try again later.");
        if (PageManager.Instance?.ActivePageCount() == 0) OpenGameStartPage(new());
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
