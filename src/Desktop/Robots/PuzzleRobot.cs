using System.Globalization;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays a number of levels of a puzzle game. It enters the game from the map, and taps through the pages between the levels. It continues
/// where the player was, or with the level from the command line. If it plays a single level, it takes a screenshot each second.
/// </summary>
internal abstract class PuzzleRobot(string game, string levels) : LevelRobot
{
    /// <summary>The real seconds that a level or page may take to open.</summary>
    private const float PageTimeout = 400;

    /// <summary>With more levels, only screenshots are drawn.</summary>
    private const int MaxDrawnLevels = 9;

    /// <summary>The level of the word game at which the puzzle games are open.</summary>
    private const int RequiredLevel = 25;

    /// <summary>The names of the buttons that lead on, by preference.</summary>
    private static readonly string[] ContinueButtonNames = ["RightBtn", "LeftBtn", "Claim", "Play", "Collect", "GoOn", "GotIt"];

    protected static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    protected static PageManager? Pages => PageManager.Instance;

    /// <summary>The level that can be played now, or null while something covers it.</summary>
    internal static LevelRun? ActiveRun
    {
        get
        {
            if (Stage.Input.IsLocked || IsCurtainShown) return null;
            var isUncovered = IsGuideWaitingForMove || Pages?.GetCurrentFullPage()?.IsInForeground == true;
            return isUncovered && Hub.CurrentRun is { IsPlaying: true } run ? run : null;
        }
    }

    /// <summary>Whether a guide waits for a move in the level below it.</summary>
    private static bool IsGuideWaitingForMove => Pages?.Guide is { } guide && guide.Children.OfType<Button>().Last() is { IgnoresPointer: true };

    private static bool IsCurtainShown => StaticUI.Instance.halloweenMapLoading.Node.FindDeep<SceneCurtain>() is not null;

    protected override bool SkipsDrawing => LevelCount > MaxDrawnLevels;

    /// <summary>The name of the game on the command line.</summary>
    protected string GameName { get; } = game;

    protected int LevelCount { get; } = int.TryParse(levels, CultureInfo.InvariantCulture, out var number) ? number : 3;

    /// <summary>Plays the level until it is won or lost, or until something covers it. Then the method is called again.</summary>
    internal abstract IEnumerator<Wait> PlayLevel(LevelRun run);

    protected override IEnumerator<Wait> Play()
    {
        // For a new player, the privacy page opens before the first scene.
        yield return Wait.For(Expect("a scene", static () => FindPrivacyButton() is not null || Stage.Scenes.Active is not ("" or SceneNames.Init)));
        if (Stage.Scenes.Active != SceneNames.Tile) yield return Wait.For(EnterFromMap());
        if (LevelCount == 1) Stage.Persistent.StartCoroutine(Film("film", frames: 999, pause: 1));
        var wonLevels = 0;
        while (wonLevels < LevelCount)
        {
            yield return Wait.For(Expect("a level or a page", static () => ActiveRun is not null || FindContinueButton() is not null, PageTimeout));
            if (FindContinueButton() is { } next)
            {
                yield return Wait.For(TakeScreenshot(Pages!.GetCurrentUIName()));
                if (Pages.Guide is null && Pages.GetCurrentUIName() == "UITileGameSuccess")
                {
                    wonLevels++;
                    Print($"{GameName} {wonLevels}: won, {Player.CurrencyData.CurrentBalance} coins, {HeartManager.Instance.Count} hearts");
                }
                if (wonLevels < LevelCount) yield return Wait.For(Tap(next));
                yield return Wait.Seconds(0.4f);
            }
            else yield return Wait.For(PlayLevel(ActiveRun!));
        }
    }

    /// <summary>Makes this the game of the week, and enters it from the map of the word game.</summary>
    private IEnumerator<Wait> EnterFromMap()
    {
        yield return Wait.For(EnterNewestLevel());
        if (Player.LevelData.CurrentAbsUnlockLevel < RequiredLevel) SetNewestLevel(RequiredLevel);
        SkipMapGuides();
        AppFacade.Instance.ActivityManager.OpenTestWeek(SideGame.All.Find(game => game.Name == GameName)!.PlayMode);
        SceneLoader.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.Map && !IsCurtainShown));
        yield return Wait.For(ClosePopups());
        yield return Wait.For(TakeScreenshot("door"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Journey")!));
    }

    /// <summary>Returns what to tap on the current page or guide to continue, or null.</summary>
    internal static Node? FindContinueButton()
    {
        if (Stage.Input.IsLocked || IsCurtainShown || Pages?.Current is not { isOpened: true } page) return null;
        if (Pages.Guide is { } guide) return IsGuideWaitingForMove ? null : guide.Children.OfType<Button>().First(static button => button.Name == "Mask");
        if (page is LevelPage) return null;
        return ContinueButtonNames.Select(name => page.Node.FindDeep(name))
            .FirstOrDefault(static button => button is not (null or Button { Interactable: false }));
    }
}
