using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>A test among the puzzle games of the week.</summary>
public abstract class SideGameTest : GameTest
{
    protected static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    protected static PageManager Pages => PageManager.Instance!;
    protected static HeartManager Hearts => HeartManager.Instance;
    protected static LevelRun CurrentRun => Hub.CurrentRun!;

    protected static int Coins
    {
        get => AppFacade.Instance.GetDataManager.CurrencyData.CurrentBalance;
        set => AppFacade.Instance.GetDataManager.CurrencyData.CreditBalance(value - Coins);
    }

    /// <summary>To the start page of that game, as if it were its week.</summary>
    protected static void EnterPuzzleGame(int playMode = 0)
    {
        StartGame();
        AppFacade.Instance.ActivityManager.OpenTestWeek(playMode);
        OpenStartPage();
    }

    protected static void OpenStartPage()
    {
        Hub.EnterScene();
        PlayUntil(static () => PageManager.Instance?.Current is { isOpened: true });
        WaitForPages();
    }

    protected static void EnterLevel(int level)
    {
        Hub.EnterLevel(level, checkHeart: true);
        WaitForPages();
    }

    /// <summary>Until pages have come and gone.</summary>
    protected static void WaitForPages() => PlayFor(1.2f);
}
