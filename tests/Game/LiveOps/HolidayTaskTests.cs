using Newtonsoft.Json;
using Quillet.Service;
using static Quillet.Game.Const.EventQuestType;

namespace Quillet.Tests.LiveOps;

/// <summary>The tasks of holidays, their rewards, and how they are loaded.</summary>
public sealed class HolidayTaskTests : GameTest
{
    private const int Reward = 10;

    private static HolidayQuestController Holiday => AppFacade.Instance.GetEventQuestManager.HolidayQuestController!;
    private static HolidayTaskItem Task => Holiday.AvailableTasks.Single(static item => item is { Condition: Const.EventQuestType.LEVEL, Parameter: 5 });
    private static int Coins => Player.CurrencyData.CurrentBalance;

    /// <summary>The player's coins and hints, by the ids that rewards have in the service's response.</summary>
    private static Dictionary<string, int> Owned => new()
    {
        ["0"] = Coins,
        ["1"] = Player.SkillData.SpecificHintRemainCount,
        ["3"] = Player.SkillData.MultiHintRemainCount,
        ["6"] = Player.SkillData.NormalHintRemainCount,
    };

    /// <summary>Starts the game an hour before the end of Christmas.</summary>
    private static void StartAtChristmas()
    {
        Stage.Clock.SetNow(new(2026, 12, 27, 23, 0, 0, TimeSpan.Zero));
        StartOnline();
        PlayUntil(static () => Holiday.AvailableTasks.Any());
    }

    /// <param name="steps">
    /// In order: "notice" claims the reward by itself, "next" stops that, "row" claims it in the list, "kill" restarts the game, "midnight" ends the
    /// holiday, "new-year" waits for the tasks of the next one, and "rest" pays all unclaimed rewards.
    /// </param>
    [Theory]
    [InlineData("notice")]
    [InlineData("midnight rest")]
    [InlineData("notice row")]
    [InlineData("row notice")]
    [InlineData("notice next row")]
    [InlineData("notice kill row")]
    [InlineData("kill row notice")]
    [InlineData("midnight rest row")]
    [InlineData("notice midnight rest")]
    [InlineData("midnight new-year rest")]
    public void TaskIsPaidOnce(string steps)
    {
        StartAtChristmas();
        var coins = Coins;
        var task = Task;
        for (var i = 0; i < 4; i++) Holiday.PassedLevel();
        Assert.Null(Holiday.ClaimTaskItem(task));

        Holiday.PassedLevel();
        foreach (var step in steps.Split(' '))
        {
            switch (step)
            {
                case "notice":
                    HolidayQuestNotice.Instance!.ShowTaskItem();
                    PlayFor(1);
                    break;
                case "next":
                    HolidayQuestNotice.Instance!.Stop();
                    PlayFor(1);
                    break;
                case "row":
                    Holiday.ClaimTaskItem(task);
                    break;
                case "kill":
                    Restart();
                    StartAtChristmas();
                    task = Holiday.AvailableTasks.FirstOrDefault(static item => item.Parameter == 5) ?? task;
                    break;
                case "midnight":
                    Stage.Clock.SetNow(Stage.Clock.UtcNow.AddHours(2));
                    Assert.Empty(Holiday.AvailableTasks);
                    break;
                case "new-year":
                    PlayUntil(static () => Holiday.Name == "New Year");
                    break;
                case "rest":
                    if (Holiday.HasUnclaimedRewards) Holiday.ShowUnclaimedRewards();
                    Assert.False(Holiday.HasUnclaimedRewards);
                    break;
            }
        }
        Assert.Equal(coins + Reward, Coins);
    }

    /// <summary>
    /// The service can send a task for each of these actions. The player does one half, restarts the game without a connection, and does the other half.
    /// </summary>
    [Fact]
    public void EachTaskCountsItsActionAndPaysWhatItPromises()
    {
        const int taskCoins = 10;
        (Const.EventQuestType Action, float Target, int FirstAmount, int SecondAmount, string Reward, int RewardCount)[] tasks =
        [
            (LEVEL, 2, 1, 1, "6", 1),
            // The amount is the level that the player has reached.
            (NORMAL_LEVEL, 50, 49, 50, "1", 2),
            // The amount is the number of all levels that the player has won in the gardens, but each call counts as one win.
            (BUTTERFLY_LEVEL, 2, 7, 8, "3", 3),
            (USE_HINT1, 4, 3, 1, "6", 4),
            (USE_HINT2, 4, 2, 2, "1", 5),
            (USE_HINT3, 4, 1, 3, "3", 6),
            // The target is in dollars, and the amount in cents.
            (PAY_MONEY, 3.98f, 199, 199, "6", 7),
            (BUY_COINS, 500, 100, 400, "1", 8),
            (DAILY_STAR, 5, 3, 2, "3", 9),
        ];
        var items = tasks.Select(static (task, i) => new HolidayTaskItem
        {
            Id = i + 1, Icon = "Star", Condition = task.Action, Parameter = task.Target,
            Reward1 = task.Reward, RewardCount1 = task.RewardCount, Reward2 = "0", RewardCount2 = taskCoins,
        }).ToList();
        // This task appears after the reward of the first one was claimed. It brings a spin of the lucky wheel.
        items.Add(new() { Id = 10, Icon = "Star", Condition = LEVEL, Parameter = 2, Reward1 = "4", RewardCount1 = 1, PreviousID = 1 });
        StartAtChristmas();
        Holiday.ApplyResponse(JsonConvert.SerializeObject(new { data = new[] { new HolidayTask { Id = 1, countDown = 900, taskItem = items } } }));
        foreach (var task in tasks) AppFacade.Instance.GetEventQuestManager.AddItemNum(task.Action, task.FirstAmount);
        Assert.Equal(0, Holiday.HasTaskItemWaitClaim);

        RestartOffline();
        foreach (var task in tasks) AppFacade.Instance.GetEventQuestManager.AddItemNum(task.Action, task.SecondAmount);
        var expected = Owned;
        foreach (var task in tasks)
        {
            expected[task.Reward] += task.RewardCount;
            expected["0"] += taskCoins;
        }
        foreach (var item in items) Holiday.ClaimTaskItem(Holiday.AvailableTasks.Single(task => task.Id == item.Id));
        Assert.Equal(expected, Owned);
        Assert.NotNull(LuckyWheel.PendingSpin);
        LuckyWheel.GivePendingPrize();

        var owned = Owned;
        RestartOffline();
        Assert.Empty(Holiday.AvailableTasks);
        Assert.Equal(owned, Owned);

        void RestartOffline()
        {
            Restart();
            Stage.Clock.SetNow(new(2026, 12, 27, 23, 5, 0, TimeSpan.Zero));
            StartGame();
        }
    }

    [Fact]
    public void TasksCountButAreNotAnnouncedBeforeTheTutorial()
    {
        StartAtChristmas();
        var tutorial = Player.GuideData.Quests;
        tutorial.Value = false;
        for (var i = 0; i < 5; i++) Holiday.PassedLevel();
        Assert.Equal(0, Holiday.HasTaskItemWaitClaim);
        Assert.Empty(Holiday.TakeUpdatedTasks(forPurchaseTasks: false));
        tutorial.Value = true;
        Assert.Equal(1, Holiday.HasTaskItemWaitClaim);
    }

    [Fact]
    public void PurchaseWithoutCoinsShowsNoCoinTask()
    {
        StartAtChristmas();
        Holiday.BoughtCoins(0);
        Assert.Empty(Holiday.TakeUpdatedTasks(forPurchaseTasks: true));
        Holiday.BoughtCoins(5);
        Assert.Single(Holiday.TakeUpdatedTasks(forPurchaseTasks: true));
    }

    /// <summary>The numbers in reports include tasks that have already been claimed, and hints that no task counts.</summary>
    [Fact]
    public void ReportedNumbersContinueAfterARestart()
    {
        StartAtChristmas();
        Holiday.EarnedDailyStars(8);
        Holiday.ClaimTaskItem(Holiday.AvailableTasks.Single(static item => item.Condition == Const.EventQuestType.DAILY_STAR));
        Restart();
        StartAtChristmas();
        Holiday.UsedSpecificHints(3);
        Holiday.PassedLevel();
        PlayUntil(static () =>
            ReportFile.ReadLines().Any(static line => line.Contains("\"levelQuests\":1,\"starsQuests\":8,\"hint2Quests\":3,")));
    }

    /// <summary>The holiday's tasks stay above the quests, and the list scrolls to the next reward, which is a quest's.</summary>
    [Fact]
    public void TasksStayInPlaceWhenTheirLastRewardIsClaimed()
    {
        StartAtChristmas();
        for (var i = 0; i < 5; i++)
        {
            Holiday.PassedLevel();
            AppFacade.Instance.GetEventQuestManager.AddItemNum(Const.EventQuestType.LEVEL, 1);
        }
        var panel = Dialogs.Node.Add(QuestPanel.Create());
        PlayFor(0.2f);
        panel.FindDeep<QuestRow>()!.Button.Press();
        PlayFor(0.2f);
        Assert.Equal(0, Holiday.HasTaskItemWaitClaim);
        Assert.True(panel.FindDeep<HolidayPanelTitle>()!.WorldPosition.Y > panel.FindDeep<QuestRow>()!.WorldPosition.Y);

        PlayFor(0.4f);
        var list = panel.FindDeep<Scroller>()!;
        var nextReward = panel.FindDeep<QuestRow>()!.Parent!.Children.OfType<QuestRow>().First(static row => row.Bar.Value == 1);
        Assert.True(list.Rect.Contains(list.ToLocal(nextReward.ToWorld(nextReward.Rect.Center))));
    }

    [Fact]
    public void HalfPriceLastsAsLongAsTheRewardSays()
    {
        StartAtChristmas();
        Holiday.ApplyResponse(
            """{"data":[{"Id":9,"countDown":900,"taskItem":[{"Id":1,"Icon":"Star","Description":"","Condition":1,"Parameter":1,"Reward1":"7","RewardQuanitity1":30,"Team":9}]}]}""");
        Holiday.PassedLevel();
        var row = Dialogs.Node.Add(HolidayPanelItem.Create(Holiday.AvailableTasks.Single(), Holiday, static () => { }));
        Assert.Equal("-50%", row.FindDeep<GiftItem>()!.Node.FindDeep<Label>()!.Text);
        row.Button.Press();
        Assert.Equal("-50% 30 min", CurrentDialog!.Node.FindDeep<RewardGrid>()!.FindDeep<Label>()!.Text);
        Assert.Equal(30, (Player.SkillData[PropType.normalHint].SaleEnd - Stage.Clock.Now).TotalMinutes, 0.1);
    }

    /// <summary>Otherwise players who have won all gardens couldn't complete the task. Old levels bring no coins or points.</summary>
    [Theory]
    [InlineData(8, false)]
    [InlineData(9, true)]
    public void OldLevelsOfTheGardensCountIfThereIsNoNewOne(int wonInNewestGarden, bool counts)
    {
        StartAtChristmas();
        Player.LevelData.ButterflyUnlockSubworld = 1;
        Player.LevelData.SetButterflyUnlockLevel(0, 9);
        Player.LevelData.SetButterflyUnlockLevel(1, wonInNewestGarden);
        var task = Holiday.AvailableTasks.Single(static item => item.Condition == Const.EventQuestType.BUTTERFLY_LEVEL);
        var coins = Coins;
        for (var i = 0; i < task.Parameter; i++)
        {
            Assert.True(ButterflyMode.TrySelectLevel(0, 5));
            Assert.False(ButterflyWin.SaveWin(LevelMaster.Instance.gamePtr, 100).IsNew);
        }
        Assert.Equal(counts, task.IsDone);
        Assert.Equal(coins, Coins);
        Assert.Equal(0, Player.ScoreData.All_PlayerScore);
    }

    /// <summary>The first garden opens when level 17 is won.</summary>
    [Theory]
    [InlineData(17, SceneNames.Play, "Win level 17 to open the gardens.")]
    [InlineData(18, SceneNames.ButterflyMap, null)]
    public void TaskOfTheGardensLeadsThereOnceTheyAreOpen(int newest, string scene, string? message)
    {
        StartAtChristmas();
        SetNewestLevel(newest);
        Player.ButterflyData.CheckToUnlockSubworld();
        var task = Holiday.AvailableTasks.Single(static item => item.Condition == Const.EventQuestType.BUTTERFLY_LEVEL);
        Dialogs.Node.Add(HolidayPanelItem.Create(task, Holiday, static () => { })).Button.Press();
        PlayFor(0.5f);
        Assert.Equal(message, Toast.Instance?.currentAToast?.Text);
        PlayFor(3);
        Assert.Equal(scene, Stage.Scenes.Active);
    }

    [Fact]
    public void UnfinishedTasksLeadToWhereTheyCount()
    {
        StartAtChristmas();
        SetNewestLevel(DailyPuzzle.UnlockLevel);
        OpenMap();
        PressRow(BUY_COINS);
        PlayUntil(static () => CurrentDialog is StoreDialog);
        CurrentDialog!.Close();
        PressRow(LEVEL);
        PlayUntilScene(SceneNames.Play);
        PressRow(DAILY_STAR);
        PlayUntilScene(SceneNames.Daily);

        static void PressRow(Const.EventQuestType action)
        {
            var task = Holiday.AvailableTasks.First(task => task.Condition == action);
            Dialogs.Node.Add(HolidayPanelItem.Create(task, Holiday, static () => { })).Button.Press();
        }
    }

    /// <summary>The network is available only after the first requests of the start, or a Wi-Fi with a login page answers them.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void HolidayIsLoadedWhenTheNetworkComesLate(bool hasLoginPage)
    {
        StartAtChristmas();
        Restart();
        Stage.Clock.SetNow(new(2026, 12, 28, 9, 0, 0, TimeSpan.Zero));
        StartGame(prepare: () =>
        {
            Stage.Web.IsOffline = !hasLoginPage;
            if (hasLoginPage) LocalService.Faults["/api/glyphFair/taskInit"] = Fault.RespondWith("<html>Welcome to our Wi-Fi!</html>");
            else Stage.Persistent.StartCoroutine(Connect());
        });
        PlayFor(5);
        LocalService.Faults.Clear();
        for (var visit = 0; visit < 3; visit++)
        {
            LoadScene(SceneNames.Map);
            PlayFor(5);
        }
        Assert.Equal("New Year", Holiday.Name);

        static IEnumerator<Wait> Connect()
        {
            yield return Wait.Until(static () => AppFacade.Instance?.GetEventQuestManager?.HolidayQuestController is not null);
            yield return Wait.Frame;
            yield return Wait.Frame;
            Stage.Web.IsOffline = false;
        }
    }

    [Theory]
    [InlineData("""{"code":200,"data":[]}""")]
    [InlineData("""{"data":[{"Id":9,"taskItem":[{"Id":1,"Icon":"../../secret","Parameter":1}]}]}""")]
    [InlineData("""{"data":[{"Id":9,"taskItem":[null]}]}""")]
    [InlineData("nothing that anybody could read at all")]
    public void InvalidResponsesKeepThePresentHoliday(string response)
    {
        StartAtChristmas();
        Holiday.ApplyResponse(response);
        Assert.Equal("Christmas", Holiday.Name);
    }
}
