using System.Globalization;
using Quillet.Game.Postcards;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays levels of the postcards, a word game with a map of its own. It takes a screenshot of everything that it sees for the first time. It also
/// prints what each level has brought.
/// </summary>
internal sealed class PostcardsRobot(string levels) : LevelRobot
{
    /// <summary>An argument instead of the number of levels. With it, the robot only takes screenshots of all parts of the map.</summary>
    public const string LandsOnly = "lands";

    private const int Level = 60;
    private const int FrameCount = 10;

    /// <summary>How long the animations and dialogs of the map may take, in seconds of real time.</summary>
    private const int MapTimeout = 90;

    /// <summary>If the robot plays more levels than this, the game only draws the frames that are needed for screenshots. This saves time.</summary>
    private const int MaxDrawnLevels = 20;

    private readonly int levelCount = int.TryParse(levels, CultureInfo.InvariantCulture, out var number) ? number : 10;
    private readonly HashSet<string> takenScreenshots = [];

    protected override bool SkipsDrawing => levelCount > MaxDrawnLevels;

    private static GoldPigData Postcards => Player.GoldpigData;
    public static GoldPigMapController? Map => Stage.World.FindDeep<GoldPigMapController>();

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(Expect("the game", static () => AppSDK.IsInitialized));
        var isFirstVisit = Postcards.FirstEnter.Value;
        if (isFirstVisit) yield return Wait.For(StartEvent());
        if (isFirstVisit && levels == LandsOnly)
        {
            yield return Wait.For(ShowAllLands());
            yield break;
        }
        yield return Wait.For(isFirstVisit ? EnterFromMap() : EnterAgain());
        var coinsBefore = CoinBalance;
        while (Postcards.UnlockedLevel < levelCount)
        {
            yield return Wait.For(EnterLevelFromMap());
            yield return Wait.For(WinLevel());
            yield return Wait.For(LeaveLevel(isLast: Postcards.UnlockedLevel >= levelCount));
        }
        yield return Wait.For(OpenLastBox());
        yield return Wait.For(TakeScreenshot("end", delay: 2));
        PrintResult(coinsBefore);
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(ExpectScene(SceneNames.Map));
    }

    /// <summary>Reaches the level that the postcards need, and waits for a day on which they are open.</summary>
    private IEnumerator<Wait> StartEvent()
    {
        yield return Wait.For(EnterNewestLevel());
        SkipMapTutorials();
        yield return Wait.For(OpenLevelAndClosePopups(Level));
        if (!Postcards.IsStart) yield return Wait.For(SkipToNextEvent());
    }

    /// <summary>Opens the map of the postcards directly, because the player has already been there. This skips the dialogs on the main map.</summary>
    private IEnumerator<Wait> EnterAgain()
    {
        yield return Wait.For(Expect("the start of the postcards",
            static () => Postcards.IsStart && Stage.Scenes.Active != SceneNames.Init && !IsCurtainClosed));
        GoldPigMode.EnterMap();
    }

    /// <summary>Waits until the map has finished its animations, and opens the gift box if the last level has won one.</summary>
    private IEnumerator<Wait> OpenLastBox()
    {
        var deadline = TimeoutClock + MapTimeout;
        while (Map is not { mainMask.Active: false })
        {
            if (TimeoutClock > deadline) Fail("the animations of the map didn't end");
            yield return Wait.Seconds(0.2f);
            if (Map is { mainMask.Active: true }) yield return Wait.For(ContinueOnMap());
        }
    }

    private static void PrintResult(int coinsBefore)
    {
        var boxes = Enumerable.Range(0, Postcards.MapUnlockedLevel)
            .Select(static level => Postcards.Config.GetLevel(level)?.Gift).OfType<GoldPigGift>().ToList();
        var coins = CoinBalance - coinsBefore;
        var coinsInBoxes = boxes.Sum(static box => box.Coins);
        Print($"{Postcards.UnlockedLevel} levels, {boxes.Count} boxes with {coinsInBoxes} coins; {coins} coins since it began");
    }

    /// <summary>Sets the clock to the next day on which the postcards are open.</summary>
    private IEnumerator<Wait> SkipToNextEvent()
    {
        var now = Stage.Clock.UtcNow;
        Stage.Clock.SetNow(new DateTimeOffset(now.Year, now.Month, 6, 12, 0, 0, TimeSpan.Zero).AddMonths(now.Day > 5 ? 1 : 0));
        Postcards.LoadWebConfig();
        yield return Wait.For(Expect("the start of the postcards", static () => Postcards.IsStart));
    }

    /// <summary>Opens the map of the postcards from the list of events, like a player who follows the tutorial.</summary>
    private IEnumerator<Wait> EnterFromMap()
    {
        Postcards.EnterGuideShown.Value = false;
        SceneLoader.LoadScene(SceneNames.Map);
        yield return Wait.For(Expect("the tutorial of the postcards",
            static () => Stage.World.FindDeep("PostcardsRow") is not null && MapTutorial is not null));
        yield return Wait.For(TakeScreenshot("row", delay: 2.5f));
        yield return Wait.For(Tap(Stage.World.FindDeep("PostcardsRow")!.Get<GoldPigEventItem>()!.OpenButton));
    }

    private IEnumerator<Wait> ShowAllLands()
    {
        for (var level = 1; level <= Postcards.Config.LevelCount; level += level == 1 ? 5 : 7)
        {
            Postcards.SetProgress(level);
            Postcards.MarkGuidesShown();
            SceneLoader.LoadScene(SceneNames.GoldPigMap);
            yield return Wait.Seconds(0.5f);
            yield return Wait.For(Expect("the map", static () => Map is { mainMask.Active: false }));
            yield return Wait.For(TakeScreenshot($"map-{level + 1}", delay: 1.2f));
        }
    }

    /// <summary>Opens the next level from the map. Closes the dialogs and tutorials that appear there before.</summary>
    private IEnumerator<Wait> EnterLevelFromMap()
    {
        var deadline = TimeoutClock + MapTimeout;
        while (Stage.Scenes.Active != SceneNames.GoldPig || !HasLevelAppeared())
        {
            if (TimeoutClock > deadline) Fail($"no way led into level {Postcards.UnlockedLevel + 1} from {Stage.Scenes.Active}");
            yield return Wait.Seconds(0.2f);
            if (IsCurtainClosed || Stage.Scenes.Active != SceneNames.GoldPigMap) continue;
            yield return Wait.For(ContinueOnMap());
        }
    }

    /// <summary>Does the next thing on the map: closes a dialog or a tutorial, otherwise taps the next level.</summary>
    public IEnumerator<Wait> ContinueOnMap()
    {
        if (ShownDialog is { } dialog) yield return Wait.For(AnswerDialog(dialog));
        else if (Stage.World.FindDeep(nameof(GoldPigMapGiftGuide)) is { } tutorial)
        {
            yield return Wait.Seconds(0.7f);
            yield return Wait.For(TakeScreenshotOnce($"guide-{Postcards.UnlockedLevel}"));
            yield return Wait.For(Tap(tutorial));
        }
        else if (Map is { mainMask.Active: false } map && Stage.World.FindDeep($"Level{Postcards.UnlockedLevel + 1}") is { } level)
        {
            yield return Wait.Seconds(1);
            yield return Wait.For(TakeScreenshotOnce($"map-{Postcards.UnlockedLevel + 1}"));
            yield return Wait.For(Tap(map.GetScreenPosition(level.WorldPosition), pause: 0.5f));
        }
    }

    private IEnumerator<Wait> AnswerDialog(Dialog dialog)
    {
        yield return Wait.For(TakeScreenshotOnce(dialog.GetType().Name));
        if (dialog.Node.FindDeep<Card>()!.Children.OfType<Button>().LastOrDefault(static button => button.Active) is { } button)
            yield return Wait.For(Tap(button));
        yield return Wait.Seconds(dialog is GoldPigMailDialog ? 0.4f : 1);
        if (CurrentDialog is not null) yield break;
        if (dialog is GoldPigMailDialog) yield return Wait.For(FilmOnce("film-way", 1.8f));
        // After the dialog with the gift box is closed, the plane on the map flies on. Take screenshots of that.
        if (dialog is GoldPigGiftBoxDialog)
        {
            var isLandComplete = Postcards.UnlockedLevel % LocationLayout.LevelCount == 0;
            yield return Wait.For(FilmOnce(isLandComplete ? "film-postcard" : "film-plane", 3));
        }
    }

    private IEnumerator<Wait> WinLevel()
    {
        var game = (GoldPigGame)CurrentGame!;
        var pigs = 0;
        var coinsBefore = CoinBalance;
        yield return Wait.Seconds(1.5f);
        yield return Wait.For(TakeScreenshotOnce(game.IsGoldPigLevel ? "golden-level" : "level"));
        var title = game.levelName!.Text;
        while (game.wordList.Exists(static word => !word.hasFind))
        {
            yield return Wait.For(PrepareToSwipe());
            if (FindSwipeableWord(game) is not { } word) continue;
            var caughtPigs = word.cellList.Count(static cell => cell.hasFlower);
            yield return Wait.For(SwipeWord(word));
            pigs += caughtPigs;
            if (caughtPigs > 0) yield return Wait.For(WatchCatch());
            var hasFilledBar = CoinBalance != coinsBefore;
            if (hasFilledBar && !takenScreenshots.Contains("full-bar")) yield return Wait.For(WatchFullBar());
        }
        Print($"{title}: {pigs} pigs, bar {Postcards.CurCount}/{Postcards.TargetCount}, {CoinBalance - coinsBefore} coins");
    }

    /// <summary>Returns the word that a tutorial asks for, otherwise any missing word. Null if no word can be swiped now.</summary>
    private static Word? FindSwipeableWord(GoldPigGame game)
    {
        var requestedWord = game.Wheel.GetFixedAnswer();
        return game.wordList.Find(word => !word.hasFind && (requestedWord == "" || requestedWord == word.Answer));
    }

    private IEnumerator<Wait> WatchCatch()
    {
        yield return Wait.For(FilmOnce("film-catch", 1.6f));
        yield return Wait.Seconds(0.9f);
        yield return Wait.For(TakeScreenshotOnce("catch"));
    }

    /// <summary>Waits for the gift that the player receives for catching enough pigs.</summary>
    private IEnumerator<Wait> WatchFullBar()
    {
        yield return Wait.For(Expect("the gift for a full bar", static () => CurrentDialog is GoldPigGiftDialog));
        yield return Wait.Seconds(0.7f);
        yield return Wait.For(TakeScreenshotOnce("full-bar"));
    }

    private IEnumerator<Wait> LeaveLevel(bool isLast)
    {
        if (Stage.Scenes.Active != SceneNames.GoldPig) yield break;
        yield return Wait.For(Expect("the win", static () => CanTapNext && NextButton!.Scale.X > 0.9f, 60));
        yield return Wait.Seconds(0.8f);
        yield return Wait.For(TakeScreenshotOnce("won"));
        yield return Wait.For(Tap(isLast ? Stage.World.FindDeep<NewWinDialog>()!.Node.FindDeep("Close")! : NextButton!));
        yield return Wait.For(Expect("the next scene", static () => !CanTapNext));
    }

    /// <summary>Takes a screenshot, unless the robot has already taken one with the same name.</summary>
    private IEnumerator<Wait> TakeScreenshotOnce(string name) => takenScreenshots.Add(name) ? TakeScreenshot(name) : DoNothing();

    /// <summary>Takes screenshots of an animation, unless the robot has already done that.</summary>
    private IEnumerator<Wait> FilmOnce(string name, float seconds)
    {
        if (!takenScreenshots.Add(name)) yield break;
        for (var i = 0; i < FrameCount; i++)
        {
            yield return Wait.For(TakeScreenshot($"{name}-{i}"));
            yield return Wait.Seconds(seconds / FrameCount);
        }
    }
}
