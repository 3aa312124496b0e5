/*
 * Checks that reward text is parsed up to its first bad entry, and that parsed, cached and daily
 * gifts reach the player's balance, hint counts, sales and statistics. The tests act on the shared
 * Player state and compare coins with a balance read beforehand or a known total. Where storage
 * matters, they restart the game and read Player again.
 */
using static Quillet.Game.PropStatisticsData;

namespace Quillet.Tests;

/// <summary>Rewards: their text format, and how they are credited.</summary>
public sealed class PrizeTests : DataTest
{
    /// <summary>
    /// An empty entry is skipped, but a malformed or repeated one ends the reading: "0:100,abc,1:2"
    /// loses the valid 1:2 as well.
    /// </summary>
    [Theory]
    [InlineData("0:100,1:2", "0:100 1:2")]
    [InlineData("0:100,,1:2", "0:100 1:2")]
    [InlineData(" 6 : 3 ", "6:3")]
    [InlineData("5", "")]
    [InlineData("0:100,abc,1:2", "0:100")]
    [InlineData("0:100,0:5", "0:100")]
    [InlineData(null, "")]
    public void RewardsAreReadUpToTheFirstInvalidOne(string? text, string expected) =>
        Assert.Equal(expected, string.Join(' ', CUtils.GetRewardDictionary(text).Select(static reward => $"{reward.Key}:{reward.Value}")));

    [Fact]
    public void RewardsAreCreditedStoredAndCountedAtOnce()
    {
        var coins = Player.CurrencyData.CurrentBalance;
        // Id 4 credits nothing, and 2:10 starts the sale checked below, so its 10 adds to no hint
        // count.
        Prize.Give(RewardLocation.quest, [.. Prize.Parse("0:100,1:2,2:10,3:1,4:7,6:3,99:1")], level: 12);

        var hints = Player.SkillData;
        var statistics = Player.PropStatisticsData;
        Assert.Equal(coins + 100, Player.CurrencyData.CurrentBalance);
        Assert.Equal(3, hints.NormalHintRemainCount);
        Assert.Equal(2, hints.SpecificHintRemainCount);
        Assert.Equal(1, hints.MultiHintRemainCount);
        Assert.Equal(Stage.Clock.Now.AddHours(1), hints[PropType.specificHint].SaleEnd); // always an hour, whatever the count is

        // All three counters agree here because only one gift was given.
        foreach (var count in new[] { statistics.RewardOnce, statistics.Reward, statistics.RewardInGame })
            Assert.Equal((3, 2, 1, 100), (count.NormalHints, count.SpecificHints, count.MultiHints, count.Coins));

        RestartWithManagers();
        Assert.Equal(coins + 100, Player.CurrencyData.CurrentBalance);
        Assert.Equal(3, Player.SkillData.NormalHintRemainCount);
    }

    /// <summary>A prize of the lucky wheel is stored before the wheel turns. If the game is closed then, the player gets the prize at the next start.</summary>
    [Fact]
    public void EachPrizeOfTheWheelIsGivenOnceAfterARestart()
    {
        PrizeKind[] kinds =
        [
            PrizeKind.Coins, PrizeKind.NormalHints, PrizeKind.SpecificHints, PrizeKind.MultiHints,
            PrizeKind.NormalHalfPrice, PrizeKind.SpecificHalfPrice, PrizeKind.MultiHalfPrice,
        ];
        // The counts 1 to 7 differ by kind, so a mixed-up kind shows in the totals below.
        foreach (var (i, kind) in kinds.Index()) XUtils.AddRewardCache(new(kind, i + 1));
        // These coins have already reached the player when the game closes.
        XUtils.AddRewardCache(new(PrizeKind.Coins, 50));
        // Takes the 50 coins out of the cache again. Otherwise the balance below would be 251, not
        // 201.
        XUtils.ReduceRewardCache(new(PrizeKind.Coins, 50));
        // The second start must find nothing left to give, so the same totals are expected twice.
        for (var start = 1; start <= 2; start++)
        {
            RestartWithManagers();
            XUtils.CheckWheelGift();
            var hints = Player.SkillData;
            Assert.Equal([201, 2, 3, 4],
                [Player.CurrencyData.CurrentBalance, hints.NormalHintRemainCount, hints.SpecificHintRemainCount, hints.MultiHintRemainCount]);
            // For these prizes the count is the sale's length in minutes. Rounding up absorbs the
            // moments that have passed since the sale began.
            Assert.Equal([5, 6, 7], Enum.GetValues<PropType>().Select(kind => Math.Ceiling(hints[kind].SaleTimeLeft.TotalMinutes)));
        }
    }

    /// <summary>The daily gift of the sixth day unlocks the sparkles hint, and brings the first three.</summary>
    [Fact]
    public void GiftThatUnlocksSparklesContainsThree()
    {
        var gift = new UserConfigDailyGiftItem { Hint3Unlock = true };
        Prize.Give(RewardLocation.daily_sign, gift.GetPrizes());
        Assert.True(Player.SkillData.MultiHintUnlock);
        Assert.Equal(3, Player.SkillData.MultiHintRemainCount);
    }

    [Fact]
    public void UnknownRewardTypesGiveNothing()
    {
        var coins = Player.CurrencyData.CurrentBalance;
        CUtils.GivePrize(0, 5, RewardLocation.activity_level);
        CUtils.GivePrize(4, 5, RewardLocation.activity_level);
        Assert.Equal(coins + 5, Player.CurrencyData.CurrentBalance);
        // RewardOnce covers just the latest gift, so the 5 coins of the first call are gone from
        // it.
        Assert.Equal(0, Player.PropStatisticsData.RewardOnce.Coins);
    }
}
