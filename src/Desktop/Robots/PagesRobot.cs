using Quillet.Game.Blocks;
using Quillet.Game.Bowl;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>Takes screenshots of all pages of the puzzle games.</summary>
internal sealed class PagesRobot : LevelRobot
{
    private const float PauseDuration = 1;
    private const string PlayOnPage = "UITileSlotFull";

    private static PageManager Pages => PageManager.Instance!;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        PuzzleGames.EnterScene();
        yield return Wait.For(Expect("the start page", static () => PageManager.Instance?.Current is { isOpened: true }));
        foreach (var game in SideGame.All) yield return Wait.For(ShowGame(game));
        foreach (var mode in Enum.GetValues<SlotFullPageMode>())
        {
            Pages.OpenUI(PlayOnPage, CreateLoss(mode));
            yield return Wait.For(TakeDelayedScreenshot($"{mode}"));
            Pages.CloseCurrentPage();
            yield return Wait.Seconds(PauseDuration);
        }
        foreach (var page in AppFacade.Instance.ConfigManager.Pages.Values.Where(static page => page.Name != PlayOnPage && !IsLevelPage(page)))
            yield return Wait.For(ShowPage(page));
    }

    /// <summary>Takes screenshots of a game's start page, its shop, its first level, and the page after a lost level.</summary>
    private IEnumerator<Wait> ShowGame(SideGame game)
    {
        AppFacade.Instance.ActivityManager.OpenTestWeek(game.PlayMode);
        PuzzleGames.OpenGameStartPage(new());
        yield return Wait.For(TakeDelayedScreenshot($"start-{game.Name}"));
        Pages.OpenUI("UITilePropShop");
        yield return Wait.For(TakeDelayedScreenshot($"shop-{game.Name}"));
        Pages.CloseCurrentPage();
        yield return Wait.Seconds(PauseDuration);
        PuzzleGames.EnterLevel(1, checkHeart: false);
        yield return Wait.Seconds(2);
        yield return Wait.For(TakeDelayedScreenshot($"level-{game.Name}"));
        Pages.Guide?.Destroy();
        PuzzleGames.CurrentRun!.Lose(SlotFullPageMode.Failed, 0, lossSummary: CreateLossSummary(game));
        yield return Wait.Seconds(PauseDuration);
        PuzzleGames.CurrentRun.Leave();
        yield return Wait.For(TakeDelayedScreenshot($"lost-{game.Name}"));
    }

    private IEnumerator<Wait> ShowPage(UISystemConfig_Data page)
    {
        Pages.OpenUI(page.Name, CreateSampleParameter(page.Name));
        yield return Wait.For(TakeDelayedScreenshot(page.Name));
        if (page.CloseOtherPage) yield break;
        // Close all pages that lie over the first one. This can take several attempts, because closing a page can open another one, such as an
        // offer to watch a video.
        for (var attempt = 0; attempt < 5 && Pages.ActivePageCount() > 1; attempt++)
        {
            Pages.CloseCurrentPage();
            yield return Wait.Seconds(PauseDuration);
        }
    }

    /// <summary>Returns sample data for the page that offers to continue a lost level.</summary>
    public static UITileSlotFullParam CreateLoss(SlotFullPageMode mode) =>
        new(PuzzleGames.CurrentRun!, mode, TilesLeft: 3, PlayOnCount: 0, PlayTime: 60);

    /// <summary>Returns sample data for the page that appears after a lost level. That page shows what the player was missing to win.</summary>
    private static LossSummary CreateLossSummary(SideGame game) => game switch
    {
        BowlGame => new(["tile3d/icon/duck", "tile3d/icon/duck", "tile3d/icon/car"], "thing left", "things left"),
        BlocksGame => new([], "point to go", "points to go") { Count = 120 },
        _ => new([.. Enumerable.Range(0, 5 + 9 * game.PlayMode).Select(static face => (Picture)$"tiles/{face}")], "tile left", "tiles left"),
    };

    /// <summary>Whether the page shows a level that the player plays. Such a page can't be opened without a level.</summary>
    private static bool IsLevelPage(UISystemConfig_Data page) => PageFactory.FindType(page)?.IsSubclassOf(typeof(LevelPage)) == true;

    /// <summary>Returns a sample of the parameter that a page needs when it is opened. Null if it needs none.</summary>
    public static object? CreateSampleParameter(string page) => page switch
    {
        // The ids of three rewards, each with its number.
        "UITileGameReward" or "UITileGameSuccess" => new TileGameRewardParam("10000,50;19002,2;19001,1;"),
        "UITilePropPack" or "UITileWatchAds" => TileGamePropId.TILE_REVOCATION_ID,
        "UITilePropPack_3D" => TileGamePropId.TILE3D_MAGNET,
        "UITileGameAllLevelFinish" or "UITileGameAllLevelFinish_3D" => UITileGameAllLevelFinishParams.TimeIsUp,
        "UITileMapReplayPopup" => new UIMapReplayPopupParam(3, 50),
        _ => null,
    };

    private IEnumerator<Wait> TakeDelayedScreenshot(string name)
    {
        Print(name);
        yield return Wait.For(TakeScreenshot(name, delay: PauseDuration));
    }
}
