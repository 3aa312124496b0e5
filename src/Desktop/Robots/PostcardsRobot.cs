using System.Globalization;
using Quillet.Game.Postcards;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Travels from postcard to postcard: through the door of the events, by letter, levels, boxes and full bars, so many levels far. It tells
/// what each level has brought, and takes pictures of whatever is new.
/// </summary>
internal sealed class PostcardsRobot(string levels) : LevelRobot
{
    /// <summary>Only looks at all lands of the map.</summary>
    public const string Lands = "lands";

    private const int Level = 60, LongestStay = 90, LongestWatched = 20, Frames = 10;

    private readonly HashSet<string> seen = [];

    protected override bool SkipsDrawing => int.TryParse(levels, out var count) && count > LongestWatched;

    private static GoldPigData Trip => Player.GoldpigData;
    public static GoldPigMapController? Map => Stage.World.FindDeep<GoldPigMapController>();
    private static bool Changing => StaticUI.Instance.halloweenMapLoading.Inloading;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(Expect("the game", static () => AppSDK.IsInitialized));
        if (Trip.FirstEnter.Value)
        {
            yield return Wait.For(EnterLevel());
            SkipMapGuides();
            yield return Wait.For(OpenLevel(Level));
            if (!Trip.IsStart) yield return Wait.For(WaitForJourney());
            if (levels == Lands)
            {
                yield return Wait.For(SeeLands());
                yield break;
            }
            yield return Wait.For(Enter());
        }
        else
        {
            // Who was on the way goes straight on, past all that the road has to pay.
            yield return Wait.For(Expect("the journey", static () => Trip.IsStart && Stage.Scenes.Active != SceneNames.Init && !Changing));
            GoldPigMode.EnterMap();
        }
        var count = int.TryParse(levels, CultureInfo.InvariantCulture, out var number) ? number : 10;
        var began = Player.CurrencyData.CurrentBalance;
        while (Trip.UnlockedLevel < count)
        {
            yield return Wait.For(Travel());
            yield return Wait.For(Solve());
            yield return Wait.For(GoOnTravelling(last: Trip.UnlockedLevel >= count));
        }
        // The last level has a box, too.
        for (var until = TimeoutClock + LongestStay; Map is not { mainMask.Active: false };)
        {
            if (TimeoutClock > until) Fail("the map came to no rest");
            yield return Wait.Seconds(0.2f);
            if (Map is { mainMask.Active: true }) yield return Wait.For(ContinueOnMap());
        }
        yield return Wait.Seconds(2);
        yield return Wait.For(TakeScreenshot("end"));
        var boxes = Enumerable.Range(0, Trip.MapUnlockedLevel).Select(static level => Trip.Config.GetLevel(level)?.gift).OfType<GoldPigGift>().ToList();
        var (coins, inBoxes) = (Player.CurrencyData.CurrentBalance - began, boxes.Sum(static box => box.coin));
        Print($"{Trip.UnlockedLevel} levels, {boxes.Count} boxes with {inBoxes} coins; {coins} coins since it began");
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(Expect("the way home", static () => Stage.Scenes.Active == SceneNames.Map));
    }

    /// <summary>The next one, whenever the robot is started.</summary>
    private IEnumerator<Wait> WaitForJourney()
    {
        var now = Stage.Clock.UtcNow;
        Stage.Clock.SetNow(new DateTimeOffset(now.Year, now.Month, 6, 12, 0, 0, TimeSpan.Zero).AddMonths(now.Day > 5 ? 1 : 0));
        Trip.LoadWebConfig();
        yield return Wait.For(Expect("the journey", static () => Trip.IsStart));
    }

    /// <summary>A guide leads to the row.</summary>
    private IEnumerator<Wait> Enter()
    {
        Trip.EnterGuideShown.Value = false;
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        yield return Wait.For(Expect("the guide to the journey",
            static () => Stage.World.FindDeep("PostcardsRow") is not null && Stage.World.FindDeep(nameof(HalloweenGuid)) is not null));
        yield return Wait.Seconds(2.5f);
        yield return Wait.For(TakeScreenshot("row"));
        yield return Wait.For(Tap(Stage.World.FindDeep("PostcardsRow")!.Get<GoldPigEventItem>()!.OpenButton));
    }

    private IEnumerator<Wait> SeeLands()
    {
        for (var level = 1; level <= Trip.Config.LevelCount; level += level == 1 ? 5 : 7)
        {
            Trip.SetProgress(level);
            Trip.MarkGuidesShown();
            AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.GoldPigMap);
            yield return Wait.Seconds(0.5f);
            yield return Wait.For(Expect("the map", static () => Map is { mainMask.Active: false }));
            yield return Wait.Seconds(1.2f);
            yield return Wait.For(TakeScreenshot($"map-{level + 1}"));
        }
    }

    /// <summary>From wherever the way leads over now into the next level.</summary>
    private IEnumerator<Wait> Travel()
    {
        var until = TimeoutClock + LongestStay;
        while (Stage.Scenes.Active != SceneNames.GoldPig || !HasLevelAppeared())
        {
            if (TimeoutClock > until) Fail($"no way led into level {Trip.UnlockedLevel + 1} from {Stage.Scenes.Active}");
            yield return Wait.Seconds(0.2f);
            if (Changing || Stage.Scenes.Active != SceneNames.GoldPigMap) continue;
            yield return Wait.For(ContinueOnMap());
        }
    }

    /// <summary>On the map: goes on to the next level, past what has to be seen before.</summary>
    public IEnumerator<Wait> ContinueOnMap()
    {
        if (DialogController.instance?.current is { isAnimPlaying: false } dialog)
        {
            yield return Wait.For(See(dialog.GetType().Name));
            if (dialog.Node.FindDeep<Card>()!.Children.OfType<Button>().LastOrDefault(static button => button.Active) is { } button)
                yield return Wait.For(Tap(button));
            yield return Wait.Seconds(dialog is GoldPigMailDialog ? 0.4f : 1);
            if (dialog is GoldPigMailDialog && DialogController.instance?.current is null) yield return Wait.For(Film("film-way", 1.8f));
            // The plane waits for the last dialog.
            if (dialog is not GoldPigGiftBoxDialog || DialogController.instance?.current is not null) yield break;
            yield return Wait.For(Film(Trip.UnlockedLevel % GoldPigMapLand.LevelCount == 0 ? "film-postcard" : "film-plane", 3));
        }
        else if (Stage.World.FindDeep(nameof(GoldPigMapGiftGuide)) is { } guide)
        {
            yield return Wait.Seconds(0.7f);
            yield return Wait.For(See($"guide-{Trip.UnlockedLevel}"));
            yield return Wait.For(Tap(guide));
        }
        else if (Map is { mainMask.Active: false } map && Stage.World.FindDeep($"Level{Trip.UnlockedLevel + 1}") is { } level)
        {
            yield return Wait.Seconds(1);
            yield return Wait.For(See($"map-{Trip.UnlockedLevel + 1}"));
            yield return Wait.For(Tap(map.GetScreenPosition(level.WorldPosition)));
            yield return Wait.Seconds(0.5f);
        }
    }

    private IEnumerator<Wait> Solve()
    {
        var (game, pigs, coins) = ((GoldPigGame)Master!.gamePtr, 0, Player.CurrencyData.CurrentBalance);
        yield return Wait.Seconds(1.5f);
        yield return Wait.For(See(game.IsGoldPigLevel ? "golden-level" : "level"));
        var title = game.levelName!.Text;
        while (game.wordList.Exists(static word => !word.hasFind))
        {
            yield return Wait.For(PrepareToSwipe());
            // While a lesson asks for a word, no other can be swiped.
            var asked = game._pan.GetFixedAnswer();
            if (game.wordList.Find(word => !word.hasFind && (asked == "" || asked == word.answer)) is not { } word) continue;
            var caught = word.cellList.Count(static cell => cell.hasFlower);
            yield return Wait.For(SwipeWord(word));
            pigs += caught;
            if (caught > 0) yield return Wait.For(Film("film-catch", 1.6f));
            if (caught > 0) yield return Wait.Seconds(0.9f);
            if (caught > 0) yield return Wait.For(See("catch"));
            if (Player.CurrencyData.CurrentBalance == coins || seen.Contains("full-bar")) continue;
            yield return Wait.For(Expect("the gift", static () => DialogController.instance?.current is GoldPigGiftDialog));
            yield return Wait.Seconds(0.7f);
            yield return Wait.For(See("full-bar"));
        }
        Print($"{title}: {pigs} pigs, bar {Trip.CurCount}/{Trip.TargetCount}, {Player.CurrencyData.CurrentBalance - coins} coins");
    }

    private IEnumerator<Wait> GoOnTravelling(bool last)
    {
        if (Stage.Scenes.Active != SceneNames.GoldPig) yield break;
        yield return Wait.For(Expect("the win", static () => CanTapNext && NextButton!.Scale.X > 0.9f, 60));
        yield return Wait.Seconds(0.8f);
        yield return Wait.For(See("won"));
        yield return Wait.For(Tap(last ? Stage.World.FindDeep<NewWinDialog>()!.Node.FindDeep("Close")! : NextButton!));
        yield return Wait.For(Expect("the way on", static () => !CanTapNext));
    }

    /// <summary>One picture of each.</summary>
    private IEnumerator<Wait> See(string name) => seen.Add(name) ? TakeScreenshot(name) : Nothing();

    /// <summary>Ten pictures of a movement, the first time that it is seen.</summary>
    private IEnumerator<Wait> Film(string name, float seconds)
    {
        if (!seen.Add(name)) yield break;
        for (var i = 0; i < Frames; i++)
        {
            yield return Wait.For(TakeScreenshot($"{name}-{i}"));
            yield return Wait.Seconds(seconds / Frames);
        }
    }

    private static IEnumerator<Wait> Nothing() { yield break; }
}
