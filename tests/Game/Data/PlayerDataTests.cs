namespace Quillet.Tests;

public class PlayerDataTests : DataTest
{
    private static PlayerData Player => Game.PlayerData;

    /// <summary>999 stands for lives without end; only 3 ends them.</summary>
    [Theory]
    [InlineData("2 5", 3)]
    [InlineData("2 -4", 0)]
    [InlineData("2 999", 999)]
    [InlineData("999 2", 999)]
    [InlineData("999 0", 999)]
    [InlineData("999 3", 3)]
    [InlineData("999 3 1", 1)]
    public void LivesStayWithinTheirRules(string settings, int expected)
    {
        foreach (var lives in settings.Split(' ')) Player.LifeCount = int.Parse(lives);
        StartAgain();
        Assert.Equal(expected, Player.LifeCount);
        Assert.Equal(expected == 999, Player.InfinityLifeStartTime < Stage.Clock.Now.AddYears(1));
    }

    [Fact]
    public void LivesWithoutEndHoldTheOtherModesLives()
    {
        var changes = 0;
        EventDispatcher.AddEventListener(GlobalEvents.HalloweenLifeCountChange, () => changes++);
        Player.HalloweenLifeCount = 1;
        Player.LifeCount = 999;
        Player.HalloweenLifeCount = 2;
        Assert.Equal((1, 1), (Player.HalloweenLifeCount, changes));
        Player.HalloweenLifeCount = 3;
        Assert.Equal((3, 2), (Player.HalloweenLifeCount, changes));
    }

    [Fact]
    public void ARecoveryClockMovesOnOnly()
    {
        var now = Stage.Clock.Now;
        Player.RecoveryLifeStartTime = now;
        Player.RecoveryLifeStartTime = now.AddHours(-1);
        Assert.Equal(now, Player.RecoveryLifeStartTime);
        Player.ReduceRecoveryLifeTime(20);
        StartAgain();
        Assert.Equal(now.AddMinutes(-20), Player.RecoveryLifeStartTime);
    }

    [Fact]
    public void LoginDaysOfAnOlderVersionAreTakenOverOnce()
    {
        UPlayerPrefs.SetInt("QuilletPlayerContinueLoginDays", 6);
        Assert.Equal(6, Player.LoginConsecutiveDays);
        Player.LoginConsecutiveDays = 1;
        StartAgain();
        Assert.Equal(1, Player.LoginConsecutiveDays);
    }

    [Theory]
    [InlineData(3, 1f, false)]
    [InlineData(-1, 1f, true)]
    [InlineData(-1, 0f, false)]
    public void WhetherToReportIsDecidedOnce(int loginDays, float probability, bool expected)
    {
        Player.LoginDays = loginDays;
        Game.SourceData = new IronSourceData { ReportProbability = probability };
        Assert.Equal(expected, Player.NeedReport);
        StartAgain();
        Game.SourceData = new IronSourceData { ReportProbability = 1 - probability };
        Assert.Equal(expected, Player.NeedReport);
    }

    [Fact]
    public void PricesAreDescribedOnceThereAreSome()
    {
        Assert.Equal("", Player.EconomicConfigData);
        Game.BusinessData.EconomicIsAready = true;
        Player.IsSubscription = true;
        const string expected = """
            {"tid":"","gid":"-1","data":"{\"NormalHint\":50,\"SpecificHint\":100,\"MultiHint\":560,\"RewardVideoRatio\":1.0,\"ProductHintIndex\":0,\"ButterflyMoveCoin\":280,\"HalloweenMoveCoin\":0}","code":200}
            """;
        Assert.Equal(expected, Player.EconomicConfigData);
        Assert.Equal(expected, UPlayerPrefs.GetString("EconomicConfigData"));
    }

    [Fact]
    public void WordListsComeBackAsTheyWere()
    {
        Player.SetExtraWords("words", ["tea", "", "eat"]);
        Assert.Equal(["tea", "", "eat"], Player.GetExtraWords("words"));
        Player.SetExtraWords("words", null);
        Assert.Null(Player.GetExtraWords("words"));
        Assert.False(CPlayerPrefs.HasKey("words"));
    }

    /// <summary>Full days since the install, days by the calendar.</summary>
    [Theory]
    [InlineData("2026-01-31 23:00", "2026-02-01 01:00", 1, 2)]
    [InlineData("2026-01-31 23:00", "2026-02-02 23:30", 3, 3)]
    [InlineData("2025-12-30 08:00", "2026-01-02 07:00", 3, 4)]
    public void DaysOfPlayGoOnOverTheEndOfAMonth(string installed, string now, int fullDays, int calendarDays)
    {
        Assert.Equal(0, CUtils.GetDays());
        Player.InstallAppTime = CUtils.ConvertTime(installed, default);
        Stage.Clock.Zone = TimeZoneInfo.Utc;
        Stage.Clock.SetNow(new DateTimeOffset(CUtils.ConvertTime(now, default), TimeSpan.Zero));
        Assert.Equal((fullDays, calendarDays), (CUtils.GetDays(), PlayerInfoUtils.GetDayOfPlay()));
    }

    [Fact]
    public void TheFirstStartMarksTheInstall()
    {
        CUtils.SetPlayerOnTime();
        Assert.Equal(("new", 1), (Player.AdUserGroup, CUtils.GetDays()));
        Player.AdUserGroup = "known";
        StartAgain();
        CUtils.SetPlayerOnTime();
        Assert.Equal("known", Player.AdUserGroup);
    }
}
