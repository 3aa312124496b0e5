namespace Quillet.Game.SideGames;

// Starts levels, and knows which one is being played.
public sealed partial class AdditionalGameManager
{
    private int lastLevel;

    /// <summary>The level that is being played, or that has just ended. Null when the start page has opened.</summary>
    public LevelRun? CurrentRun { get; private set; }

    /// <summary>The number of the level that is being played, or of the last one that was played.</summary>
    public int PlayingLevel => CurrentRun?.Level ?? lastLevel;

    /// <summary>Whether the player is playing a level that they had already won.</summary>
    public bool IsRepeatPlay => CurrentRun?.IsReplay == true;

    /// <summary>Whether a heart would be of use to the player now, to start a new level or to continue the current one.</summary>
    public bool CanUseHearts
    {
        get
        {
            var hasNewLevel = IsDuringOpenTime && CurLevel <= EndLevelId;
            return hasNewLevel || CurrentRun is { CanContinue: true };
        }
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

    /// <summary>Shows a message because the level's board is missing or invalid. This happens if the server has sent a wrong table of levels.</summary>
    private void ShowMissingBoard()
    {
        Toast.Instance?.ShowMessage("This level can't be opened. Please try again later.");
        if (PageManager.Instance?.ActivePageCount() == 0) OpenGameStartPage(new());
    }
}
