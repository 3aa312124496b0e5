namespace Quillet.Tests;

public class ReminderTests : GameTest
{
    private static LocalNotificationManager Reminders => AppFacade.Instance.GetLocalNotificationManager;
    private static DataManager Player => AppFacade.Instance.GetDataManager;

    public ReminderTests() => StartGame();

    [Fact]
    public void TheWordThatIsPromisedIsOneOfTheNewestLevelAndStillHidden()
    {
        Reminders.SendNotificationAWord();
        var level = Player.WordData.GameNormalSubWorld!.GetGameLevel(0)!;
        Assert.Contains(level.Answers[0], Planned(1).message);
        Player.LevelData.LevelProgress = [.. level.Answers.Select(static (word, i) => new string(i == 0 ? '1' : '0', word.Length))];
        Reminders.SendAnswerNotification();
        Assert.Contains(level.Answers[1], Planned(3).message);
        // With nothing left to promise, the old promise goes too.
        Player.LevelData.LevelProgress = [.. level.Answers.Select(static word => new string('1', word.Length))];
        Reminders.SendAnswerNotification();
        Assert.DoesNotContain(LocalNotification.ScheduledReminders, static reminder => reminder.id <= 3);
        Assert.Equal(Stage.Clock.Now.AddDays(7), Planned(204).due, TimeSpan.FromSeconds(5));
    }

    [Fact]
    public void WhatCameDueIsShownOnceAndTheWordIsGivenInTheLevel()
    {
        Player.LevelData.UnlockedLevel = 1;
        Reminders.SendNotificationAWord();
        Restart();
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(6));
        UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, true);
        Boot.Start();
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Login);
        Assert.Equal(1, LocalNotification.OpenedReminder!.id);
        Assert.All(LocalNotification.ScheduledReminders, static reminder => Assert.True(reminder.due > Stage.Clock.Now));
        GoOnline();
        CUtils.Go(0);
        PlayFor(2);
        PlayUntil(static () => ReportFile.Read().Any(static line => line.Contains("remind_success")));
        Assert.Contains("\"offlineTime\":6", ReportFile.Read().Last(static line => line.Contains("remind_success")));
        Assert.IsType<AnswerDialog>(DialogController.instance!.current);
        DialogController.instance.CloseCurrentDialog();
        CUtils.Go(0);
        PlayFor(2);
        Assert.Null(DialogController.instance.current);
    }

    /// <summary>In the evening there is a new puzzle, or praise for one that was won. In a tournament the reminder is its own.</summary>
    [Theory]
    [InlineData(false, false, 3)]
    [InlineData(false, true, 4)]
    [InlineData(true, false, 6)]
    public void AFollowedReminderIsReportedAsWhatItWas(bool tournament, bool won, int kind)
    {
        GoOnline();
        // From 19:00 on the next evening is tomorrow's.
        var evening = Stage.Clock.Now.AddHours(5);
        if (won) CUtils.SetDailyStars(evening.Year, evening.Month, evening.Day, 1);
        (Player.LevelData.UnlockedWorld, Player.WeekendRankData.IsDuringRank.Value) = (1, tournament);
        Player.WeekendRankData.EndTime.Value = Stage.Clock.Now.AddDays(3);
        Reminders.SendNotificationAWord();
        Stage.Clock.SetNow(Stage.Clock.UtcNow + (Planned(101).due - Stage.Clock.Now));
        LocalNotification.ShowDueReminder();
        CUtils.Go(0);
        PlayUntil(static () => ReportFile.Read().Any(static line => line.Contains("remind_success")));
        Assert.Contains($"\"remindType\":{kind}", ReportFile.Read().Last(static line => line.Contains("remind_success")));
    }

    [Theory]
    [InlineData(119, SceneNames.Play)]
    [InlineData(121, SceneNames.Login)]
    public void AfterHoursAwayTheGameBeginsAtTheTitle(int minutes, string scene)
    {
        PlayFor(2);
        LocalNotification.SendNotification(204, TimeSpan.FromMinutes(60), "Quillet", "Come back!", "CallUserBack");
        Stage.SetFocused(false);
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddMinutes(minutes));
        Stage.SetFocused(true);
        // What came due isn't shown under the curtain.
        PlayUntil(static () => !StaticUI.Instance.halloweenMapLoading.Node.Children[0].Active && Notice.instance?.Node.FindDeep("Notice")!.Y < -10);
        PlayFor(1);
        Assert.Equal(scene, Stage.Scenes.Active);
        Assert.NotEmpty(LocalNotification.ScheduledReminders);
    }

    [Theory]
    [InlineData(119, SceneNames.Play)]
    [InlineData(121, SceneNames.Login)]
    public void AfterIdleHoursTheGameBeginsAtTheTitle(int minutes, string scene)
    {
        PlayFor(2);
        Tap(Vec2.Zero);
        PlayFrame(minutes * 60);
        Tap(Vec2.Zero);
        PlayFor(5);
        Assert.Equal(scene, Stage.Scenes.Active);
    }

    /// <summary>The gift that it calls for is taken on the map.</summary>
    [Fact]
    public void WhoHasGoneOnIsRemindedOfNothing()
    {
        LocalNotification.SendNotification(301, TimeSpan.FromHours(1), "Quillet", "Come and open today's gift!", "DailyGift");
        Stage.Clock.SkipAhead(TimeSpan.FromHours(3));
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Login && IsRead());
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map && !StaticUI.Instance.halloweenMapLoading.Inloading);
        PlayFor(1);
        Assert.False(IsRead());

        static bool IsRead() => Notice.instance?.Node.FindDeep("Notice")!.Y < 0;
    }

    [Fact]
    public void AClockThatIsPutBackByHoursIsAReturnToo()
    {
        Stage.Clock.SkipAhead(TimeSpan.FromHours(-3));
        PlayFor(5);
        Assert.Equal(SceneNames.Login, Stage.Scenes.Active);
    }

    /// <summary>The game is never closed, and the computer sleeps until the last days of the next month.</summary>
    [Fact]
    public void WhoComesBackAfterHoursHasAllThatAStartBringsOnce()
    {
        GoOnline();
        // It is asked for when somebody needs it first, and that doesn't count here.
        _ = Player.BigActivitysdata;
        PlayUntil(static () => !Stage.Web.HasPendingRequests);
        (Player.ShopData.PurchaseHalfHourTimes, Player.ProcessData.AutoShowActivitysDialogIDs) = (1, "GiftPackge");
        BeeVideoTmepData.OnOfferDeclined();
        var (board, asked) = (Board(), Listen());
        Stage.Clock.SkipAhead(TimeSpan.FromDays(56));
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Login && Player.BusinessData.ConfigData.IapStore!.GetActivePackage() is { IsInTime: true });
        PlayUntil(() => Board() != board && AppFacade.levelLoopController!.MaxUnlockDate.Month == 4);
        Assert.True(Player.SkillData.IsHintHalfTime());
        Assert.Equal((0, ""), (BeeVideoTmepData.closeCnt, Player.ProcessData.AutoShowActivitysDialogIDs));
        lock (asked) Assert.Distinct(asked);

        static string Board() => AppFacade.Instance.ConfigManager.Blocks.LoadBlockLevelById(9);
    }

    /// <summary>A computer wakes before its network. What nobody has answered then is asked for again on the map.</summary>
    [Fact]
    public void WhatHadNoAnswerAfterHoursComesOnTheMap()
    {
        Player.ShopData.PurchaserSucceed("quillet.pack.start");
        Stage.Clock.SkipAhead(TimeSpan.FromDays(56));
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Login && Player.BusinessData.RequestUrlState == RequestState.RequestFail);
        // What comes by the calendar alone needs none.
        Assert.True(Player.BusinessData.ConfigData.IapStore!.GetActivePackage() is { IsInTime: true });
        GoOnline();
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        PlayUntil(static () => Player.BusinessData.ConfigData.IapStore!.GetActivePackage() is { IsInTime: true }
            && !Player.ShopData.OncePurchasedItems.ContainsKey("quillet.pack.start"));
        PlayUntil(static () => AppFacade.levelLoopController!.MaxUnlockDate.Month == 4);
    }

    /// <summary>What the service is asked from here on, but for the time and with reports.</summary>
    private static List<string> Listen()
    {
        var (asked, service) = (new List<string>(), ServiceConnection.LocalService!);
        Stage.Web.Serve(new Uri(ServiceConnection.Address).Host, async (request, limit) =>
        {
            var question = $"{request.RequestUri} {(request.Content is { } content ? await content.ReadAsStringAsync(limit) : "")}";
            if (!question.Contains("/checkCurTime") && !question.Contains("/bq")) lock (asked) asked.Add(question);
            return await service.Send(request, limit);
        });
        return asked;
    }

    private static Reminder Planned(int id) => LocalNotification.ScheduledReminders.Single(reminder => reminder.id == id);
}
