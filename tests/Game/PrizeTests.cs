using static Quillet.Game.PropStatisticsData;

namespace Quillet.Tests;

public sealed class PrizeTests : DataTest
{
    [Theory]
    [InlineData("0:100,1:2", "0:100 1:2")]
    [InlineData("0:100,,1:2", "0:100 1:2")]
    [InlineData(" 6 : 3 ", "6:3")]
    [InlineData("5", "")]
    [InlineData("0:100,abc,1:2", "0:100")]
    [InlineData("0:100,0:5", "0:100")]
    [InlineData(null, "")]
    public void RewardTextsAreReadAsFarAsTheyGo(string? text, string read) =>
        Assert.Equal(read, string.Join(' ', CUtils.GetRewardDictionary(text).Select(static reward => $"{reward.Key}:{reward.Value}")));

    [Fact]
    public void WhatIsGivenIsOwnedAndCountedAtOnce()
    {
        var coins = GameData.CurrencyData.CurrentBalance;
        Prize.Give(RewardLocation.quest, [.. Prize.Parse("0:100,1:2,2:10,3:1,4:7,6:3,99:1")], level: 12);

        var (hints, counts) = (GameData.SkillData, GameData.PropStatisticsData);
        Assert.Equal((coins + 100, 3, 2, 1),
            (GameData.CurrencyData.CurrentBalance, hints.NormalHintRemainCount, hints.SpecificHintRemainCount, hints.MultiHintRemainCount));
        Assert.Equal(Stage.Clock.Now.AddHours(1), hints.GetSpecificHintSaleEndTime()); // an hour, whatever the count says
        foreach (var count in new[] { counts.RewardOnce, counts.Reward, counts.RewardInGame })
            Assert.Equal((3, 2, 1, 100), (count.hint1, count.hint2, count.hint3, count.coin));

        RestartWithManagers();
        Assert.Equal((coins + 100, 3), (GameData.CurrencyData.CurrentBalance, GameData.SkillData.NormalHintRemainCount));
    }

    [Fact]
    public void ANumberThatStandsForNothingGivesNothing()
    {
        var coins = GameData.CurrencyData.CurrentBalance;
        CUtils.ActivitysRewardGifts(0, 5, RewardLocation.activity_level);
        CUtils.ActivitysRewardGifts(4, 5, RewardLocation.activity_level);
        Assert.Equal((coins + 5, 0), (GameData.CurrencyData.CurrentBalance, GameData.PropStatisticsData.RewardOnce.coin));
    }
}
