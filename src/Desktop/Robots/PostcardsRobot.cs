using System.Globalization;
using Quillet.Game.Postcards;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Travels from postcard to postcard: through the door of the events, by letter, levels, boxes and full bars, so many levels far. It tells
/// what each level has brought, and takes pictures of whatever is new.
/// </summary>
internal sealed class PostcardsRobot(string levels) : LevelRobot
{
    private const int Level = 60, LongestStay = 90;

    private readonly HashSet<string> seen = [];
    private int boxes, bars;

    private static GoldPigData Trip => Player.GoldpigData;
    private static GoldPigMapController? Map => Stage.World.FindIn<GoldPigMapController>();
    private static bool Changing => StaticUI.Instance.halloweenMapLoading.Inloading;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(GoIn());
        KnowTheMap();
        yield return Wait.For(Open(Level));
        yield return Wait.For(Enter());
        var count = int.TryParse(levels, CultureInfo.InvariantCulture, out var number) ? number : 10;
        var began = Player.CurrencyData.CurrentBalance;
        while (Trip.UnlockedLevel < count || (Trip.HasPassedAll && Map is not { mainMask.Active: false }))
        {
            var level = Trip.UnlockedLevel;
            yield return Wait.For(Travel());
            if (Trip.UnlockedLevel == level) yield return Wait.For(Solve());
            yield return Wait.For(GoOnTravelling(last: Trip.UnlockedLevel >= count));
        }
        yield return Wait.For(Expect("the map", static () => Map is { mainMask.Active: false }, 60));
        yield return Wait.Seconds(2);
        yield return Wait.For(Shoot("end"));
        Say($"{count} levels, {boxes} boxes, {bars} full bars, {Player.CurrencyData.CurrentBalance - began} coins");
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(Expect("the way home", static () => Stage.Scenes.Active == SceneNames.Map));
    }

    /// <summary>The guide leads to the row, once.</summary>
    private IEnumerator<Wait> Enter()
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        yield return Wait.For(Expect("the guide to the journey", static () => Stage.World.FindDeep("PostcardsRow") is not null && Stage.World.FindDeep(nameof(HalloweenGuid)) is not null));
        yield return Wait.Seconds(2.5f);
        yield return Wait.For(Shoot("row"));
        yield return Wait.For(Tap(Stage.World.FindDeep("PostcardsRow")!.Get<GoldPigEventItem>()!.Door));
    }

    /// <summary>From wherever the way leads over now into the next level.</summary>
    private IEnumerator<Wait> Travel()
    {
        var until = Stage.Clock.RealTime + LongestStay;
        while (Stage.Scenes.Active != SceneNames.Travel || !Appeared())
        {
            if (Stage.Clock.RealTime > until) Fail($"no way led into level {Trip.UnlockedLevel + 1} from {Stage.Scenes.Active}");
            yield return Wait.Seconds(0.2f);
            if (Changing || Stage.Scenes.Active != SceneNames.TravelMap) continue;
            yield return Wait.For(LookAround());
            if (Trip.HasPassedAll && Map is { mainMask.Active: false }) yield break;
        }
    }

    private IEnumerator<Wait> LookAround()
    {
        if (DialogController.instance?.current is { isAnimPlaying: false } dialog)
        {
            if (dialog is GoldPigGiftBoxDialog) boxes++;
            yield return Wait.For(See(dialog.GetType().Name));
            if (dialog.Node.FindIn<Card>()!.Children.OfType<Button>().LastOrDefault(static button => button.Active) is { } button) yield return Wait.For(Tap(button));
            yield return Wait.Seconds(1);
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
            yield return Wait.For(GetReady());
            // While a lesson asks for a word, no other can be swiped.
            if (game.wordList.Find(word => !word.hasFind && (game._pan.GetFixedAnswer() == "" || game._pan.GetFixedAnswer() == word.answer)) is not { } word) continue;
            var caught = word.cellList.Count(static cell => cell.hasFlower);
            yield return Wait.For(Find(word));
            pigs += caught;
            if (caught > 0) yield return Wait.Seconds(0.9f);
            if (caught > 0) yield return Wait.For(See("catch"));
            if (Player.CurrencyData.CurrentBalance == coins || seen.Contains("full-bar")) continue;
            yield return Wait.For(Expect("the gift", static () => DialogController.instance?.current is GoldPigGiftDialog));
            yield return Wait.Seconds(0.7f);
            yield return Wait.For(See("full-bar"));
        }
        Say($"{title}: {pigs} pigs, bar {Trip.CurCount}/{Trip.TargetCount}, {Player.CurrencyData.CurrentBalance - coins} coins");
        if (Player.CurrencyData.CurrentBalance > coins) bars++;
    }

    private IEnumerator<Wait> GoOnTravelling(bool last)
    {
        if (Stage.Scenes.Active != SceneNames.Travel) yield break;
        yield return Wait.For(Expect("the win", static () => CanGoOn && Next!.Scale.X > 0.9f, 60));
        yield return Wait.Seconds(0.8f);
        yield return Wait.For(See("won"));
        yield return Wait.For(Tap(last ? Stage.World.FindIn<NewWinDialog>()!.Node.FindDeep("Close")! : Next!));
        yield return Wait.For(Expect("the way on", static () => !CanGoOn));
    }

    /// <summary>One picture of each.</summary>
    private IEnumerator<Wait> See(string name) => seen.Add(name) ? Shoot(name) : Nothing();

    private static IEnumerator<Wait> Nothing() { yield break; }
}
