/*
 * Checks which popup an arrival on the map brings, how the tabs open and close, and how timed
 * activities are shown and paid. Most tests begin with StartOnMap, which leaves the map without an
 * open dialog. AddHome and AddSidebar then put in popups or tabs that the test controls, and
 * AddRace puts in an activity with known steps. An arrival is simulated by
 * ArrivalPopups.StartVisit followed by ShowPopupWhenFree. Activities depend on the server's time,
 * so tests set ServerTimeSynchroed and, where the end matters, ServerNow.
 */
namespace Quillet.Tests.Map;

/// <summary>The map as the game's home screen: popups after the arrival, tabs, and timed activities.</summary>
public sealed class HomeScreenTests : GameTest
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so the list starts empty.
    /// </summary>
    private readonly List<string> shown = [];

    /// <summary>Creates popups that record their names.</summary>
    /// <param name="names">A popup with a capital letter is due, and one in brackets has no dialog.</param>
    private ArrivalPopup[] CreatePopups(string names)
    {
        return [.. names.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(CreatePopup)];

        ArrivalPopup CreatePopup(string name)
        {
            // The bracket is removed first, so "(Reward)" is judged by its "R" and is due,
            // although it has no dialog.
            var isDue = char.IsUpper(name.Trim('(')[0]);
            var hasDialog = !name.StartsWith('(');
            return new ArrivalPopup(name, () => isDue, hasDialog ? () => shown.Add(name) : null);
        }
    }

    /// <summary>
    /// In the first case "wheel" is not due and "(Reward)" has nothing to show, so "Tiles" is the
    /// first that can appear. "Quests" and "Offer" are due too, but have to wait.
    /// </summary>
    [Theory]
    [InlineData("wheel (Reward) Tiles Quests Offer", "Tiles")]
    [InlineData("wheel (Reward)", "")]
    public void OnePopupIsShownPerArrival(string popups, string expected)
    {
        StartOnMap();
        var home = AddHome(CreatePopups(popups));
        ArrivalPopups.StartVisit();
        home.ShowPopupWhenFree();
        PlayFor(0.2f);
        Assert.Equal(expected, string.Join(' ', shown));
        // All other popups wait for the next arrival.
        home.ShowPopupWhenFree();
        PlayFor(0.2f);
        Assert.Equal(expected, string.Join(' ', shown));
        // A popup uses up the visit, so a reservation succeeds only if none was shown. The second
        // attempt fails in both cases, because the visit is taken by then.
        Assert.Equal(expected == "", ArrivalPopups.TryReserve());
        Assert.False(ArrivalPopups.TryReserve());
    }

    [Fact]
    public void OfferIsShownOncePerRunAndWaitsForOpenDialogs()
    {
        StartOnMap();
        var home = AddHome(
        [
            new("Offer", static () => true, () => shown.Add("offer")) { IsOncePerRun = true },
            new("Other", static () => true, () => shown.Add("other")),
        ]);
        Dialogs.ShowDialog(DialogType.QuitDialog);
        ArrivalPopups.StartVisit();
        home.ShowPopupWhenFree();
        // The open dialog holds the popup back. It is not lost: after the dialog closes, it
        // appears without another call.
        PlayFor(1);
        Assert.Empty(shown);

        CurrentDialog!.Close();
        PlayFor(1);
        // Both popups are still due on the second visit. The offer stands first but is spent for
        // this run, so the other one gets its turn.
        ArrivalPopups.StartVisit();
        home.ShowPopupWhenFree();
        PlayFor(1);
        Assert.Equal(["offer", "other"], shown);
    }

    /// <summary>The service responds when the player is already leaving. Popups that are shown only once are kept for the next arrival.</summary>
    [Fact]
    public void NoPopupIsShownDuringASceneChange()
    {
        StartOnMap();
        var home = AddHome(CreatePopups("Lesson"));
        ArrivalPopups.StartVisit();
        // The scene change has to begin before the popup is requested, as the test is about a
        // request that comes too late.
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Play);
        home.ShowPopupWhenFree();
        PlayUntilScene(SceneNames.Play);
        Assert.Empty(shown);
    }

    [Fact]
    public void TabsThatNeedTheServersTimeWaitForIt()
    {
        StartOnMap();
        var bar = AddSidebar(2, 3, 4);
        bar.ClickButton(3);
        // The click is refused with a message, and -1 means that no tab is open. Tab 2 opens
        // without the server's time.
        Assert.Equal(-1, bar.OpenTab);
        Assert.Equal("No connection.\nPlease try again later.", Toast.Instance!.currentAToast?.Text);
        bar.ClickButton(2);
        Assert.Equal(2, bar.OpenTab);
        bar.ServerTimeReachable(true);
        bar.ClickButton(4);
        Assert.Equal(4, bar.OpenTab);
    }

    [Fact]
    public void MapIsRestoredHoweverFastTabsAreClicked()
    {
        StartOnMap();
        var bar = AddSidebar(0, 1, MapTab.Events);
        var mapAlpha = 1f;
        var isSliderAway = false;
        var areCoinsShown = true;
        // The fixed seed gives the same clicks and pauses in each run, so a failure can be
        // repeated.
        var random = new Random(5);
        // The three listeners keep only the last value sent, since what counts is the state in
        // which the map is left.
        EventDispatcher.AddEventListener<float>(GlobalEvents.MapAlphaChange, value => mapAlpha = value);
        EventDispatcher.AddEventListener<int, bool>(GlobalEvents.SliderEventState, (_, isAway) => isSliderAway = isAway);
        EventDispatcher.AddEventListener<bool, bool>(GlobalEvents.RubyBalanceSet, (isShown, _) => areCoinsShown = isShown);
        for (var i = 0; i < 100; i++)
        {
            if (random.Next(4) == 0) AppFacade.Instance.GetKeyEventManager.NotifyBackPressed();
            else bar.ClickButton(bar.Tabs[random.Next(3)].Number);
            // Pauses of 0 to 0.7 seconds let some clicks fall while a panel is still moving.
            PlayFor(random.NextSingle() * 0.7f);
            // A press of the back key can open the settings, which would then lie over the tabs.
            if (StaticUI.Instance.IsSettingShowing()) CloseSettings();
        }
        PlayFor(1);
        bar.HidePanel();
        // The second call finds the panel already closed and must not disturb the restored map.
        bar.HidePanel();
        PlayFor(1);
        Assert.Equal(1f, mapAlpha);
        Assert.False(isSliderAway);
        Assert.True(areCoinsShown);
        Assert.False(StaticUI.Instance.isMapSidebarShowing);
        Assert.Empty(bar.Node.Find("SlideCase")!.Children);
    }

    [Fact]
    public void NewQuestsAppearOnTheOpenMapAtMidnight()
    {
        Stage.Clock.SetNow(new(2026, 3, 4, 23, 30, 0, TimeSpan.Zero));
        StartOnMap();
        var quests = AppFacade.Instance.GetEventQuestManager;
        // Iterates over a copy, because a quest leaves the current list when its reward is taken.
        foreach (var quest in quests.GetCurrentDailyQuest().ToList())
        {
            quest.SetProgress(quest.totalSubTaskCount);
            quest.ClickGetReward();
        }
        Assert.Empty(quests.GetCurrentDailyQuest());

        // The list of quests is open at midnight.
        SceneComponents.Find<MapSidebar>()!.ShowPanel(MapTab.Quests);
        PlayFrame();
        // Jumps to one second past midnight. A single frame must be enough to bring the new
        // quests.
        Stage.Clock.SetNow(new(2026, 3, 5, 0, 0, 1, TimeSpan.Zero));
        PlayFrame();
        Assert.Equal(2, quests.GetCurrentDailyQuest().Count);
        // The new quests arrive in an open list, so they already count as seen.
        Assert.False(quests.HasNewDailyQuest());
    }

    [Fact]
    public void ActivityIsShownUntilItEnds()
    {
        StartOnMap();
        // Waits until the map's own request for the server time has ended.
        PlayFor(3);
        var activities = Player.CurrentActivityData;
        activities.ActivityData.Activities["race"] = new()
        {
            activityType = "Level", StartText = "2026-03-01 00:00:00", EndText = "2026-03-08 00:00:00", SrartVersionCode = 0, EndVersionCode = 9,
        };
        // Five seconds before EndText. The time left is given in whole seconds: 4.9 is reported as
        // 5 after the first 0.1 seconds, and 1.7 as 2 after another 3.2.
        Stage.Clock.ServerNow = new(2026, 3, 7, 23, 59, 55, TimeSpan.Zero);
        activities.ServerTimeSynchroed = true;
        var home = AddHome([]);
        PlayFor(0.1f);
        Assert.True(activities.IsShown(ActivityEnum.Level));
        Assert.Equal(1, activities.ActivitysNum);
        Assert.Equal(5, activities.GetSecondsLeft(ActivityEnum.Level));

        PlayFor(3.2f);
        Assert.Equal(2, activities.GetSecondsLeft(ActivityEnum.Level));
        // By now 6.3 seconds have passed, more than the five that were left.
        PlayFor(3);
        Assert.False(activities.IsShown(ActivityEnum.Level));
    }

    /// <summary>Until the server time is known, the next popup is shown instead.</summary>
    [Theory]
    [InlineData(true, "reward")]
    [InlineData(false, "quests")]
    public void RewardOfAnActivityWaitsForTheServerTime(bool isTimeKnown, string popup)
    {
        StartOnMap();
        // Makes the hint for the quests due, so that there is a popup to fall back on when the
        // reward has to wait.
        Player.GuideData.Quests.Value = false;
        Player.GuideData.ButterflyEnterBtnClicked.Value = true;
        SetNewestLevel(28);
        // Seven wins have passed the step at 5, whose reward is unpaid.
        AddRace(7);
        Player.CurrentActivityData.ServerTimeSynchroed = isTimeKnown;
        // The order of the steps decides: with the time known, the reward comes before the quests,
        // which are due in both cases.
        Assert.Equal(popup, ArrivalPopups.All.First(static step => step.IsDue).Name);
    }

    /// <summary>The rewards of reached steps are shown one after the other. Then the panel shows the next step, until all are reached.</summary>
    [Theory]
    [InlineData(3, 0, "3 wins", "5 wins")]
    [InlineData(12, 2, "12 wins", "20 wins")]
    [InlineData(20, 3, "All done!", null)]
    public void RacePanelShowsRewardsAndTheNextStep(int wins, int rewards, string player, string? next)
    {
        StartOnMap();
        AddRace(wins);
        Player.CurrentActivityData.ServerTimeSynchroed = true;
        var canvas = Stage.World.FindDeep<MapActivityCanvas>()!;
        canvas.ShowPanel(ActivityEnum.Level, isAutomatic: true);
        var shownRewards = 0;
        // Opened automatically, the panel pays one reward after the other and then closes by
        // itself, which ends the loop. With 12 wins it pays the steps at 5 and 10, and with 3 wins
        // none.
        while (canvas.isShowing)
        {
            if (CurrentDialog is ActivitysRewardDialog reward)
            {
                shownRewards++;
                reward.Close();
            }
            PlayFor(0.5f);
        }
        // Opened by hand, the panel stays, so its texts can be read after the rewards have been
        // paid.
        canvas.ShowPanel(ActivityEnum.Level, isAutomatic: false);
        PlayFor(2);
        var track = Stage.World.FindDeep<RaceTrack>()!;
        Assert.Equal(rewards, shownRewards);
        Assert.Equal(player, track.Find("Wins")!.FindDeep<Label>()!.Text);
        // After the last step there is no label at all, hence the null in the third case.
        Assert.Equal(next, track.Find("Next")!.FindDeep<Label>()?.Text);
        Assert.Equal(rewards, track.Children.Count(static step => step.FindDeep("Claimed") is not null));
    }

    /// <summary>A player who was away when the race ended gets the rewards, but no button to play on.</summary>
    [Fact]
    public void EndedRaceOnlyPaysRewards()
    {
        StartOnMap();
        AddRace(12);
        // A week after the race's EndText, with the rewards for 5 and 10 still unpaid.
        Stage.Clock.ServerNow = new(2027, 1, 8, 0, 0, 0, TimeSpan.Zero);
        Player.CurrentActivityData.ServerTimeSynchroed = true;
        var canvas = Stage.World.FindDeep<MapActivityCanvas>()!;
        canvas.ShowPanel(ActivityEnum.Level, isAutomatic: true);
        PlayFor(0.5f);
        while (canvas.isShowing)
        {
            (CurrentDialog as ActivitysRewardDialog)?.Close();
            // Notes the texts in each round. The same pair can be read several times while a
            // reward is open, so repeats are dropped before the comparison.
            shown.Add($"{canvas.Node.FindDeep("Clock")!.FindDeep<Label>()!.Text}, {canvas.Node.FindDeep("Next")!.FindDeep<Label>()!.Text}");
            Assert.Null(canvas.Node.FindDeep("Go"));
            PlayFor(0.5f);
        }
        Assert.Equal(["Finished, 5 wins", "Finished, 10 wins"], shown.Distinct());
    }

    /// <summary>The race's panel can open to pay a reward before its introduction was shown.</summary>
    [Fact]
    public void SeenRaceIsNotIntroducedAgain()
    {
        StartOnMap();
        AddRace(0);
        var activities = Player.CurrentActivityData;
        activities.ServerTimeSynchroed = true;
        var race = activities.ActivityData.Activities["race"].SelfProgress;
        race.showIcon = true;
        // AddRace marks the race as introduced, which has to be undone for the introduction to be
        // due.
        race.IsIntroduced = false;
        var introduction = ArrivalPopups.All.Single(static step => step.Name == "Level");
        Assert.True(introduction.IsDue);
        Stage.World.FindDeep<MapActivityCanvas>()!.ShowPanel(ActivityEnum.Level, isAutomatic: false);
        // Showing the panel is enough to mark the race as introduced, although the popup itself
        // never ran.
        Assert.False(introduction.IsDue);
    }

    /// <summary>Adds a race with steps at 5, 10 and 20 wins, none of which has been paid.</summary>
    private static void AddRace(int wins)
    {
        var race = new ActivityItemData
        {
            activityType = "Level", StartText = "2026-01-01", EndText = "2027-01-01", EndVersionCode = int.MaxValue,
            gearItems = [.. ((int[])[5, 10, 20]).Select(static count => new ActivityItemGearData { gearType = count, TargetCount = count, RewardCount1 = 10 })],
        };
        // Adds the wins one at a time through the game's own method, so the progress is recorded
        // as it is in play.
        for (var i = 0; i < wins; i++) race.IncreaseProgress(ActivityEnum.Level, 1);
        // Keeps the introduction from being due, so that tests about rewards and other popups
        // don't meet it first.
        race.SelfProgress.IsIntroduced = true;
        Player.CurrentActivityData.ActivityData.Activities["race"] = race;
    }

    [Fact]
    public void PanelsOfActivitiesWaitForEachOther()
    {
        StartOnMap();
        var createdPanels = new List<string>();
        Node CreatePanel(string name)
        {
            createdPanels.Add(name);
            return new Node(name);
        }
        // The factories record their names, so the list shows which panels were really created and
        // in which order.
        var canvas = new MapActivityCanvas
        {
            PanelFactories = new Dictionary<ActivityEnum, Func<Node>>
            {
                [ActivityEnum.Coin] = () => CreatePanel("coin"), [ActivityEnum.Level] = () => CreatePanel("level"),
                [ActivityEnum.Rank] = () => CreatePanel("rank"),
            },
        };
        Stage.World.Add(new Node { Components = [canvas] });
        Player.CurrentActivityData.ServerTimeSynchroed = false;
        // Creates nothing, because the coin panel needs the server's time. The rank panel on the
        // next line opens without it.
        canvas.ShowPanel(ActivityEnum.Coin, isAutomatic: false);
        canvas.ShowRankPanel();
        canvas.ClosePanel();
        Player.CurrentActivityData.ServerTimeSynchroed = true;
        canvas.ShowPanel(ActivityEnum.Coin, isAutomatic: true);
        // The coin panel is still open, so this request waits until that one is closed.
        canvas.ShowPanel(ActivityEnum.Level, isAutomatic: true);
        Assert.Equal(["rank", "coin"], createdPanels);

        canvas.ClosePanel();
        Assert.Equal(["rank", "coin", "level"], createdPanels);
        canvas.ClosePanel();
        Assert.False(canvas.isShowing);
    }

    private static void StartOnMap()
    {
        StartGame();
        OpenMap();
        PlayFor(2);
        // The arrival itself may have brought up a popup. It is closed so that the test starts
        // with a free map.
        Dialogs.CloseCurrentDialog();
        PlayFor(1);
    }

    private static MapSlideButton AddHome(ArrivalPopup[] popups)
    {
        // The new button gets a canvas of its own, so its state doesn't mix with that of the map's
        // canvas.
        var canvas = new MapActivityCanvas();
        var home = new MapSlideButton { mapActivityCanvas = canvas, Popups = popups };
        Stage.World.Add(new Node { Components = [canvas, home] });
        return home;
    }

    /// <summary>Replaces the tabs of the map.</summary>
    private static MapSidebar AddSidebar(params int[] numbers)
    {
        // Removes the old bar at once rather than later, so that it can't react to events beside
        // the new one.
        Stage.World.FindDeep<MapSidebar>()!.Node.DestroyNow();
        var bar = new MapSidebar { Tabs = [.. numbers.Select(static number => new MapTab(number, $"{number}", null, static () => new Node("Panel")))] };
        Stage.World.FindDeep<MapView>()!.Node.Add(MapSidebar.Create(bar));
        PlayFrame();
        return bar;
    }
}
