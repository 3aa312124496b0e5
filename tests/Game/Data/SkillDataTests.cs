/*
 * Tests the prices, numbers and sales of the three kinds of hints, and the statistics about them.
 * Full prices are 50, 100 and 280, and a sale lowers the price while the stage's clock is within
 * its time. The tests therefore move the clock instead of waiting, and restart the managers to see
 * what was stored. Older prices and half-price times are written to CPlayerPrefs by hand, as saved
 * data would contain them.
 */
namespace Quillet.Tests;

/// <summary>Prices and numbers of hints, and their sales.</summary>
public class SkillDataTests : DataTest
{
    /// <summary>
    /// Looked up on each use, because a restart may replace the player's data and a kept reference
    /// would show the old state.
    /// </summary>
    private static SkillData Hints => Player.SkillData;

    [Fact]
    public void NewPlayersPayTheNormalPrices()
    {
        Assert.Equal(0, Hints.NormalHintRemainCount);
        Assert.Equal(0, Hints.SpecificHintRemainCount);
        Assert.Equal(0, Hints.MultiHintRemainCount);
        Assert.False(Hints.MultiHintUnlock);
        Assert.Equal(0, Hints.PropTotalcoin);
        Assert.Equal(50, Hints.NormalHintCost);
        Assert.Equal(100, Hints[PropType.specificHint].Price);
        Assert.Equal(280, Hints.MultiHintCost);

        Hints.AddNormalHintCount(2);
        // Adding zero hints still unlocks this kind, which was locked a few lines above.
        Hints.AddMultiHintCount(0);
        RestartWithManagers();
        Assert.Equal(2, Hints.NormalHintRemainCount);
        Assert.True(Hints.MultiHintUnlock);
        // Two normal hints at 50 coins make 100.
        Assert.Equal(100, Hints.PropTotalcoin);
    }

    /// <summary>
    /// Only halves go to the even neighbour: 26.5 becomes 26 and 27.5 becomes 28, while an exact 25
    /// stays odd. The value of a free use is the rounded price divided by the discount, so 26 / 0.5
    /// gives 52 and not the full price of 53.
    /// </summary>
    [Theory]
    [InlineData(50, 0.5f, 25, 50)]
    [InlineData(53, 0.5f, 26, 52)]
    [InlineData(55, 0.5f, 28, 56)]
    [InlineData(50, 0.8f, 40, 50)]
    public void SalePricesAreRoundedToTheNearestEvenNumber(int fullPrice, float discount, int price, int value)
    {
        Hints.EcnomicNormlHint = fullPrice;
        Hints.AddHintSale(discount, 30);
        Assert.Equal(price, Hints.NormalHintCost);
        Assert.Equal(value, Hints[PropType.normalHint].FreeUseValue);
        // The sale applies to the normal hint and leaves this kind at its full price.
        Assert.Equal(100, Hints[PropType.specificHint].Price);
    }

    [Fact]
    public void PlayersOfOlderVersionsKeepTheirPrices()
    {
        // These entries must exist before the restart, which is when the prices of the older
        // version are picked up.
        CPlayerPrefs.SetInt(PrefKeys.PlayerHintDouble, 2);
        CPlayerPrefs.SetInt(PrefKeys.NormalHint_Cost, 100);
        CPlayerPrefs.SetInt(PrefKeys.SpecificHint_Cost, 80);
        CPlayerPrefs.SetInt(PrefKeys.MultiHint_Cost, 140);
        RestartWithManagers();
        // The stored price of 100 wins over this new base price, and the list price stays 50
        // regardless of both.
        Hints.EcnomicNormlHint = 70;
        Assert.Equal([100, 80, 140], Enum.GetValues<PropType>().Select(static kind => Hints[kind].Price));
        Assert.Equal(50, Hints[PropType.normalHint].ListPrice);
    }

    [Fact]
    public void SalesFollowEachOther()
    {
        var start = Stage.Clock.Now;
        Hints.AddHintSale(0.5f, 30);
        // The second sale is queued behind the first, from minute 30 to 60. The price is that of
        // the running sale, but the end already covers both.
        Hints.AddHintSale(0.8f, 30);
        Assert.Equal(25, Hints.NormalHintCost);
        Assert.Equal(start.AddMinutes(60), Hints[PropType.normalHint].SaleEnd);

        SkipMinutes(40);
        Assert.Equal(40, Hints.NormalHintCost);
        Assert.Equal(start.AddMinutes(60), Hints[PropType.normalHint].SaleEnd);

        RestartWithManagers();
        Assert.Equal(40, Hints.NormalHintCost);
        // A new sale starts now, not at the end of earlier ones that are over.
        Hints.AddHintSale(0.5f, 30);
        // The added sale is queued until minute 90. At minute 240 it is over, so the next one has
        // to count from the current time.
        SkipMinutes(200);
        Hints.AddHintSale(0.5f, 60);
        Assert.Equal(Stage.Clock.Now.AddMinutes(60), Hints[PropType.normalHint].SaleEnd);

        SkipMinutes(61);
        Assert.Equal(50, Hints.NormalHintCost);
        // With no sale running or waiting, the end is the smallest date, which callers have to
        // expect instead of null.
        Assert.Equal(DateTime.MinValue, Hints[PropType.normalHint].SaleEnd);
    }

    [Fact]
    public void HalfPricesOfOlderVersionsContinue()
    {
        // Older versions stored only the end of a half price, as text. One that ends in 2030 is
        // still running and halves 280 to 140. One that ended in 2020 has no effect.
        CPlayerPrefs.SetString(PrefKeys.MultiHint_Half_Time, "06/15/2030 18:00:00");
        CPlayerPrefs.SetString(PrefKeys.Hint_Half_Time, "06/15/2020 18:00:00");
        Assert.Equal(140, Hints.MultiHintCost);
        Assert.Equal(new DateTime(2030, 6, 15, 18, 0, 0), Hints[PropType.multiHint].SaleEnd);
        Assert.Equal(50, Hints.NormalHintCost);
    }

    [Fact]
    public void BoughtHourLastsAnHourInAnyTimeZone()
    {
        // The sale is bought in one time zone and read in another after a restart. If the end were
        // kept as local time without its zone, the hour would shift by the difference between the
        // two.
        Stage.Clock.TimeZone = TimeZoneInfo.FindSystemTimeZoneById("Asia/Tokyo");
        Hints.AddHintHalfTime(1, 0);
        RestartWithManagers();
        Stage.Clock.TimeZone = TimeZoneInfo.FindSystemTimeZoneById("America/New_York");
        Assert.Equal(Stage.Clock.Now.AddHours(1), Hints[PropType.normalHint].SaleEnd, TimeSpan.FromSeconds(1));
        SkipMinutes(59);
        Assert.True(Hints.IsHintHalfTime());
        SkipMinutes(2);
        Assert.False(Hints.IsHintHalfTime());
    }

    [Theory]
    [InlineData("""[{"propType":0""")]
    [InlineData("[null]")]
    [InlineData("")]
    public void DamagedListOfSalesIsTreatedAsEmpty(string stored)
    {
        // A cut-off list, an entry that is null and an empty text all mean that there is no sale,
        // so the full price applies. Whether an error is logged is left open.
        UPlayerPrefs.SetString("AllPropSaleItem", stored);
        Assert.Equal(50, Hints.NormalHintCost);
        Errors.Clear();
    }

    [Fact]
    public void UsingTheHintOfASubscriptionStartsTheTimerForTheNext()
    {
        var timerStarts = 0;
        EventDispatcher.AddEventListener(GlobalEvents.SubscriptionBeginTimer, () => timerStarts++);
        Hints.AddMultiHintCount(2);
        // One of the two hints belongs to the subscription. Using both therefore raises the event
        // once and leaves both counts at zero.
        Hints.SubscriptionMultiHintCount = 1;
        Hints.RemoveMultiHintCount(1);
        Hints.RemoveMultiHintCount(1);
        Assert.Equal(1, timerStarts);
        Assert.Equal(0, Hints.SubscriptionMultiHintCount);
        Assert.Equal(0, Hints.MultiHintRemainCount);
    }

    [Fact]
    public void GivenAndUsedHintsAreCounted()
    {
        var statistics = Player.PropStatisticsData;
        // The sale makes the two values differ: five hints are worth 5 × 40 = 200 at the sale
        // price and 5 × 50 = 250 at the full one.
        Hints.AddHintSale(0.8f, 30);
        statistics.AddReward(PropStatisticsData.RewardLocation.quest, 5, 0, 0, 10, isInGame: 1, level: 3);
        statistics.AddConsume(PropStatisticsData.ConsumeLocation.hint1, 1, 0, 0, 0, isInGame: 0, level: 3);
        Assert.Equal(200, statistics.RewardOnce.NormalHintValue);
        Assert.Equal(250, statistics.Reward.FullPriceOfHints);
        Assert.Equal(10, statistics.RewardInGame.Coins);
        Assert.Equal(50, statistics.Consume.FullPriceOfHints);
        Assert.True(statistics.IsRewardInGame());
        Assert.False(statistics.IsConsumeInGame());

        // An empty reward replaces the figures of the last one but leaves the totals alone.
        statistics.AddReward(PropStatisticsData.RewardLocation.quest, 0, 0, 0, 0);
        Assert.Equal(0, statistics.RewardOnce.NormalHints);
        Assert.Equal(5, statistics.Reward.NormalHints);
        RestartWithManagers();
        Assert.Equal(5, Player.PropStatisticsData.Reward.NormalHints);
        Assert.Equal(1, Player.PropStatisticsData.Consume.NormalHints);
    }

    /// <summary>
    /// Moves the clock at once without playing any frames, so prices have to follow from the time
    /// when they are read.
    /// </summary>
    private static void SkipMinutes(int minutes) => Stage.Clock.SetNow(Stage.Clock.UtcNow.AddMinutes(minutes));
}
