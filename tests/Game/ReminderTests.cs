namespace Quillet.Tests;

/// <summary>Reminders that bring the player back, and what the game does when the player returns after hours.</summary>
public class ReminderTests : GameTest
{
    private static LocalNotificationManager Reminders => AppFacade.Instance.GetLocalNotificationManager;

    public ReminderTests() => StartGame();

    [Fact]
    public void PromisedWordIsAHiddenOneOfTheNewestLevel()
    {
        Reminders.SendNotificationAWord();
        var level = Player.WordData.GameNormalSubWorld!.GetGameLevel(0)!;
        Assert.Contains(level.Answers[0], GetScheduled(1).Message);
        Player.LevelData.LevelProgress = [.. level.Answers.Select(static (word, i) => new string(i == 0 ? '1' : '0', word.Length))];
        Reminders.SendAnswerNotification();
        Assert.Contains(level.Answers[1], GetScheduled(3).Message);
        // When all words have been found, the reminders that promise one are cancelled.
        Player.LevelData.LevelProgress = [.. level.Answers.Select(static word => new string('1', word.Length))];
        Reminders.SendAnswerNotification();
        Assert.DoesNotContain(LocalNotification.ScheduledReminders, static reminder => reminder.Id <= 3);
        Assert.Equal(Stage.Clock.Now.AddDays(7), GetScheduled(204).Due, TimeSpan.FromSeconds(5));
    }

    [Fact]
    public void PromisedWordIsGivenOnceInTheNextLevel()
    {
        Player.LevelData.UnlockedLevel = 1;
        Reminders.SendNotificationAWord();
        Restart();
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(6));
        UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, true);
        Boot.Start();
        PlayUntilScene(SceneNames.Login);
        Assert.All(LocalNotification.ScheduledReminders, static reminder => Assert.True(reminder.Due > Stage.Clock.Now));

        OpenNewestLevel();
        PlayFor(2);
        Assert.IsType<AnswerDialog>(CurrentDialog);

        Dialogs.CloseCurrentDialog();
        OpenNewestLevel();
        PlayFor(2);
        Assert.Null(Dialogs.Current);
    }

    /// <summary>The evening's reminder is about the new daily puzzle, praises the player if that was won, or is about a running tournament.</summary>
    [Theory]
    [InlineData(false, false, 3)]
    [InlineData(false, true, 4)]
    [InlineData(true, false, 6)]
    public void ReminderThatBringsThePlayerBackIsReportedWithItsType(bool isInTournament, bool hasWon, int reportedType)
    {
        GoOnline();
        // Before 19:00 the next evening is today's.
        var evening = Stage.Clock.Now.AddHours(5);
        if (hasWon) CUtils.SetDailyStars(evening.Year, evening.Month, evening.Day, 1);
        Player.LevelData.UnlockedWorld = 1;
        Player.WeekendRankData.IsDuringRank.Value = isInTournament;
        Player.WeekendRankData.EndTime.Value = Stage.Clock.Now.AddDays(3);
        Reminders.SendNotificationAWord();
        Stage.Clock.SetNow(Stage.Clock.UtcNow + (GetScheduled(101).Due - Stage.Clock.Now));
        SceneArrival.UpdateReminders();
        Assert.Contains($"\"remindType\":{reportedType}", WaitForReport());
    }

    /// <summary>The player only comes to the title, in a new game or in one that was open while the computer slept.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ReminderIsReportedAtTheTitleWithTheDaysAway(bool wasClosed)
    {
        GoOnline();
        Player.LevelData.UnlockedLevel = 1;
        Reminders.SendNotificationAWord();
        if (wasClosed)
        {
            Restart();
            Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(6));
            Boot.Start();
            Stage.Web.IsOffline = false;
        }
        else Stage.Clock.SkipAhead(TimeSpan.FromDays(6));
        Assert.Contains("\"offlineTime\":6", WaitForReport());
        Assert.Equal(SceneNames.Login, Stage.Scenes.Active);
    }

    /// <summary>Waits for the report that a reminder has brought the player back, and returns it.</summary>
    private static string WaitForReport()
    {
        PlayUntil(static () => FindReport() is not null);
        return FindReport()!;

        static string? FindReport() => ReportFile.ReadLines().LastOrDefault(static line => line.Contains("remind_success"));
    }

    [Theory]
    [InlineData(119, SceneNames.Play)]
    [InlineData(121, SceneNames.Login)]
    public void GameReturnsToTheTitleAfterTwoHoursInTheBackground(int minutes, string scene)
    {
        PlayFor(2);
        LocalNotification.SendNotification(204, TimeSpan.FromMinutes(60), "Quillet", "Come back!", "CallUserBack");
        Stage.SetFocused(false);
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddMinutes(minutes));
        Stage.SetFocused(true);
        // The reminder is shown only after the scene transition.
        PlayUntil(static () => !StaticUI.Instance.halloweenMapLoading.Node.Children[0].Active && Notice.Instance?.Node.FindDeep("Notice")!.Y < -10);
        PlayFor(1);
        Assert.Equal(scene, Stage.Scenes.Active);
        Assert.NotEmpty(LocalNotification.ScheduledReminders);
    }

    [Theory]
    [InlineData(119, SceneNames.Play)]
    [InlineData(121, SceneNames.Login)]
    public void GameReturnsToTheTitleAfterTwoHoursWithoutInput(int minutes, string scene)
    {
        PlayFor(2);
        Tap(Vec2.Zero);
        PlayFrame(minutes * 60);
        Tap(Vec2.Zero);
        PlayFor(5);
        Assert.Equal(scene, Stage.Scenes.Active);
    }

    /// <summary>On the map the player may already have taken the gift that the reminder is about.</summary>
    [Fact]
    public void ReminderIsNotShownAfterTheTitleWasLeft()
    {
        LocalNotification.SendNotification(301, TimeSpan.FromHours(1), "Quillet", "Come and open today's gift!", "DailyGift");
        Stage.Clock.SkipAhead(TimeSpan.FromHours(3));
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Login && IsNoticeVisible());
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map && !StaticUI.Instance.halloweenMapLoading.Inloading);
        PlayFor(1);
        Assert.False(IsNoticeVisible());

        static bool IsNoticeVisible() => Notice.Instance?.Node.FindDeep("Notice")!.Y < 0;
    }

    [Fact]
    public void GameReturnsToTheTitleWhenTheClockIsSetBackByHours()
    {
        Stage.Clock.SkipAhead(TimeSpan.FromHours(-3));
        PlayFor(5);
        Assert.Equal(SceneNames.Login, Stage.Scenes.Active);
    }

    /// <summary>The game stays open while the computer sleeps for eight weeks. Everything that a start updates is updated, with one request each.</summary>
    [Fact]
    public void ReturnAfterHoursUpdatesEverythingWithOneRequestEach()
    {
        GoOnline();
        // This property is loaded at its first use. That request must not be among those that are counted below.
        _ = Player.BigActivitysdata;
        PlayUntil(static () => !Stage.Web.HasPendingRequests);
        Player.ShopData.PurchaseHalfHourTimes = 1;
        Player.ProcessData.AutoShowActivitysDialogIDs = "GiftPackge";
        BeeVideoTmepData.OnOfferDeclined();
        var blocksLevel = GetBlocksLevel();
        var requests = RecordRequests();
        Stage.Clock.SkipAhead(TimeSpan.FromDays(56));
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Login && Player.BusinessData.ConfigData.IapStore!.GetActivePackage() is { IsInTime: true });
        PlayUntil(() => GetBlocksLevel() != blocksLevel && AppFacade.levelLoopController!.MaxUnlockDate.Month == 4);
        Assert.True(Player.SkillData.IsHintHalfTime());
        Assert.Equal(0, BeeVideoTmepData.closeCnt);
        Assert.Equal("", Player.ProcessData.AutoShowActivitysDialogIDs);
        lock (requests) Assert.Distinct(requests);

        static string GetBlocksLevel() => AppFacade.Instance.ConfigManager.Blocks.LoadBoard(9);
    }

    /// <summary>The computer wakes up before its network does. Requests that failed at the title are sent again on the map.</summary>
    [Fact]
    public void RequestsThatFailedOnReturnAreRepeatedOnTheMap()
    {
        Player.ShopData.PurchaserSucceed("quillet.pack.start");
        Stage.Clock.SkipAhead(TimeSpan.FromDays(56));
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Login && Player.BusinessData.RequestUrlState == RequestState.RequestFail);
        // Offers that only depend on the date need no response.
        Assert.True(Player.BusinessData.ConfigData.IapStore!.GetActivePackage() is { IsInTime: true });
        GoOnline();
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        PlayUntil(static () => Player.BusinessData.ConfigData.IapStore!.GetActivePackage() is { IsInTime: true }
            && !Player.ShopData.OncePurchasedItems.ContainsKey("quillet.pack.start"));
        PlayUntil(static () => AppFacade.levelLoopController!.MaxUnlockDate.Month == 4);
    }

    /// <summary>Records all requests to the service from now on, except those for the time and those with reports.</summary>
    private static List<string> RecordRequests()
    {
        var requests = new List<string>();
        var service = LocalService;
        Stage.Web.Serve(new Uri(ServiceConnection.Address).Host, async (request, cancellation) =>
        {
            var body = request.Content is { } content ? await content.ReadAsStringAsync(cancellation) : "";
            var description = $"{request.RequestUri} {body}";
            if (!description.Contains("/checkCurTime") && !description.Contains("/bq")) lock (requests) requests.Add(description);
            return await service.Send(request, cancellation);
        });
        return requests;
    }

    private static Reminder GetScheduled(int id) => LocalNotification.ScheduledReminders.Single(reminder => reminder.Id == id);
}
