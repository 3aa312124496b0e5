using System.Globalization;
using Quillet.Game.Postcards;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays a number of levels of the postcards, with their letters, boxes and full bars. It enters them through the list of events, prints what
/// each level has brought, and takes screenshots of everything that it sees for the first time.
/// </summary>
internal sealed class PostcardsRobot(string levels) : LevelRobot
{
    /// <summary>Used in place of a number of levels: only takes screenshots of all lands of the map.</summary>
    public const string LandsOnly = "lands";

    private const int Level = 60, Frames = 10;

    /// <summary>The real seconds that the map may take.</summary>
    private const int MapTimeout = 90;

    /// <summary>With more levels, only screenshots are drawn.</summary>
    private const int MaxDrawnLevels = 20;

    private readonly HashSet<string> seen = [];

    protected override bool SkipsDrawing => int.TryParse(levels, out var count) && count > MaxDrawnLevels;

    private static GoldPigData Postcards => Player.GoldpigData;
    public static GoldPigMapController? Map => Stage.World.FindDeep<GoldPigMapController>();
    private static bool IsCurtainClosed => StaticUI.Instance.halloweenMapLoading.Inloading;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(Expect("the game", static () => AppSDK.IsInitialized));
        if (Postcards.FirstEnter.Value)
        {
            yield return Wait.For(EnterNewestLevel());
            SkipMapGuides();
            yield return Wait.For(OpenLevel(Level));
            if (!Postcards.IsStart) yield return Wait.For(SkipToNextJourney());
            if (levels == LandsOnly)
            {
                yield return Wait.For(ShowAllLands());
                yield break;
            }
            yield return Wait.For(EnterFromMap());
        }
        else
        {
            // The player has been there before. Enters the map directly, without the dialogs on the map of the word game.
            yield return Wait.For(Expect("the journey", static () => Postcards.IsStart && Stage.Scenes.Active != SceneNames.Init && !IsCurtainClosed));
            GoldPigMode.EnterMap();
        }
        var count = int.TryParse(levels, CultureInfo.InvariantCulture, out var number) ? number : 10;
        var coinsBefore = Player.CurrencyData.CurrentBalance;
        while (Postcards.UnlockedLevel < count)
        {
            yield return Wait.For(EnterLevelFromMap());
            yield return Wait.For(WinLevel());
            yield return Wait.For(LeaveLevel(last: Postcards.UnlockedLevel >= count));
        }
        // The last level can bring a box too, so wait until the map has opened it.
        for (var deadline = TimeoutClock + MapTimeout; Map is not { mainMask.Active: false };)
        {
            if (TimeoutClock > deadline) Fail("the map came to no rest");
            yield return Wait.Seconds(0.2f);
            if (Map is { mainMask.Active: true }) yield return Wait.For(ContinueOnMap());
        }
        yield return Wait.Seconds(2);
        yield return Wait.For(TakeScreenshot("end"));
        var boxes = Enumerable.Range(0, Postcards.MapUnlockedLevel)
            .Select(static level => Postcards.Config.GetLevel(level)?.Gift).OfType<GoldPigGift>().ToList();
        var coins = Player.CurrencyData.CurrentBalance - coinsBefore;
        var inBoxes = boxes.Sum(static box => box.Coins);
        Print($"{Postcards.UnlockedLevel} levels, {boxes.Count} boxes with {inBoxes} coins; {coins} coins since it began");
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(Expect("the way home", static () => Stage.Scenes.Active == SceneNames.Map));
    }

    /// <summary>Sets the clock to a day on which the postcards are open.</summary>
    private IEnumerator<Wait> SkipToNextJourney()
    {
        var now = Stage.Clock.UtcNow;
        Stage.Clock.SetNow(new DateTimeOffset(now.Year, now.Month, 6, 12, 0, 0, TimeSpan.Zero).AddMonths(now.Day > 5 ? 1 : 0));
        Postcards.LoadWebConfig();
        yield return Wait.For(Expect("the journey", static () => Postcards.IsStart));
    }

    /// <summary>Enters through the list of events, to which a guide leads.</summary>
    private IEnumerator<Wait> EnterFromMap()
    {
        Postcards.EnterGuideShown.Value = false;
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        yield return Wait.For(Expect("the guide to the journey",
            static () => Stage.World.FindDeep("PostcardsRow") is not null && Stage.World.FindDeep(nameof(HalloweenGuid)) is not null));
        yield return Wait.Seconds(2.5f);
        yield return Wait.For(TakeScreenshot("row"));
        yield return Wait.For(Tap(Stage.World.FindDeep("PostcardsRow")!.Get<GoldPigEventItem>()!.OpenButton));
    }

    private IEnumerator<Wait> ShowAllLands()
    {
        for (var level = 1; level <= Postcards.Config.LevelCount; level += level == 1 ? 5 : 7)
        {
            Postcards.SetProgress(level);
            Postcards.MarkGuidesShown();
            AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.GoldPigMap);
            yield return Wait.Seconds(0.5f);
            yield return Wait.For(Expect("the map", static () => Map is { mainMask.Active: false }));
            yield return Wait.Seconds(1.2f);
            yield return Wait.For(TakeScreenshot($"map-{level + 1}"));
        }
    }

    /// <summary>Waits for the next level, and does what the map needs to open it.</summary>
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

    /// <summary>Makes one step on the map: answers a dialog or a guide, or else taps the next level.</summary>
    public IEnumerator<Wait> ContinueOnMap()
    {
        if (DialogController.Instance?.Current is { isAnimPlaying: false } dialog)
        {
            yield return Wait.For(TakeScreenshotOnce(dialog.GetType().Name));
            if (dialog.Node.FindDeep<Card>()!.Children.OfType<Button>().LastOrDefault(static button => button.Active) is { } button)
                yield return Wait.For(Tap(button));
            yield return Wait.Seconds(dialog is GoldPigMailDialog ? 0.4f : 1);
            if (dialog is GoldPigMailDialog && DialogController.Instance?.Current is null) yield return Wait.For(Film("film-way", 1.8f));
            // The plane flies on once the last dialog is closed.
            if (dialog is not GoldPigGiftBoxDialog || DialogController.Instance?.Current is not null) yield break;
            yield return Wait.For(Film(Postcards.UnlockedLevel % GoldPigMapLand.LevelCount == 0 ? "film-postcard" : "film-plane", 3));
        }
        else if (Stage.World.FindDeep(nameof(GoldPigMapGiftGuide)) is { } guide)
        {
            yield return Wait.Seconds(0.7f);
            yield return Wait.For(TakeScreenshotOnce($"guide-{Postcards.UnlockedLevel}"));
            yield return Wait.For(Tap(guide));
        }
        else if (Map is { mainMask.Active: false } map && Stage.World.FindDeep($"Level{Postcards.UnlockedLevel + 1}") is { } level)
        {
            yield return Wait.Seconds(1);
            yield return Wait.For(TakeScreenshotOnce($"map-{Postcards.UnlockedLevel + 1}"));
            yield return Wait.For(Tap(map.GetScreenPosition(level.WorldPosition)));
            yield return Wait.Seconds(0.5f);
        }
    }

    private IEnumerator<Wait> WinLevel()
    {
        var game = (GoldPigGame)Master!.gamePtr;
        var pigs = 0;
        var coins = Player.CurrencyData.CurrentBalance;
        yield return Wait.Seconds(1.5f);
        yield return Wait.For(TakeScreenshotOnce(game.IsGoldPigLevel ? "golden-level" : "level"));
        var title = game.levelName!.Text;
        while (game.wordList.Exists(static word => !word.hasFind))
        {
            yield return Wait.For(PrepareToSwipe());
            // While a lesson asks for a word, no other can be swiped.
            var guidedWord = game.Wheel.GetFixedAnswer();
            if (game.wordList.Find(word => !word.hasFind && (guidedWord == "" || guidedWord == word.Answer)) is not { } word) continue;
            var caughtPigs = word.cellList.Count(static cell => cell.hasFlower);
            yield return Wait.For(SwipeWord(word));
            pigs += caughtPigs;
            if (caughtPigs > 0)
            {
                yield return Wait.For(Film("film-catch", 1.6f));
                yield return Wait.Seconds(0.9f);
                yield return Wait.For(TakeScreenshotOnce("catch"));
            }
            if (Player.CurrencyData.CurrentBalance == coins || seen.Contains("full-bar")) continue;
            yield return Wait.For(Expect("the gift", static () => DialogController.Instance?.Current is GoldPigGiftDialog));
            yield return Wait.Seconds(0.7f);
            yield return Wait.For(TakeScreenshotOnce("full-bar"));
        }
        Print($"{title}: {pigs} pigs, bar {Postcards.CurCount}/{Postcards.TargetCount}, {Player.CurrencyData.CurrentBalance - coins} coins");
    }

    private IEnumerator<Wait> LeaveLevel(bool last)
    {
        if (Stage.Scenes.Active != SceneNames.GoldPig) yield break;
        yield return Wait.For(Expect("the win", static () => CanTapNext && NextButton!.Scale.X > 0.9f, 60));
        yield return Wait.Seconds(0.8f);
        yield return Wait.For(TakeScreenshotOnce("won"));
        yield return Wait.For(Tap(last ? Stage.World.FindDeep<NewWinDialog>()!.Node.FindDeep("Close")! : NextButton!));
        yield return Wait.For(Expect("the way on", static () => !CanTapNext));
    }

    /// <summary>Takes a screenshot, unless there is one with this name.</summary>
    private IEnumerator<Wait> TakeScreenshotOnce(string name) => seen.Add(name) ? TakeScreenshot(name) : DoNothing();

    /// <summary>Films an animation, unless that was done before.</summary>
    private IEnumerator<Wait> Film(string name, float seconds)
    {
        if (!seen.Add(name)) yield break;
        for (var i = 0; i < Frames; i++)
        {
            yield return Wait.For(TakeScreenshot($"{name}-{i}"));
            yield return Wait.Seconds(seconds / Frames);
        }
    }

    private static IEnumerator<Wait> DoNothing() { yield break; }
}
