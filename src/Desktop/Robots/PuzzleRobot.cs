using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Base class of the robots that play the puzzle games. It opens the game from the map, and continues through all pages between the levels. It starts
/// with the level that the player has reached, or with the level from the command line. If it plays only one level, it takes a screenshot every
/// second.
/// </summary>
internal abstract class PuzzleRobot(string game, int levelCount) : LevelRobot
{
    /// <summary>How long it may take to open a level or a page, in seconds of real time.</summary>
    private const float PageTimeout = 400;

    /// <summary>If the robot plays more levels than this, the game only draws the frames that are needed for screenshots. This saves time.</summary>
    private const int MaxDrawnLevels = 9;

    /// <summary>The level of the word game that the player must have reached to play the puzzle games.</summary>
    private const int RequiredLevel = 25;

    /// <summary>The names of buttons that continue from a page, in order of preference.</summary>
    private static readonly string[] ContinueButtonNames = ["RightBtn", "LeftBtn", "Claim", "Play", "Collect", "GoOn", "GotIt"];

    private int wonLevels;

    protected static PageManager? Pages => PageManager.Instance;

    /// <summary>The current level if the player can make a move now, otherwise null.</summary>
    internal static LevelRun? ActiveRun
    {
        get
        {
            if (Stage.Input.IsLocked || IsCurtainShown) return null;
            var isUncovered = IsTutorialWaitingForMove || Pages?.GetCurrentFullPage()?.IsInForeground == true;
            return isUncovered && PuzzleGames.CurrentRun is { IsPlaying: true } run ? run : null;
        }
    }

    /// <summary>The button over the bright area of the open tutorial. Null if no tutorial is open.</summary>
    private static Button? TutorialButton => Pages?.Guide?.Children.OfType<Button>().First(static button => button.Name == "Mask");

    /// <summary>Whether a tutorial waits for the player to make a move in the level. Its button then lets the pointer through.</summary>
    private static bool IsTutorialWaitingForMove => TutorialButton is { IgnoresPointer: true };

    private static bool IsCurtainShown => StaticUI.Instance.halloweenMapLoading.Node.FindDeep<SceneCurtain>() is not null;

    protected override bool SkipsDrawing => LevelCount > MaxDrawnLevels;

    /// <summary>The name of the game, as used on the command line.</summary>
    protected string GameName { get; } = game;

    protected int LevelCount { get; } = levelCount;

    /// <summary>Plays the level until it is won or lost. Returns early if a page or tutorial covers the level, and is then called again.</summary>
    internal abstract IEnumerator<Wait> PlayLevel(LevelRun run);

    protected override IEnumerator<Wait> Play()
    {
        // New players see the privacy policy before the first scene.
        yield return Wait.For(Expect("a scene", static () => FindPrivacyButton() is not null || Stage.Scenes.Active is not ("" or SceneNames.Init)));
        if (Stage.Scenes.Active != SceneNames.Tile) yield return Wait.For(EnterFromMap());
        if (LevelCount == 1) Stage.Persistent.StartCoroutine(Film("film", frames: 999, pause: 1));
        while (wonLevels < LevelCount)
        {
            yield return Wait.For(Expect("a level or a page", static () => ActiveRun is not null || FindContinueButton() is not null, PageTimeout));
            if (FindContinueButton() is { } continueButton) yield return Wait.For(LeavePage(continueButton));
            else yield return Wait.For(PlayLevel(ActiveRun!));
        }
    }

    /// <summary>Taps the button that continues from the current page. Counts a win if the page shows one, and stops there after the last level.</summary>
    private IEnumerator<Wait> LeavePage(Node continueButton)
    {
        var page = Pages!.GetCurrentUIName();
        yield return Wait.For(TakeScreenshot(page));
        if (page == "UITileGameSuccess" && Pages.Guide is null)
        {
            wonLevels++;
            Print($"{GameName} {wonLevels}: won, {CoinBalance} coins, {HeartManager.Instance.Count} hearts");
        }
        if (wonLevels < LevelCount) yield return Wait.For(Tap(continueButton));
        yield return Wait.Seconds(0.4f);
    }

    /// <summary>Makes this the puzzle game of the week, and opens it from the main map.</summary>
    private IEnumerator<Wait> EnterFromMap()
    {
        yield return Wait.For(EnterNewestLevel());
        if (Player.LevelData.CurrentAbsUnlockLevel < RequiredLevel) SetNewestLevel(RequiredLevel);
        SkipMapTutorials();
        AppFacade.Instance.ActivityManager.OpenTestWeek(SideGame.All.Find(game => game.Name == GameName)!.PlayMode);
        SceneLoader.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.Map && !IsCurtainShown));
        yield return Wait.For(ClosePopups());
        yield return Wait.For(TakeScreenshot("door"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Journey")!));
    }

    /// <summary>Returns the button that continues from the current page or tutorial, or null if there is none.</summary>
    internal static Node? FindContinueButton()
    {
        if (Stage.Input.IsLocked || IsCurtainShown || Pages?.Current is not { isOpened: true } page) return null;
        if (TutorialButton is { } tutorialButton) return IsTutorialWaitingForMove ? null : tutorialButton;
        if (page is LevelPage) return null;
        return ContinueButtonNames.Select(name => page.Node.FindDeep(name))
            .FirstOrDefault(static button => button is not (null or Button { Interactable: false }));
    }
}
