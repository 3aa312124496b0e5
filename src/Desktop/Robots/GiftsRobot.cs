/*
 * Plays one day per call of Play and prints a table row for it. The row compares the inventory
 * before and after a visit to the map, next to a description of the gifts that was read
 * beforehand, so that both can be checked against each other. ReceiveGifts follows the dialogs and
 * calls SpinWheel if a wheel appears, which leaves its prize in a field for the row. A second
 * visit on the same day must then stay without gifts.
 */
namespace Quillet.Desktop.Robots;

/// <summary>Collects the daily gift on several days, and prints what the player received. On some days, the gift is a wheel to spin.</summary>
internal sealed class GiftsRobot(int dayCount) : LevelRobot
{
    private int day;
    /// <summary>
    /// Ends the day's row. It brings its own leading comma and stays empty on days without a wheel,
    /// so Play clears it first.
    /// </summary>
    private string wheelPrize = "";

    public override bool PlaysNextDay => day < dayCount;

    /// <summary>The player's coins, and the number of hints of each kind.</summary>
    private static (int Coins, int Bulbs, int Magnifiers, int Sparkles) Inventory =>
        (CoinBalance, Player.SkillData.NormalHintRemainCount, Player.SkillData.SpecificHintRemainCount, Player.SkillData.MultiHintRemainCount);

    protected override IEnumerator<Wait> Play()
    {
        wheelPrize = "";
        day++;
        if (day == 1) Print("day       date  coins  bulbs magnifiers sparks  gifts");
        yield return Wait.For(EnterNewestLevel());
        var before = Inventory;
        // Must run before the map loads, because claiming moves the claim count on to the next
        // gift.
        var gifts = DescribeTodaysGifts();
        yield return Wait.For(LoadMapBehindCurtain());
        yield return Wait.For(ReceiveGifts());
        var after = Inventory;
        // The widths 3, 10, 6, 6, 10 and 6 line up with the header printed on the first day.
        Print($"{day,3} {Stage.Clock.Now:yyyy-MM-dd} {after.Coins - before.Coins,6} {after.Bulbs - before.Bulbs,6} "
            + $"{after.Magnifiers - before.Magnifiers,10} {after.Sparkles - before.Sparkles,6}  {gifts}{wheelPrize}");
        yield return Wait.For(CheckNoSecondGift());
    }

    /// <summary>Waits until the panel with today's gifts has opened by itself, given the gifts to the player, and closed again.</summary>
    private IEnumerator<Wait> ReceiveGifts()
    {
        yield return Wait.For(Expect("the gifts", static () => OpenSidebar?.OpenTab == MapTab.DailyGift));
        yield return Wait.For(TakeScreenshot($"day-{day}", delay: 1));
        yield return Wait.For(TakeScreenshot($"day-{day}-today", delay: 0.9f));
        yield return Wait.For(Expect("today's gift", static () => CurrentDialog is DailyGiftDialog));
        yield return Wait.For(Film($"day-{day}-gift", frames: 3, pause: 0.55f));
        yield return Wait.For(Expect("the end of today's gift", static () => CurrentDialog is not DailyGiftDialog));
        if (CurrentDialog is DailySignGiftWheelDialog) yield return Wait.For(SpinWheel());
        // Any dialog that is still open now is taken for a tutorial and closed, before waiting for
        // the sidebar to go.
        if (CurrentDialog is { } tutorial)
        {
            yield return Wait.For(TakeScreenshot($"day-{day}-lesson", delay: 1));
            tutorial.Close();
        }
        yield return Wait.For(Expect("the map again", static () => OpenSidebar is null));
    }

    /// <summary>
    /// Opens the gifts by hand once, then reloads the map and gives them three seconds to open by
    /// themselves. Any open sidebar fails, whatever its tab.
    /// </summary>
    private IEnumerator<Wait> CheckNoSecondGift()
    {
        yield return Wait.Seconds(1);
        yield return Wait.For(Tap(Stage.World.FindDeep("Gifts")!));
        yield return Wait.For(TakeScreenshot($"day-{day}-taken", delay: 1.2f));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.For(LoadMapBehindCurtain());
        yield return Wait.Seconds(3);
        if (OpenSidebar is not null) Fail("the daily gifts opened twice on one day");
    }

    private IEnumerator<Wait> SpinWheel()
    {
        yield return Wait.For(Expect("the stop button", static () => Stage.World.FindDeep("Stop") is { ActiveInHierarchy: true }));
        yield return Wait.For(TakeScreenshot($"day-{day}-wheel", delay: 0.7f));
        // The pending spin already holds the prize while the wheel turns, so it's read before the
        // tap on the button.
        wheelPrize = $", and from the wheel {DescribeGift(new(LuckyWheel.PendingSpin!.Prize))}";
        yield return Wait.For(Tap(Stage.World.FindDeep("Stop")!));
        yield return Wait.For(Expect("the prize", static () => Stage.World.FindDeep("Collect") is { ActiveInHierarchy: true }));
        yield return Wait.For(TakeScreenshot($"day-{day}-prize", delay: 0.7f));
        yield return Wait.For(Tap(Stage.World.FindDeep("Collect")!));
        yield return Wait.For(Expect("the end of the prize", static () => CurrentDialog is null));
    }

    private static string DescribeTodaysGifts()
    {
        // The claim count serves as the index: after 2 claims, Items[2] is today's, the third
        // entry.
        var giftsOfRound = DailySignController.GetCurDailyGiftRoundData().Items;
        var todaysGifts = giftsOfRound[Player.PlayerData.DailySignClaimCount];
        return string.Join(", ", DailySignChildGift.CreateAll(todaysGifts).Select(DescribeGift));
    }

    /// <summary>
    /// Keeps what follows the last hyphen of the icon's name: "a-b-coin" becomes "coin", and a name
    /// without hyphens stays whole.
    /// </summary>
    private static string DescribeGift(DailySignChildGift gift) => $"{gift.Icon.Name.Split('-')[^1]} {gift.Text}";
}
