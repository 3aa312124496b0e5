using System.Globalization;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays so many levels of a puzzle game, through its door on the map and past whatever its pages say in between. It goes on where
/// it was left, or begins with the level that the command line asks for. A single level is filmed, a picture each second.
/// </summary>
internal abstract class PuzzleRobot(string game, string levels) : LevelRobot
{
    private const float LongestLevel = 400;
    /// <summary>Of more levels than that no pictures are taken.</summary>
    private const int Watched = 9;
    /// <summary>Where the word game opens the door.</summary>
    private const int WordLevel = 25;

    /// <summary>What leads on, page by page.</summary>
    private static readonly string[] Answers = ["RightBtn", "LeftBtn", "Claim", "Play", "Collect", "GoOn", "GotIt"];

    protected static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    protected static PageManager? Pages => PageManager.Instance;
    /// <summary>The level that is played now, with nothing over its page.</summary>
    internal static LevelRun? ActiveRun =>
        Hub.CurrentRun is { IsPlaying: true } run && (Drags || Pages?.GetCurrentFullPage()?.IsInForeground == true) && !Stage.Input.IsLocked && !Changes
            ? run
            : null;

    /// <summary>Whether a guide waits for a move on the page below it.</summary>
    private static bool Drags => Pages?.Guide is { } guide && guide.Children.OfType<Button>().Last() is { TouchThrough: true };
    private static bool Changes => StaticUI.Instance.halloweenMapLoading.Node.FindDeep<SceneCurtain>() is not null;

    protected override bool SkipsDrawing => LevelCount > Watched;
    /// <summary>As on the command line.</summary>
    protected string GameName { get; } = game;
    protected int LevelCount { get; } = int.TryParse(levels, CultureInfo.InvariantCulture, out var number) ? number : 3;

    /// <summary>The next steps in the level, until it is decided.</summary>
    internal abstract IEnumerator<Wait> PlayLevel(LevelRun run);

    protected override IEnumerator<Wait> Play()
    {
        // A new player is asked before there is one.
        yield return Wait.For(Expect("a scene", static () => FindPrivacyButton() is not null || Stage.Scenes.Active is not ("" or SceneNames.Init)));
        if (Stage.Scenes.Active != SceneNames.Tile) yield return Wait.For(Arrive());
        if (LevelCount == 1) Stage.Persistent.StartCoroutine(Film("film", frames: 999, pause: 1));
        var won = 0;
        while (won < LevelCount)
        {
            yield return Wait.For(Expect("a level or a page", static () => ActiveRun is not null || FindContinueButton() is not null, LongestLevel));
            if (FindContinueButton() is { } next)
            {
                yield return Wait.For(TakeScreenshot(Pages!.GetCurrentUIName()));
                if (Pages.Guide is null && Pages.GetCurrentUIName() == "UITileGameSuccess")
                    Print($"{GameName} {++won}: won, {Player.CurrencyData.CurrentBalance} coins, {HeartManager.Instance.Count} hearts");
                if (won < LevelCount) yield return Wait.For(Tap(next));
                yield return Wait.Seconds(0.4f);
            }
            else yield return Wait.For(PlayLevel(ActiveRun!));
        }
    }

    /// <summary>Through the door on the word map, as if it were a week of this game.</summary>
    private IEnumerator<Wait> Arrive()
    {
        yield return Wait.For(EnterLevel());
        var player = Player.LevelData;
        if (player.CurrentAbsUnlockLevel < WordLevel) (player.UnlockedWorld, player.UnlockedSubWorld, player.UnlockedLevel) = LevelData.FromAbsoluteLevel(WordLevel);
        SkipMapGuides();
        AppFacade.Instance.ActivityManager.OpenTestWeek(SideGame.All.Find(one => one.Name == GameName)!.PlayMode);
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.Map && !Changes));
        yield return Wait.For(ClosePopups());
        yield return Wait.For(TakeScreenshot("door"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Journey")!));
    }

    /// <summary>What a page wants to be tapped to go on.</summary>
    internal static Node? FindContinueButton()
    {
        if (Stage.Input.IsLocked || Changes || Pages?.Current is not { isOpened: true } page) return null;
        if (Pages.Guide is { } guide) return Drags ? null : guide.Children.OfType<Button>().First(static button => button.Name == "Mask");
        return page is LevelPage
            ? null
            : Answers.Select(name => page.Node.FindDeep(name)).FirstOrDefault(static button => button is not (null or Button { Interactable: false }));
    }
}
