using System.Globalization;
using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>
/// A player with a month of progress starts the game once while the computer's clock is wrong, or leaves it open while the computer sleeps.
/// The service uses the same clock.
/// </summary>
public sealed class WrongClockWeekTests : GameTest
{
    private DateTimeOffset now = new(2026, 11, 13, 9, 0, 0, TimeSpan.Zero);

    public WrongClockWeekTests()
    {
        Stage.Close();
        RestoreEarlierPlayer("november-2026");
        OpenStage();
    }

    protected override StageOptions Options => base.Options with { Now = now };

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    private static HolidayQuestController Holiday => AppFacade.Instance.GetEventQuestManager.HolidayQuestController!;

    private void StartAt(DateTimeOffset time)
    {
        Stage.Close();
        now = time;
        OpenStage();
        Boot.Start();
        Stage.Web.IsOffline = false;
        PlayUntil(static () => AppSDK.IsInitialized && Stage.Scenes.Active == SceneNames.Login && Hub.HasActivity);
        Player.PlayerData.LastDailySignClaimDate = FarFuture;
        LoadScene(SceneNames.Map);
        PlayUntil(static () => Player.CurrentActivityData.ServerTimeSynchroed && Player.GoldpigData.Config.IsOpen);
        PlayFor(2);
    }

    /// <summary>Joins the tournament again. The stored data refers to a service that isn't part of the archive.</summary>
    private static void JoinTournament()
    {
        Player.WeekendRankData.RoomId.Value = 0;
        Player.WeekendRankData.UploadDataSuccess.Value = false;
        AppFacade.Instance.GetWeekendRankManager.UploadRecord();
        PlayUntil(static () => Player.WeekendRankData.UploadDataSuccess.Value);
    }

    /// <summary>Describes the player's progress in all weekly events.</summary>
    private static string DescribeProgress()
    {
        var race = Player.CurrentActivityData.Find(ActivityEnum.Level) ?? Player.CurrentActivityData.Find(ActivityEnum.Combo);
        var tournament = Player.WeekendRankData;
        var gifts = $"gifts {string.Join(" ", Hub.CheckPointGifts())} of {Hub.OpenedGifts.Count}";
        return $"""
            islands {Hub.EventId}: level {Hub.CurLevel}, {gifts}, {HeartManager.Instance.Count} hearts
            race {race?.SelfProgress.Progress} {race?.StartText}
            tournament {tournament.RankId.Value}: {tournament.Star.Value} stars
            postcards {Player.GoldpigData.IsRunning} {Player.GoldpigData.UnlockedLevel}
            holiday {(Holiday.SecondsLeft > 0 ? Holiday.Name : "none")}: {string.Join(" ", Holiday.AvailableTasks.Select(static task => task.TaskCount))}
            """;
    }

    [Theory]
    // On a Friday, on a Sunday evening, and in the week of a holiday.
    [InlineData("2026-11-13T09:00", 7 * 24, 24)]
    [InlineData("2026-11-15T18:00", 8, 1)]
    [InlineData("2026-12-23T09:00", 365 * 24, 24)]
    [InlineData("2026-11-13T09:00", 404 * 24, 24)]
    [InlineData("2026-11-13T09:00", -400 * 24, 24)]
    public void ProgressIsTheSameAfterAStartWithAWrongClock(string time, int wrongHours, int laterHours)
    {
        var rightTime = DateTimeOffset.Parse(time + "Z", CultureInfo.InvariantCulture);
        StartAt(rightTime);
        Hub.JoinActivity();
        Hub.CurLevel = Hub.MaxReachLevel = 12;
        Hub.OpenedGifts = [5];
        for (var i = 0; i < 4; i++) Player.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        if (Player.WeekendRankData.IsDuringRank.Value) JoinTournament();
        var before = DescribeProgress();
        StartAt(rightTime.AddHours(wrongHours));
        PlayFor(5);
        Assert.NotEqual(before, DescribeProgress());
        StartAt(rightTime.AddHours(laterHours));
        Assert.Equal(before, DescribeProgress());
    }

    /// <summary>The window is minimised for three hours, or the computer sleeps for a week.</summary>
    [Theory]
    [InlineData(3, true)]
    [InlineData(7 * 24, false)]
    public void TimeWhileMinimisedOrAsleepCounts(int hours, bool isMinimised)
    {
        StartAt(now);
        HeartManager.Instance.SetCount(0);
        var week = Hub.EventId;
        var secondsLeft = Hub.SecondsLeft;
        var loginDays = Player.PlayerData.LoginDays;
        OpenSettings();
        var maxUnlockDate = AppFacade.levelLoopController!.MaxUnlockDate;
        if (isMinimised)
        {
            Stage.SetFocused(false);
            Stage.SetPaused(true);
        }
        Stage.Clock.SkipAhead(TimeSpan.FromHours(hours));
        if (isMinimised)
        {
            Stage.SetPaused(false);
            Stage.SetFocused(true);
        }
        Assert.Equal(5, HeartManager.Instance.Count);
        Assert.Equal(Math.Max(secondsLeft - hours * 3600, 0), Hub.SecondsLeft);

        // After such a time the game returns to the title.
        PlayUntilScene(SceneNames.Login);
        PlayFor(6);
        Assert.False(StaticUI.Instance.IsSettingShowing());
        PlayUntil(() => AppFacade.levelLoopController!.MaxUnlockDate >= maxUnlockDate.AddHours(hours));
        Assert.Equal(week + hours / 24 / 7, Hub.EventId);
        Assert.Equal(loginDays + (isMinimised ? 0 : 1), Player.PlayerData.LoginDays);
    }
}
