using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>
/// Who has played for a month starts the game once while the computer's clock is wrong, or leaves it in front of a computer that sleeps.
/// The services' answers follow the same clock.
/// </summary>
public sealed class WrongClockWeekTests : GameTest
{
    private DateTimeOffset now = new(2026, 11, 13, 9, 0, 0, TimeSpan.Zero);

    public WrongClockWeekTests()
    {
        Stage.Close();
        Unpack("november-2026");
        OpenStage();
    }

    protected override StageOptions Options => base.Options with { Now = now };

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    private static HolidayQuestController Holiday => AppFacade.Instance.GetEventQuestManager.HolidayQuestController!;

    private void StartAt(DateTimeOffset time)
    {
        Stage.Close();
        now = time;
        OpenStage();
        Boot.Start();
        Stage.Web.Offline = false;
        PlayUntil(static () => AppSDK.IsInitialized && Stage.Scenes.Active == SceneNames.Login && Hub.IsActivityInitialize);
        Player.PlayerData.LastDailySignClaimDate = FarFuture;
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => Player.CurrentActivityData.ServerTimeSynchroed && Player.GoldpigData.Config.Open);
        PlayFor(2);
    }

    /// <summary>The month's store comes without the service that knew its player.</summary>
    private static void JoinCup()
    {
        (Player.WeekendRankData.RoomId.Value, Player.WeekendRankData.UploadDataSuccess.Value) = (0, false);
        AppFacade.Instance.GetWeekendRankManager.UploadRecord();
        PlayUntil(static () => Player.WeekendRankData.UploadDataSuccess.Value);
    }

    /// <summary>All that has a week of its own.</summary>
    private static string Standing()
    {
        var (race, cup) = (Player.CurrentActivityData.Find(ActivityEnum.Level) ?? Player.CurrentActivityData.Find(ActivityEnum.Combo), Player.WeekendRankData);
        return $"""
            islands {Hub.EventId}: level {Hub.CurLevel}, gifts {string.Join(" ", Hub.CheckPointGifts())} of {Hub.OpenedGifts.Count}, {HeartManager.Instance.Count} hearts
            race {race?.SelfProgress.Progress} {race?.startTime}
            cup {cup.RankId.Value}: {cup.Star.Value} stars
            postcards {Player.GoldpigData.IsRunning} {Player.GoldpigData.UnlockedLevel}
            holiday {(Holiday.SecondsLeft > 0 ? Holiday.Name : "none")}: {string.Join(" ", Holiday.AvailableTasks.Select(static task => task.TaskCount))}
            """;
    }

    [Theory]
    // A Friday, a Sunday evening, and in the week of a holiday.
    [InlineData("2026-11-13T09:00", 7 * 24, 24)]
    [InlineData("2026-11-15T18:00", 8, 1)]
    [InlineData("2026-12-23T09:00", 365 * 24, 24)]
    [InlineData("2026-11-13T09:00", 404 * 24, 24)]
    [InlineData("2026-11-13T09:00", -400 * 24, 24)]
    public void AWrongClockCostsNothing(string time, int ahead, int later)
    {
        var right = DateTimeOffset.Parse(time + "Z", System.Globalization.CultureInfo.InvariantCulture);
        StartAt(right);
        Hub.JoinActivity();
        (Hub.CurLevel, Hub.MaxReachLevel, Hub.OpenedGifts) = (12, 12, [5]);
        for (var i = 0; i < 4; i++) Player.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        if (Player.WeekendRankData.IsDuringRank.Value) JoinCup();
        var before = Standing();
        StartAt(right.AddHours(ahead));
        PlayFor(5);
        Assert.NotEqual(before, Standing());
        StartAt(right.AddHours(later));
        Assert.Equal(before, Standing());
    }

    /// <summary>Minimised for three hours, or in front of a computer that sleeps for a week.</summary>
    [Theory]
    [InlineData(3, true)]
    [InlineData(7 * 24, false)]
    public void TimeWithoutFramesCounts(int hours, bool minimised)
    {
        StartAt(now);
        HeartManager.Instance.SetCount(0);
        var (week, left, days) = (Hub.EventId, Hub.SecondsLeft, Player.PlayerData.LoginDays);
        StaticUI.Instance.ShowSetting(true, true);
        var worlds = AppFacade.levelLoopController!.MaxUnlockDate;
        if (minimised)
        {
            Stage.SetFocused(false);
            Stage.SetPaused(true);
        }
        Stage.Clock.SkipAhead(TimeSpan.FromHours(hours));
        if (minimised)
        {
            Stage.SetPaused(false);
            Stage.SetFocused(true);
        }
        Assert.Equal((5, Math.Max(left - hours * 3600, 0)), (HeartManager.Instance.Count, Hub.SecondsLeft));
        // A new day begins at the title.
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Login);
        PlayFor(6);
        Assert.False(StaticUI.Instance.IsSettingShowing());
        PlayUntil(() => AppFacade.levelLoopController!.MaxUnlockDate >= worlds.AddHours(hours));
        Assert.Equal((week + hours / 24 / 7, days + (minimised ? 0 : 1)), (Hub.EventId, Player.PlayerData.LoginDays));
    }
}
