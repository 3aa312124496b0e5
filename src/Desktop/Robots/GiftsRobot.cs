using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>Comes back day by day, takes each day's gift on the map and turns the wheel. It tells what each day has brought.</summary>
internal sealed class GiftsRobot(string days) : LevelRobot
{
    private readonly int last = int.TryParse(days, CultureInfo.InvariantCulture, out var number) ? number : 7;
    private int day;
    private string won = "";

    public override bool PlaysNextDay => day < last;

    private static MapSidebar? Sidebar => Stage.World.FindDeep<MapSidebar>();
    private static DialogController? Dialogs => DialogController.instance;
    private static int[] Purse =>
    [
        Player.CurrencyData.CurrentBalance,
        Player.SkillData.NormalHintRemainCount, Player.SkillData.SpecificHintRemainCount, Player.SkillData.MultiHintRemainCount,
    ];

    protected override IEnumerator<Wait> Play()
    {
        won = "";
        if (day++ == 0) Print("day       date  coins  bulbs magnifiers sparks  gifts");
        yield return Wait.For(EnterLevel());
        var (before, gifts) = (Purse, Today());
        yield return Wait.For(ToMap());
        yield return Wait.For(Expect("the gifts", static () => Sidebar!.OpenTab == MapTab.DailyGift));
        yield return Wait.Seconds(1);
        yield return Wait.For(TakeScreenshot($"day-{day}"));
        yield return Wait.Seconds(0.9f);
        yield return Wait.For(TakeScreenshot($"day-{day}-today"));
        yield return Wait.For(Expect("today's gift", static () => Dialogs!.current is DailyGiftDialog));
        for (var moment = 0; moment < 3; moment++)
        {
            yield return Wait.Seconds(0.55f);
            yield return Wait.For(TakeScreenshot($"day-{day}-gift"));
        }
        yield return Wait.For(Expect("its end", static () => Dialogs!.current is not DailyGiftDialog));
        if (Dialogs!.current is DailySignGiftWheelDialog) yield return Wait.For(Spin());
        if (Dialogs.current is { } lesson)
        {
            yield return Wait.Seconds(1);
            yield return Wait.For(TakeScreenshot($"day-{day}-lesson"));
            lesson.Close();
        }
        yield return Wait.For(Expect("the map again", static () => Sidebar!.OpenTab < 0));
        var got = Purse.Zip(before, static (now, then) => now - then).ToArray();
        Print(string.Create(CultureInfo.InvariantCulture, $"{day,3} {Stage.Clock.Now:yyyy-MM-dd} {got[0],6} {got[1],6} {got[2],10} {got[3],6}  {gifts}{won}"));

        // Today there is no second one.
        yield return Wait.Seconds(1);
        yield return Wait.For(Tap(Stage.World.FindDeep("Gifts")!));
        yield return Wait.Seconds(1.2f);
        yield return Wait.For(TakeScreenshot($"day-{day}-taken"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(ToMap());
        yield return Wait.Seconds(3);
        if (Sidebar!.OpenTab >= 0) Fail("the gifts came twice on one day");
    }

    private IEnumerator<Wait> Spin()
    {
        yield return Wait.For(Expect("the stop button", static () => Stage.World.FindDeep("Stop") is { ActiveInHierarchy: true }));
        yield return Wait.Seconds(0.7f);
        yield return Wait.For(TakeScreenshot($"day-{day}-wheel"));
        won = $", and from the wheel {Name(new(LuckyWheel.PendingSpin!.Prize))}";
        yield return Wait.For(Tap(Stage.World.FindDeep("Stop")!));
        yield return Wait.For(Expect("the prize", static () => Stage.World.FindDeep("Collect") is { ActiveInHierarchy: true }));
        yield return Wait.Seconds(0.7f);
        yield return Wait.For(TakeScreenshot($"day-{day}-prize"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Collect")!));
        yield return Wait.For(Expect("its end", static () => Dialogs!.current is null));
    }

    private static string Today()
    {
        var days = DailySignController.GetCurDailyGiftRoundData().Items;
        return string.Join(", ", DailySignChildGift.CreateAll(days[Player.PlayerData.DailySignClaimCount]).Select(Name));
    }

    private static string Name(DailySignChildGift gift) => $"{gift.Icon.Name.Split('-')[^1]} {gift.Text}";

    private IEnumerator<Wait> ToMap()
    {
        var before = Sidebar;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(Expect("the map", () => Sidebar is { } now && now != before && !StaticUI.Instance.halloweenMapLoading.Inloading));
    }
}
