/*
 * Plays the map scene in simulated time and checks which popups, tabs, quests and activity panels
 * it brings up. Each test calls Visit first, which leaves a map without an open dialog. Then Home
 * or Bar adds a component with popups or tabs of the test's choice, or Race writes an activity
 * into the player's data. Nothing moves on between the asserts unless a test plays frames, so the
 * order of setting clocks, making calls and playing is part of each case.
 */
namespace Quillet.Tests.Map;

/// <summary>The map as a home: what meets the player there, its tabs and the clocks of its activities.</summary>
public sealed class HomeTests : GameTest
{
    /// <summary>
    /// Filled by the callbacks of the popups, or with label texts in the test of the finished race.
    /// xUnit creates a new instance for each case, so it starts empty.
    /// </summary>
    private readonly List<string> shown = [];

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static DialogController Dialogs => DialogController.instance!;

    /// <summary>Steps that note themselves; one in capitals is due, one in brackets isn't built.</summary>
    private ArrivalPopup[] Steps(string names) =>
        [.. names.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(name => new ArrivalPopup(name, () => char.IsUpper(name.Trim('(')[0]), name[0] == '(' ? null : () => shown.Add(name)))];

    /// <summary>
    /// In the first case "wheel" isn't due and "(Reward)" is due but has nothing to show, so the
    /// turn passes to "Tiles". "Quests" and "Offer" are due as well but come later in the list. In
    /// the second case nobody can speak.
    /// </summary>
    [Theory]
    [InlineData("wheel (Reward) Tiles Quests Offer", "Tiles")]
    [InlineData("wheel (Reward)", "")]
    public void OnePopupIsShownPerArrival(string steps, string speaks)
    {
        Visit();
        var home = Home(Steps(steps));
        // The arrival in Visit may have used up the one popup already. Without the reset the
        // outcome would depend on it.
        ArrivalPopups.Reset();
        home.ShowAnyDialog();
        PlayFor(0.2f);
        Assert.Equal(speaks, string.Join(' ', shown));
        // All others wait for the next one.
        home.ShowAnyDialog();
        PlayFor(0.2f);
        Assert.Equal(speaks, string.Join(' ', shown));
        // The claim is still free if no step has spoken. Asking takes it, so the next line must
        // get false in both cases.
        Assert.Equal(speaks == "", ArrivalPopups.TryClaim());
        Assert.False(ArrivalPopups.TryClaim());
    }

    [Fact]
    public void AnOfferSpeaksOnceInARunAndWaitsForAFreeMap()
    {
        Visit();
        // Both steps are due all the time. Only the order and OncePerRun decide who speaks.
        var home = Home([new("Offer", static () => true, () => shown.Add("offer")) { OncePerRun = true }, new("Other", static () => true, () => shown.Add("other"))]);
        Dialogs.ShowDialog(DialogType.QuitDialog);
        ArrivalPopups.Reset();
        home.ShowAnyDialog();
        PlayFor(1);
        Assert.Empty(shown);
        // ShowAnyDialog isn't called again here: the offer from the first call is still waiting
        // and appears once the dialog is gone. It needs this second before the reset, which stands
        // for a new arrival. There the offer has had its turn, and "other" follows.
        Dialogs.current!.Close();
        PlayFor(1);
        ArrivalPopups.Reset();
        home.ShowAnyDialog();
        PlayFor(1);
        Assert.Equal(["offer", "other"], shown);
    }

    /// <summary>The service's answer comes when the curtain closes already. What speaks once has its turn on the next arrival.</summary>
    [Fact]
    public void NoPopupIsShownDuringASceneChange()
    {
        Visit();
        // The step is due and can be shown, so nothing but the scene change holds it back.
        var home = Home(Steps("Lesson"));
        ArrivalPopups.Reset();
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Play);
        home.ShowAnyDialog();
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Play);
        Assert.Empty(shown);
    }

    [Fact]
    public void TabsThatNeedTheServersTimeWaitForIt()
    {
        Visit();
        var bar = Bar(2, 3, 4);
        bar.ClickButton(3);
        // -1 means that no tab is open: the click on tab 3 ends in a message instead of a panel.
        // Tab 2 opens without the server's time.
        Assert.Equal((-1, "No connection.\nPlease try again later."), (bar.OpenTab, Toast.instance!.currentAToast?.msg));
        bar.ClickButton(2);
        Assert.Equal(2, bar.OpenTab);
        bar.ServerTimeReachable(true);
        bar.ClickButton(4);
        Assert.Equal(4, bar.OpenTab);
    }

    [Fact]
    public void HoweverFastTabsAreClickedAllComesBack()
    {
        Visit();
        var bar = Bar(0, 1, MapTab.Events);
        // The values start as they are on a map at rest, and the listeners overwrite them with
        // each event. The fixed seed repeats the same clicks in each run.
        var (alpha, strip, coins, dice) = (1f, false, true, new Random(5));
        EventDispatcher.AddEventListener<float>(GlobalEvents.MapAlphaChange, value => alpha = value);
        EventDispatcher.AddEventListener<int, bool>(GlobalEvents.SliderEventState, (_, away) => strip = away);
        EventDispatcher.AddEventListener<bool, bool>(GlobalEvents.RubyBalanceSet, (show, _) => coins = show);
        for (var i = 0; i < 100; i++)
        {
            if (dice.Next(4) == 0) AppFacade.Instance.GetKeyEventManager.onBackPressed();
            else bar.ClickButton(bar.Tabs[dice.Next(3)].Number);
            // The pauses of up to 0.7 seconds differ, so that clicks can also meet panels that are
            // still sliding.
            PlayFor(dice.NextSingle() * 0.7f);
            // A press of the back key may have opened the settings. They are closed at once, so
            // that the next input goes to the tabs again.
            if (StaticUI.Instance.IsSettingShowing()) StaticUI.Instance.ShowSetting(false, true);
        }
        PlayFor(1);
        // The second call meets a bar that is closing or closed already, and must not disturb what
        // the first one restores.
        bar.HidePanel();
        bar.HidePanel();
        PlayFor(1);
        Assert.Equal((1f, false, true, false), (alpha, strip, coins, StaticUI.Instance.isMapSidebarShowing));
        // Panels must be removed after sliding out, not just hidden. Otherwise they would pile up
        // with each click.
        Assert.Empty(bar.Node.Find("SlideCase")!.Children);
    }

    [Fact]
    public void WhoIsOnTheMapAtMidnightFindsNewQuests()
    {
        // Must be set before the visit, so that the quests are those of March 4.
        Stage.Clock.SetNow(new(2026, 3, 4, 23, 30, 0, TimeSpan.Zero));
        Visit();
        var quests = AppFacade.Instance.GetEventQuestManager;
        // Claiming a reward takes the quest off the current list, so the loop runs over a copy.
        foreach (var quest in quests.GetCurrentDailyQuest().ToList())
        {
            quest.CurrentSubTaskFinishCount = quest.totalSubTaskCount;
            quest.ClickGetReward();
        }
        Assert.Empty(quests.GetCurrentDailyQuest());
        // Who waits for them may have the list open.
        SceneComponents.Find<MapSidebar>()!.ShowPanel(MapTab.Quests);
        PlayFrame();
        Stage.Clock.SetNow(new(2026, 3, 5, 0, 0, 1, TimeSpan.Zero));
        PlayFrame();
        // A single frame after midnight brings two new quests. As the list is open, they don't
        // count as unseen.
        Assert.Equal((2, false), (quests.GetCurrentDailyQuest().Count, quests.HasDailyNotShowed()));
    }

    [Fact]
    public void AnActivityShowsUntilItsTimeIsOver()
    {
        Visit();
        // Until the arrival's own question for the time is answered or given up.
        PlayFor(3);
        var activities = Player.CurrentActivityData;
        activities.ActivityData.activitys["race"] = new()
        {
            activityType = "Level", startTime = "2026-03-01 00:00:00", endTime = "2026-03-08 00:00:00", SrartVersionCode = 0, EndVersionCode = 9,
        };
        // Five seconds before endTime.
        Stage.Clock.ServerNow = new(2026, 3, 7, 23, 59, 55, TimeSpan.Zero);
        activities.ServerTimeSynchroed = true;
        var home = Home([]);
        PlayFor(0.1f);
        // Seconds are rounded up: after 0.1 seconds about 4.9 are left, which reads as 5. After
        // 3.3 seconds about 1.7 are left, which reads as 2. After 6.3 seconds the activity is
        // over.
        Assert.Equal((true, 1, 5), (activities.IsShown(ActivityEnum.Level), activities.ActivitysNum, activities.GetSecondsLeft(ActivityEnum.Level)));
        PlayFor(3.2f);
        Assert.Equal(2, activities.GetSecondsLeft(ActivityEnum.Level));
        PlayFor(3);
        Assert.False(activities.IsShown(ActivityEnum.Level));
    }

    /// <summary>While no service answers, others speak.</summary>
    [Theory]
    [InlineData(true, "reward")]
    [InlineData(false, "quests")]
    public void WhatAnActivityOwesWaitsForTheServersTime(bool known, string speaks)
    {
        Visit();
        Player.GuideData.Quests.Value = false;
        Player.GuideData.ButterflyEnterBtnClicked.Value = true;
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(28);
        // Seven wins have passed the step at 5, whose reward is still owed.
        Race(7);
        Player.CurrentActivityData.ServerTimeSynchroed = known;
        // The first step that is due wins, so the order of the list is the priority. The tutorial
        // of the quests is open in both cases, but the reward stands before it once the time is
        // known.
        Assert.Equal(speaks, ArrivalPopups.All.First(static step => step.IsDue).Name);
    }

    /// <summary>Each step that was reached is shown once. Then the next one is the large one, until all are ticked.</summary>
    [Theory]
    [InlineData(3, 0, "3 wins", "5 wins")]
    [InlineData(12, 2, "12 wins", "20 wins")]
    [InlineData(20, 3, "All done!", null)]
    public void TheRaceLeadsToTheNextStep(int wins, int rewards, string player, string? next)
    {
        Visit();
        // With 12 wins the steps at 5 and 10 are paid, which makes two dialogs, and 20 is next.
        // With 20 wins all three are paid and no label is left for a next step.
        Race(wins);
        Player.CurrentActivityData.ServerTimeSynchroed = true;
        var canvas = Stage.World.FindDeep<MapActivityCanvas>()!;
        canvas.ShowPanel(ActivityEnum.Level, banClick: true);
        var seen = 0;
        // Opened this way, the canvas closes by itself when nothing is left to pay. The half
        // second also lets a closed dialog disappear, which would be counted twice otherwise.
        for (; canvas.isShowing; PlayFor(0.5f))
        {
            if (Dialogs.current is not ActivitysRewardDialog reward) continue;
            seen++;
            reward.Close();
        }
        // This time the panel stays open, so that its track can be read.
        canvas.ShowPanel(ActivityEnum.Level, banClick: false);
        PlayFor(2);
        var way = Stage.World.FindDeep<RaceTrack>()!;
        Assert.Equal((rewards, player, next), (seen, way.Find("Wins")!.FindDeep<Label>()!.Text, way.Find("Next")!.FindDeep<Label>()?.Text));
        Assert.Equal(rewards, way.Children.Count(static step => step.FindDeep("Claimed") is not null));
    }

    /// <summary>Whoever was away at its end is paid. Nobody plays on for the next step.</summary>
    [Fact]
    public void ARaceThatIsOverOnlyPays()
    {
        Visit();
        Race(12);
        // A week after the end of the race that Race creates.
        Stage.Clock.ServerNow = new(2027, 1, 8, 0, 0, 0, TimeSpan.Zero);
        Player.CurrentActivityData.ServerTimeSynchroed = true;
        var canvas = Stage.World.FindDeep<MapActivityCanvas>()!;
        canvas.ShowPanel(ActivityEnum.Level, banClick: true);
        // The panel gets half a second before its labels are read for the first time.
        for (PlayFor(0.5f); canvas.isShowing; PlayFor(0.5f))
        {
            (Dialogs.current as ActivitysRewardDialog)?.Close();
            shown.Add($"{canvas.Node.FindDeep("Clock")!.FindDeep<Label>()!.Text}, {canvas.Node.FindDeep("Next")!.FindDeep<Label>()!.Text}");
            Assert.Null(canvas.Node.FindDeep("Go"));
        }
        // The same text is noted at each pass while a step is being paid, hence Distinct, which
        // keeps the order. The step at 20 must not appear, as it can't be reached any more.
        Assert.Equal(["Finished, 5 wins", "Finished, 10 wins"], shown.Distinct());
    }

    /// <summary>It also opens to pay, which may come first.</summary>
    [Fact]
    public void SeenRaceIsNotIntroducedAgain()
    {
        Visit();
        Race(0);
        var activities = Player.CurrentActivityData;
        activities.ServerTimeSynchroed = true;
        // Race marks its activity as introduced. The next line takes that back.
        var race = activities.ActivityData.activitys["race"].SelfProgress;
        (race.showIcon, race.introduced) = (true, false);
        var introduction = ArrivalPopups.All.Single(static step => step.Name == "Level");
        Assert.True(introduction.IsDue);
        Stage.World.FindDeep<MapActivityCanvas>()!.ShowPanel(ActivityEnum.Level, banClick: false);
        Assert.False(introduction.IsDue);
    }

    /// <summary>Steps at 5, 10 and 20 wins, none of them paid yet.</summary>
    private static void Race(int wins)
    {
        var race = new ActivityItemData
        {
            activityType = "Level", startTime = "2026-01-01", endTime = "2027-01-01", EndVersionCode = int.MaxValue,
            gearItems = [.. ((int[])[5, 10, 20]).Select(static aim => new ActivityItemGearData { gearType = aim, gear = aim, gearReward1Num = 10 })],
        };
        for (var i = 0; i < wins; i++) race.IncreaseProgress(ActivityEnum.Level, 1);
        // Otherwise the introduction would be due too, and could speak before the step that a test
        // looks for.
        race.SelfProgress.introduced = true;
        Player.CurrentActivityData.ActivityData.activitys["race"] = race;
    }

    [Fact]
    public void PanelsOfActivitiesWaitForEachOther()
    {
        Visit();
        var made = new List<string>();
        // Notes when a template is really built, which tells a waiting panel from an open one.
        Node Panel(string name)
        {
            made.Add(name);
            return new Node(name);
        }
        var canvas = new MapActivityCanvas
        {
            Templates = new Dictionary<ActivityEnum, Func<Node>>
            {
                [ActivityEnum.Coin] = () => Panel("coin"), [ActivityEnum.Level] = () => Panel("level"), [ActivityEnum.Rank] = () => Panel("rank"),
            },
        };
        Stage.World.Add(new Node { Components = [canvas] });
        Player.CurrentActivityData.ServerTimeSynchroed = false;
        // Without the server's time this request builds nothing, while the rank panel opens
        // regardless. That is why "rank" comes first.
        canvas.ShowPanel(ActivityEnum.Coin, banClick: false);
        canvas.ShowRankPanel();
        canvas.ClosePanel();
        Player.CurrentActivityData.ServerTimeSynchroed = true;
        canvas.ShowPanel(ActivityEnum.Coin, banClick: true);
        // The coin panel is open, so this one waits. Closing the coin panel builds it, without
        // another request.
        canvas.ShowPanel(ActivityEnum.Level, banClick: true);
        Assert.Equal(["rank", "coin"], made);
        canvas.ClosePanel();
        Assert.Equal(["rank", "coin", "level"], made);
        canvas.ClosePanel();
        Assert.False(canvas.isShowing);
    }

    /// <summary>
    /// Waits until the map has its current level, then gives the arrival two seconds to show a
    /// popup of its own. That is closed, because an open dialog would hold back the popups under
    /// test.
    /// </summary>
    private static void Visit()
    {
        StartGame();
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => MapWorld.main?.currentLevel is not null);
        PlayFor(2);
        Dialogs.CloseCurrentDialog();
        PlayFor(1);
    }

    /// <summary>
    /// Adds a second home beside the map's own, with its own canvas and just the given steps. It is
    /// the caller who triggers them with ShowAnyDialog.
    /// </summary>
    private static MapSlideButton Home(ArrivalPopup[] steps)
    {
        var canvas = new MapActivityCanvas();
        var home = new MapSlideButton { mapActivityCanvas = canvas, Popups = steps };
        Stage.World.Add(new Node { Components = [canvas, home] });
        return home;
    }

    private static MapSidebar Bar(params int[] numbers)
    {
        // The map's own bar has to go first. Otherwise two bars would react to the back key and
        // the global events.
        Stage.World.FindDeep<MapSidebar>()!.Node.DestroyNow();
        var bar = new MapSidebar { Tabs = [.. numbers.Select(static number => new MapTab(number, $"{number}", null, static () => new Node("Panel")))] };
        Stage.World.FindDeep<MapView>()!.Node.Add(MapSidebar.Create(bar));
        PlayFrame();
        return bar;
    }
}
