using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>Base of tests that play the puzzle games of the week.</summary>
public abstract class SideGameTest : GameTest
{
    /// <summary>Play modes of the puzzle games, see <see cref="SideGame.PlayMode"/>.</summary>
    protected const int Tiles = 0, Memory = 1, Pairs = 2, Bowl = 3, Blocks = 4;

    protected static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    protected static PageManager Pages => PageManager.Instance!;
    protected static HeartManager Hearts => HeartManager.Instance;
    protected static LevelRun CurrentRun => Hub.CurrentRun!;

    /// <summary>Name of the page in front.</summary>
    protected static string CurrentPage => Pages.GetCurrentUIName();

    protected static int Coins
    {
        get => Player.CurrencyData.CurrentBalance;
        set => Player.CurrencyData.CreditBalance(value - Coins);
    }

    /// <summary>Opens the start page of a puzzle game, as if it were the game of this week.</summary>
    protected static void EnterPuzzleGame(int playMode = Tiles)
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

    /// <summary>Makes a level the newest one, and the next to play.</summary>
    protected static void ReachLevel(int level)
    {
        Hub.MaxReachLevel = level;
        Hub.CurLevel = level;
    }

    protected static int CountProps(int id) => TilePropManager.Instance.GetPropCount(id);

    /// <summary>Marks the tutorials on the map of the puzzle games as shown.</summary>
    protected static void SkipMapTutorials()
    {
        Hub.CanGuideActivityOpen = false;
        Hub.CanGuideQuickEnterLevel = false;
        Hub.CanGuideCheckPointGift = false;
        Hub.CanGuideLevelPass = false;
        Hub.CanGuideRepeatPlay = false;
    }

    /// <summary>Marks the tutorials in the levels of all puzzle games except blocks as shown.</summary>
    protected static void SkipLevelTutorials()
    {
        Hub.CanGuideRules = false;
        Hub.CanGuideProps = false;
        Hub.CanGuideFlipRules = false;
        Hub.CanGuideFlipProps = false;
        Hub.CanGuideMajiangRules = false;
        Hub.CanGuideMajiangProps = false;
        Hub.CanGuideMajiangFlashlightProp = false;
        Hub.CanGuideTile3DRules = false;
        Hub.CanGuideTile3DProps = false;
    }

    /// <summary>Waits until the animations of pages that open or close have ended.</summary>
    protected static void WaitForPages() => PlayFor(1.2f);
}
