namespace Quillet.Tests;

/// <summary>A clock that was wrong for a while, or changes to summer time, costs the player nothing and pays nothing twice.</summary>
public sealed class WrongClockTests : GameTest
{
    /// <summary>Summer time begins on 29 March at two o'clock, and ends on 25 October at three.</summary>
    private static readonly TimeZoneInfo zoneWithSummerTime = TimeZoneInfo.CreateCustomTimeZone("test", TimeSpan.FromHours(1), "test", "test", "test", [
        TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(DateTime.MinValue.Date, DateTime.MaxValue.Date, TimeSpan.FromHours(1),
            TimeZoneInfo.TransitionTime.CreateFixedDateRule(new(1, 1, 1, 2, 0, 0), 3, 29),
            TimeZoneInfo.TransitionTime.CreateFixedDateRule(new(1, 1, 1, 3, 0, 0), 10, 25)),
    ]);

    private static void SetClock(DateTimeOffset time) => Stage.Clock.SetNow(time);

    public WrongClockTests() => StartGame();

    [Fact]
    public void GiftsContinueAfterAClockThatWasAYearAhead()
    {
        var now = Stage.Clock.UtcNow;
        var jar = Player.PiggyBankData;
        SetClock(now.AddYears(1));
        Player.PlayerData.LastDailySignClaimDate = DateTime.UnixEpoch;
        Assert.NotNull(DailySignController.Claim());

        jar.FreeClaimTimes = 1;
        jar.ClaimTime = Stage.Clock.Now;
        var quest = new EventItem { TimeLimitMinutes = 60 }.CreateStartedCopy();
        for (var i = 0; i < 2; i++) Player.SkillData.AddHintSale(0.5f, 30);
        var timeUntilFreeClaim = jar.TimeUntilFreeClaim;

        SetClock(now);
        Assert.Null(DailySignController.Claim());
        Assert.InRange(DailySignController.GetClaimTimeSpan(), TimeSpan.Zero, TimeSpan.FromDays(1));
        Assert.Equal(timeUntilFreeClaim.TotalSeconds, jar.TimeUntilFreeClaim.TotalSeconds, 1);
        Assert.InRange(quest.TimeLeft, TimeSpan.FromMinutes(59), TimeSpan.FromMinutes(60));
        Assert.Equal(Stage.Clock.Now.AddHours(1), Player.SkillData[PropType.normalHint].SaleEnd);

        SetClock(now.AddDays(1));
        Assert.Equal(TimeSpan.Zero, quest.TimeLeft);
        Assert.NotNull(DailySignController.Claim());
        SetClock(now + timeUntilFreeClaim);
        Assert.Equal(TimeSpan.Zero, jar.TimeUntilFreeClaim);
    }

    /// <summary>A negative number of days would be treated as a damaged value at the next start.</summary>
    [Fact]
    public void DaysSinceThePaymentAreNeverNegative()
    {
        var now = Stage.Clock.UtcNow;
        foreach (var (day, daysSincePayment) in new[] { (30, 30), (0, 0), (2, 2) })
        {
            SetClock(now.AddDays(day));
            Player.BusinessData.SubPlayerPayDistance();
            Assert.Equal(daysSincePayment, Player.BusinessData.PlayerDistanceInTwoPay);
        }
    }

    /// <summary>The changes happen at 01:00 UTC. In October the local hour from two to three comes twice.</summary>
    [Theory]
    [InlineData("2026-03-29T00:50")]
    [InlineData("2026-10-25T00:50")]
    [InlineData("2026-10-25T01:10")]
    public void LivesAndHalfPricesKeepTheirDurationWhenSummerTimeChanges(string start)
    {
        var begin = DateTimeOffset.Parse(start + "Z", null);
        Stage.Clock.TimeZone = zoneWithSummerTime;
        SetClock(begin);
        Player.PlayerData.LifeCount = 0;
        Player.PlayerData.RecoveryLifeStartTime = Stage.Clock.Now;
        Player.SkillData.AddHintHalfTime(1, 0);
        foreach (var (minutes, lives) in new[] { (15, 0), (29, 0), (31, 1), (59, 1), (61, 2) })
        {
            SetClock(begin.AddMinutes(minutes));
            Lives.Current.Recover();
            Assert.Equal(lives, Player.PlayerData.LifeCount);
            Assert.Equal(minutes < 60, Player.SkillData.IsHintHalfTime());
        }
    }
}
