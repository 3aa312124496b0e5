namespace Quillet.Tests;

/// <summary>A clock that was wrong for a while, or skips an hour, takes nothing from the player and gives nothing twice.</summary>
public sealed class WrongClockTests : GameTest
{
    /// <summary>Summer time begins on 29 March at two o'clock, and ends on 25 October at three.</summary>
    private static readonly TimeZoneInfo Summery = TimeZoneInfo.CreateCustomTimeZone("test", TimeSpan.FromHours(1), "test", "test", "test", [
        TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(DateTime.MinValue.Date, DateTime.MaxValue.Date, TimeSpan.FromHours(1),
            TimeZoneInfo.TransitionTime.CreateFixedDateRule(new(1, 1, 1, 2, 0, 0), 3, 29),
            TimeZoneInfo.TransitionTime.CreateFixedDateRule(new(1, 1, 1, 3, 0, 0), 10, 25)),
    ]);

    private static DataManager Player => AppFacade.Instance.GetDataManager;

    private static void Set(DateTimeOffset time) => Stage.Clock.SetNow(time);

    public WrongClockTests() => StartGame();

    [Fact]
    public void GiftsContinueAfterAClockThatWasAYearAhead()
    {
        var (now, jar) = (Stage.Clock.UtcNow, Player.PiggyBankData);
        Set(now.AddYears(1));
        Player.PlayerData.LastDailySignClaimDate = DateTime.UnixEpoch;
        Assert.NotNull(DailySignController.Claim());
        (jar.FreeClaimTimes, jar.ClaimTime) = (1, Stage.Clock.Now);
        var quest = new EventItem { CD = 60 }.CreateStartedCopy();
        for (var i = 0; i < 2; i++) Player.SkillData.AddHintSale(0.5f, 30);
        var pause = jar.TimeUntilFreeClaim;

        Set(now);
        Assert.Null(DailySignController.Claim());
        Assert.InRange(DailySignController.GetClaimTimeSpan(), TimeSpan.Zero, TimeSpan.FromDays(1));
        Assert.Equal(pause.TotalSeconds, jar.TimeUntilFreeClaim.TotalSeconds, 1);
        Assert.InRange(quest.TimeLeft, TimeSpan.FromMinutes(59), TimeSpan.FromMinutes(60));
        Assert.Equal(Stage.Clock.Now.AddHours(1), Player.SkillData.GetNormalHintSaleEndTime());
        Set(now.AddDays(1));
        Assert.Equal(TimeSpan.Zero, quest.TimeLeft);
        Assert.NotNull(DailySignController.Claim());
        Set(now + pause);
        Assert.Equal(TimeSpan.Zero, jar.TimeUntilFreeClaim);
    }

    /// <summary>A count below zero would seem damaged at the next start.</summary>
    [Fact]
    public void NoTimeHasPassedSinceAPaymentThatSeemsToLieAhead()
    {
        var now = Stage.Clock.UtcNow;
        foreach (var (day, passed) in new[] { (30, 30), (0, 0), (2, 2) })
        {
            Set(now.AddDays(day));
            Player.BusinessData.SubPlayerPayDistance();
            Assert.Equal(passed, Player.BusinessData.PlayerDistanceInTwoPay);
        }
    }

    /// <summary>By universal time: in the hour before the change, in the one that comes twice, and after.</summary>
    [Theory]
    [InlineData("2026-03-29T00:50")]
    [InlineData("2026-10-25T00:50")]
    [InlineData("2026-10-25T01:10")]
    public void AnHourLastsAnHourAlsoWhenSummerTimeChanges(string start)
    {
        var begin = DateTimeOffset.Parse(start + "Z", null);
        Stage.Clock.Zone = Summery;
        Set(begin);
        (Player.PlayerData.LifeCount, Player.PlayerData.RecoveryLifeStartTime) = (0, Stage.Clock.Now);
        Player.SkillData.AddHintHalfTime(1, 0);
        foreach (var (minutes, lives) in new[] { (15, 0), (29, 0), (31, 1), (59, 1), (61, 2) })
        {
            Set(begin.AddMinutes(minutes));
            Lives.Current.Recover();
            Assert.Equal((lives, minutes < 60), (Player.PlayerData.LifeCount, Player.SkillData.IsHintHalfTime()));
        }
    }
}
