using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>Collects the daily gift on several days, spins the wheel when there is one, and prints what each day has brought.</summary>
internal sealed class GiftsRobot(string days) : LevelRobot
{
    private readonly int dayCount = int.TryParse(days, CultureInfo.InvariantCulture, out var number) ? number : 7;
    private int day;
    private string wheelPrize = "";

    public override bool PlaysNextDay => day < dayCount;

    private static MapSidebar? Sidebar => Stage.World.FindDeep<MapSidebar>();
    private static DialogController? Dialogs => DialogController.Instance;

    /// <summary>The numbers of coins and of the three kinds of hints.</summary>
    private static int[] Inventory =>
    [
        Player.CurrencyData.CurrentBalance,
        Player.SkillData.NormalHintRemainCount, Player.SkillData.SpecificHintRemainCount, Player.SkillData.MultiHintRemainCount,

    ];

    protected override IEnumerator<Wait> Play()
    {
        wheelPrize = "";
        day++;
        if (day == 1) Print("day       date  coins  bulbs magnifiers sparks  gifts");
        yield return Wait.For(EnterNewestLevel());
        var inventoryBefore = Inventory;
        var gifts = DescribeTodaysGifts();
        yield return Wait.For(ToMap());
        yield return Wait.For(Expect("the gifts", static () => Sidebar!.OpenTab == MapTab.DailyGift));
        yield return Wait.Seconds(1);
        yield return Wait.For(TakeScreenshot($"day-{day}"));
        yield return Wait.Seconds(0.9f);
        yield return Wait.For(TakeScreenshot($"day-{day}-today"));
        yield return Wait.For(Expect("today's gift", static () => Dialogs!.Current is DailyGiftDialog));
        for (var moment = 0; moment < 3; moment++)
        {
            yield return Wait.Seconds(0.55f);
            yield return Wait.For(TakeScreenshot($"day-{day}-gift"));
        }
        yield return Wait.For(Expect("its end", static () => Dialogs!.Current is not DailyGiftDialog));
        if (Dialogs!.Current is DailySignGiftWheelDialog) yield return Wait.For(SpinWheel());
        if (Dialogs.Current is { } lesson)
        {
            yield return Wait.Seconds(1);
            yield return Wait.For(TakeScreenshot($"day-{day}-lesson"));
            lesson.Close();
        }
        yield return Wait.For(Expect("the map again", static () => Sidebar!.OpenTab < 0));
        var gains = Inventory.Zip(inventoryBefore, static (after, before) => after - before).ToArray();
        Print(string.Create(CultureInfo.InvariantCulture,
            $"{day,3} {Stage.Clock.Now:yyyy-MM-dd} {gains[0],6} {gains[1],6} {gains[2],10} {gains[3],6}  {gifts}{wheelPrize}"));

        // The gift must not be offered again on the same day.
        yield return Wait.Seconds(1);
        yield return Wait.For(Tap(Stage.World.FindDeep("Gifts")!));
        yield return Wait.Seconds(1.2f);
        yield return Wait.For(TakeScreenshot($"day-{day}-taken"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(ToMap());
        yield return Wait.Seconds(3);
        if (Sidebar!.OpenTab >= 0) Fail("the gifts came twice on one day");
    }

    private IEnumerator<Wait> SpinWheel()
    {
        yield return Wait.For(Expect("the stop button", static () => Stage.World.FindDeep("Stop") is { ActiveInHierarchy: true }));
        yield return Wait.Seconds(0.7f);
        yield return Wait.For(TakeScreenshot($"day-{day}-wheel"));
        wheelPrize = $", and from the wheel {Describe(new(LuckyWheel.PendingSpin!.Prize))}";
        yield return Wait.For(Tap(Stage.World.FindDeep("Stop")!));
        yield return Wait.For(Expect("the prize", static () => Stage.World.FindDeep("Collect") is { ActiveInHierarchy: true }));
        yield return Wait.Seconds(0.7f);
        yield return Wait.For(TakeScreenshot($"day-{day}-prize"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Collect")!));
        yield return Wait.For(Expect("its end", static () => Dialogs!.Current is null));
    }

    private static string DescribeTodaysGifts()
    {
        var days = DailySignController.GetCurDailyGiftRoundData().Items;
        return string.Join(", ", DailySignChildGift.CreateAll(days[Player.PlayerData.DailySignClaimCount]).Select(Describe));
    }

    private static string Describe(DailySignChildGift gift) => $"{gift.Icon.Name.Split('-')[^1]} {gift.Text}";

    private IEnumerator<Wait> ToMap()
    {
        var before = Sidebar;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(Expect("the map", () => Sidebar is { } now && now != before && !StaticUI.Instance.halloweenMapLoading.Inloading));
    }
}
