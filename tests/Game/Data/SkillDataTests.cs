namespace Quillet.Tests;

/// <summary>What hints cost, and the sales that change it.</summary>
public class SkillDataTests : DataTest
{
    private static SkillData Hints => GameData.SkillData;

    [Fact]
    public void ANewPlayerPaysTheUsualPrices()
    {
        Assert.Equal((0, 0, 0, false, 0),
            (Hints.NormalHintRemainCount, Hints.SpecificHintRemainCount, Hints.MultiHintRemainCount, Hints.MultiHintUnlock, Hints.PropTotalcoin));
        Assert.Equal((50, 100, 280), (Hints.NormalHintCost, Hints.SpecificHintCost, Hints.MultiHintCost));
        Hints.AddNormalHintCount(2);
        Hints.AddMultiHintCount(0);
        RestartWithManagers();
        Assert.Equal((2, true, 100), (Hints.NormalHintRemainCount, Hints.MultiHintUnlock, Hints.PropTotalcoin));
    }

    [Theory]
    [InlineData(50, 0.5f, 25, 50)]
    [InlineData(53, 0.5f, 26, 52)]
    [InlineData(55, 0.5f, 28, 56)]
    [InlineData(50, 0.8f, 40, 50)]
    public void SalesRoundToTheEvenNeighbour(int full, float discount, int price, int worth)
    {
        Hints.EcnomicNormlHint = full;
        Hints.AddHintSale(discount, 30);
        Assert.Equal((price, worth), (Hints.NormalHintCost, Hints.NormalHintUseCountCostValue));
        Assert.Equal(100, Hints.SpecificHintCost);
    }

    [Fact]
    public void PlayersOfOldKeepTheirPrices()
    {
        CPlayerPrefs.SetInt(PrefKeys.PlayerHintDouble, 2);
        CPlayerPrefs.SetInt(PrefKeys.NormalHint_Cost, 100);
        RestartWithManagers();
        Hints.EcnomicNormlHint = 70;
        Assert.Equal((100, 50), (Hints.NormalHintCost, Hints.NormalHintOriginalCost));
    }

    [Fact]
    public void SalesFollowEachOtherAndNeverLieInThePast()
    {
        var start = Stage.Clock.Now;
        Hints.AddHintSale(0.5f, 30);
        Hints.AddHintSale(0.8f, 30);
        Assert.Equal((25, start.AddMinutes(60)), (Hints.NormalHintCost, Hints.GetNormalHintSaleEndTime()));
        Pass(40);
        Assert.Equal((40, start.AddMinutes(60)), (Hints.NormalHintCost, Hints.GetNormalHintSaleEndTime()));

        RestartWithManagers();
        Assert.Equal(40, Hints.NormalHintCost);
        // Both are over, and nobody has asked since.
        Hints.AddHintSale(0.5f, 30);
        Pass(200);
        Hints.AddHintSale(0.5f, 60);
        Assert.Equal(Stage.Clock.Now.AddMinutes(60), Hints.GetNormalHintSaleEndTime());
        Pass(61);
        Assert.Equal((50, DateTime.MinValue), (Hints.NormalHintCost, Hints.GetNormalHintSaleEndTime()));
    }

    [Fact]
    public void HalfPricesOfOlderVersionsGoOn()
    {
        CPlayerPrefs.SetString(PrefKeys.MultiHint_Half_Time, "06/15/2030 18:00:00");
        CPlayerPrefs.SetString(PrefKeys.Hint_Half_Time, "06/15/2020 18:00:00");
        Assert.Equal((140, new DateTime(2030, 6, 15, 18, 0, 0)), (Hints.MultiHintCost, Hints.GetMultiHintSaleEndTime()));
        Assert.Equal(50, Hints.NormalHintCost);
    }

    [Fact]
    public void AnHourThatWasBoughtLastsAnHourInAnyTimeZone()
    {
        Stage.Clock.Zone = TimeZoneInfo.FindSystemTimeZoneById("Asia/Tokyo");
        Hints.AddHintHalfTime(1, 0);
        RestartWithManagers();
        Stage.Clock.Zone = TimeZoneInfo.FindSystemTimeZoneById("America/New_York");
        Assert.Equal(Stage.Clock.Now.AddHours(1), Hints.GetNormalHintSaleEndTime(), TimeSpan.FromSeconds(1));
        Pass(59);
        Assert.True(Hints.IsHintHalfTime());
        Pass(2);
        Assert.False(Hints.IsHintHalfTime());
    }

    [Theory]
    [InlineData("""[{"propType":0""")]
    [InlineData("[null]")]
    [InlineData("")]
    public void ADamagedListOfSalesIsEmpty(string stored)
    {
        UPlayerPrefs.SetString("AllPropSaleItem", stored);
        Assert.Equal(50, Hints.NormalHintCost);
        Errors.Clear();
    }

    [Fact]
    public void UsingAHintStartsTheWaitForTheNextOfASubscription()
    {
        var heard = 0;
        EventDispatcher.AddEventListener(GlobalEvents.SubscriptionBeginTimer, () => heard++);
        Hints.AddMultiHintCount(2);
        Hints.SubscriptionMultiHintCount = 1;
        Hints.RemoveMultiHintCount(1);
        Hints.RemoveMultiHintCount(1);
        Assert.Equal((1, 0, 0), (heard, Hints.SubscriptionMultiHintCount, Hints.MultiHintRemainCount));
    }

    [Fact]
    public void CountsWhatIsGivenAndUsed()
    {
        var counts = GameData.PropStatisticsData;
        Hints.AddHintSale(0.8f, 30);
        counts.AddReward(PropStatisticsData.RewardLocation.quest, 5, 0, 0, 10, isInGame: 1, level: 3);
        counts.AddConsume(PropStatisticsData.ConsumeLocation.hint1, 1, 0, 0, 0, isInGame: 0, level: 3);
        Assert.Equal((200, 250, 10, 50),
            (counts.RewardOnce.hint1coin, counts.Reward.equivalent_coin_all, counts.RewardInGame.coin, counts.Consume.equivalent_coin_all));
        Assert.Equal((true, false), (counts.IsRewardInGame(), counts.IsConsumeInGame()));
        counts.AddReward(PropStatisticsData.RewardLocation.quest, 0, 0, 0, 0);
        Assert.Equal((0, 5), (counts.RewardOnce.hint1, counts.Reward.hint1));
        RestartWithManagers();
        Assert.Equal((5, 1), (GameData.PropStatisticsData.Reward.hint1, GameData.PropStatisticsData.Consume.hint1));
    }

    private static void Pass(int minutes) => Stage.Clock.SetNow(Stage.Clock.UtcNow.AddMinutes(minutes));
}
