/*
 * Plays through the quest panel, the event panel, their notices, badges and reward dialogs in a
 * running game. The constructor starts the game, and the tests then raise progress through the
 * quest manager, add a panel to the dialogs' node and let some time pass before they look at its
 * rows. Rewards are checked twice over: the balance rises at once, while CoinFlight.HiddenCoins
 * holds the coins that are still to be shown. Several tests depend on exact delays, because taps
 * shortly after another tap are ignored.
 */
namespace Quillet.Tests.LiveOps;

/// <summary>The panels and notices of quests and events, with the shipped quests.</summary>
public class QuestPanelTests : GameTest
{
    private static EventQuestManager Quests => AppFacade.Instance.GetEventQuestManager;
    private static Node Overlay => Dialogs.Node;

    public QuestPanelTests() => StartGame();

    private static void UnlockDailyPuzzle()
    {
        SetNewestLevel(DailyPuzzle.UnlockLevel);
    }

    [Fact]
    public void FinishedQuestIsAnnouncedAndPaidOnce()
    {
        for (var i = 0; i < 3; i++) Quests.AddItemNum(Const.EventQuestType.LEVEL, 1);
        PlayFor(1);
        Assert.Equal("Quest complete!\n3 levels won!", Stage.World.FindDeep("Notice")!.FindDeep<Label>()!.Text);

        Overlay.Add(QuestPanel.Create());
        PlayFor(0.2f);
        var coins = Player.CurrencyData.CurrentBalance;
        var claimButton = Overlay.FindDeep<QuestRow>()!.Button;
        // The claim takes the quest off the list, so its reward has to be read before the button
        // is pressed. Key "0" holds the coins.
        var reward = Quests.GetCurrentDailyQuest().Concat(Quests.GetDailyQuest())
            .First(static quest => quest.EventQuestItemFinished()).GetRewarDictionary()["0"];
        // Only the first of the five presses may pay.
        for (var i = 0; i < 5; i++) claimButton.Press();
        Assert.Equal(coins + reward, Player.CurrencyData.CurrentBalance);
        Assert.Equal(reward, CoinFlight.HiddenCoins);
        // The next quest's row has replaced the claimed one, so the same place now holds a
        // different button.
        Assert.NotSame(claimButton, Overlay.FindDeep<QuestRow>()!.Button);

        // When the reward's dialog closes, all coins are shown.
        PlayFor(1);
        Assert.True(Dialogs.IsDialogShowing(DialogType.ActivityReward));
        Dialogs.CloseCurrentDialog();
        PlayFor(1);
        Assert.Equal(0, CoinFlight.HiddenCoins);
    }

    /// <summary>On the map the notice comes after the win dialog. The player may have claimed the reward in the quests' tab by then.</summary>
    [Fact]
    public void ClaimedQuestIsNotAnnounced()
    {
        // While this flag is set the notice is held back, which leaves time to claim the reward
        // first.
        StaticUI.Instance.isWinDialogShowing = true;
        for (var i = 0; i < 3; i++) Quests.AddItemNum(Const.EventQuestType.LEVEL, 1);
        // The lists are copied because claiming a quest changes them.
        foreach (var quest in Quests.GetCurrentDailyQuest().Concat(Quests.GetDailyQuest()).ToList()) quest.ClickGetReward();
        PlayFor(1);
        Dialogs.CloseCurrentDialog();
        StaticUI.Instance.isWinDialogShowing = false;
        PlayFor(1);
        // The notice's node exists even when nothing is announced, so its position has to tell
        // that it didn't come.
        Assert.True(Stage.World.FindDeep("Notice")!.Y > 0);
    }

    [Fact]
    public void WinsAndCombosCountForQuests()
    {
        for (var i = 0; i < 2; i++) Player.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        // The second argument is the kind of combo here, not an amount: the quest counts 1,
        // whatever the number behind Amazing is.
        Player.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Combo, (int)ComboTypeName.Amazing);
        var counted = Quests.GetDailyQuest().Where(static quest => quest.CurrentSubTaskFinishCount > 0);
        Assert.Equal(["LEVEL 2", "Amazing 1"], counted.Select(static quest => $"{quest.ImageName} {quest.CurrentSubTaskFinishCount}"));
    }

    [Fact]
    public void HardQuestsAreMarked()
    {
        // This has to be set before the panel is created, as the test looks at the rows made from
        // it.
        Quests.GetCurrentDailyQuest()[1].DifficultDegree = EventQuestItem.DifficultyDegree.Special;
        Overlay.Add(QuestPanel.Create());
        PlayFor(0.2f);
        // The first row's parent holds all rows, so its children give them in order. The second
        // one belongs to the quest changed above.
        var rows = Overlay.FindDeep<QuestRow>()!.Parent!.Children.OfType<QuestRow>();
        Assert.Equal([false, true], rows.Take(2).Select(static row => row.Children.OfType<Badge>().Any(static badge => badge.Text == "Hard")));
    }

    [Fact]
    public void QuestsAreNotAnnouncedBeforeTheirTutorial()
    {
        Player.GuideData.Quests.Value = false;
        for (var i = 0; i < 3; i++) Quests.AddItemNum(Const.EventQuestType.LEVEL, 1);
        PlayFor(1);
        Assert.Equal("", Stage.World.FindDeep("Notice")!.FindDeep<Label>()!.Text);
        // The badge still shows the finished quest; only the notice waits for the tutorial.
        Assert.Equal("!", QuestWindow.GetBadgeText());
    }

    [Fact]
    public void CollectedCoinsFlyAndThenTheDialogCloses()
    {
        Dialogs.ShowDialog(DialogType.ActivityReward, DialogShow.STACK,
            new DialogData { RewarDictionary = new() { ["0"] = 7, ["6"] = 1 }, RewardDes = "Well done" });
        // All 7 coins are hidden as soon as the dialog opens. The single item under "6" doesn't
        // count as a coin.
        Assert.Equal(7, CoinFlight.HiddenCoins);
        // The coins fly, and then the dialog closes by itself.
        PlayFor(2.4f);
        Assert.InRange(CoinFlight.HiddenCoins, 1, 6);
        PlayFor(1.5f);
        Assert.Equal(0, CoinFlight.HiddenCoins);
        Assert.False(Dialogs.IsDialogShowing());
    }

    /// <summary>A tap ends the animation and closes the dialog, but not the second click of a double click.</summary>
    [Fact]
    public void TapEndsTheAnimationOfCoins()
    {
        var gift = Dialogs.Open(new GiftShowDialog([new Prize(PrizeKind.Coins, 10)]));
        PlayFor(0.6f);
        var claimButton = GetScreenPosition(gift.Node.FindDeep("Claim")!);
        // The first tap ends the animation. The second comes 0.25 s later and is ignored as part
        // of a double click. The third, 0.5 s after the first, closes the dialog.
        foreach (var (delay, isShown) in new[] { (0, true), (0.25f, true), (0.25f, false) })
        {
            PlayFor(delay);
            Tap(claimButton);
            Assert.Equal(isShown, gift.isShowing);
        }
        PlayFor(0.5f);
        Assert.Equal(0, CoinFlight.HiddenCoins);
    }

    /// <summary>The next quest takes the place of the claimed one. A second tap there must not press its button, which leaves the map.</summary>
    [Fact]
    public void ClosingARewardWithADoubleClickPressesNothingBelow()
    {
        for (var i = 0; i < 3; i++) Quests.AddItemNum(Const.EventQuestType.LEVEL, 1);
        Overlay.Add(QuestPanel.Create());
        PlayFor(0.2f);
        // The position is kept instead of the button, since the row is replaced and all later taps
        // must hit the same spot.
        var claimButton = GetScreenPosition(Overlay.FindDeep<QuestRow>()!.Button);
        Tap(claimButton);
        PlayFor(0.6f);
        var nextButton = Overlay.FindDeep<QuestRow>()!.Button;
        var clicks = 0;
        // The real action would leave the map, so it's replaced by a counter.
        nextButton.Click = () => clicks++;
        Tap(claimButton);
        Assert.False(Dialogs.IsDialogShowing());

        PlayFor(0.25f);
        // The button is already front-most here. The tap that follows is therefore ignored because
        // it comes 0.25 s after the closing one, not because something covers the button.
        Assert.Equal(nextButton, Picking.FindFrontMost(claimButton));
        Tap(claimButton);
        Assert.Equal(0, clicks);

        PlayFor(0.2f);
        // 0.45 s after the dialog closed the button works again.
        Tap(claimButton);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void EventsAreListedFromTheNextLevelOn()
    {
        Player.LevelData.UnlockedSubWorld = 1;
        Player.LevelData.UnlockedLevel = 2;
        Quests.RefreshItem();
        // The three events already exist at this level, but the panel lists them only one level
        // later.
        Assert.Equal(3, Quests.CountEvents());
        Assert.Empty(EventPanel.VisibleQuests);

        Overlay.Add(EventQuestWindow.Create());
        PlayFor(0.2f);
        Assert.Null(Overlay.FindDeep("Events")); // no button while the panel is empty
        Player.LevelData.UnlockedLevel++;
        // The level alone doesn't update the window. This event makes it show the button and count
        // again.
        EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
        Assert.Equal("3", ((SideButton)Overlay.FindDeep("Events")!).BadgeText);

        Overlay.Add(EventPanel.Create());
        PlayFor(0.2f);
        Assert.Equal(["Win 5 levels", "Find 6 bonus words", "Win 10 levels"], EventPanel.VisibleQuests.Select(static quest => quest.DES));

        // An event expires while the panel is open.
        Quests.GetCurrentItem()["0"].StartText = "";
        PlayFor(1.5f);
        // The first row now belongs to the event that was second in the list.
        Assert.Equal("Find 6 bonus words", Overlay.FindDeep<QuestRow>()!.FindDeep("Des") is Label text ? text.Text : "");
    }

    [Fact]
    public void PanelOfTheShopBonusLeadsToTheShop()
    {
        OpenMap();
        var activities = Player.CurrentActivityData;
        // The bonus starts at level 1 and has no practical upper limit for the version, so neither
        // of them rules it out.
        activities.ChangeActivityData(new()
        {
            Activities =
            {
                ["bonus"] = new()
                {
                    activityType = $"{ActivityEnum.Coin}", StartText = "2026-03-01Z", EndText = "2026-03-08Z", Tags = Const.DefaultTag,
                    StartLevel = 1, EndVersionCode = int.MaxValue, gearItems = [new() { gearType = 1, TargetCount = 2 }],
                },
            },
        });
        activities.ServerTimeSynchroed = true;
        SceneComponents.Find<MapActivityCanvas>()!.ShowPanel(ActivityEnum.Coin, isAutomatic: false);
        PlayFor(1);
        Tap(SceneComponents.Find<CoinsPanel>()!.Node.FindDeep("Go")!);
        PlayUntil(static () => CurrentDialog is StoreDialog);
    }

    [Fact]
    public void UnclaimedRewardIsShownFirst()
    {
        UnlockDailyPuzzle();
        Quests.RefreshItem();
        Overlay.Add(EventQuestWindow.Create());
        // The last quest is taken on purpose: it can only reach the top because its reward is
        // unclaimed.
        var quest = EventPanel.VisibleQuests.Last();
        quest.addSubTaskCount(quest.totalSubTaskCount);
        EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
        // An unclaimed reward shows "!" in place of the number of events.
        Assert.Equal("!", ((SideButton)Overlay.FindDeep("Events")!).BadgeText);
        var panel = Overlay.Add(EventPanel.Create());
        PlayFor(0.2f);
        // The reward is above the daily puzzle, which otherwise comes first.
        var row = panel.FindDeep<QuestRow>()!;
        Assert.Equal(quest.DES, ((Label)row.FindDeep("Des")!).Text);
        // A greater Y is higher on the screen.
        Assert.True(row.WorldPosition.Y > panel.FindDeep("Daily")!.WorldPosition.Y);
    }

    [Fact]
    public void DailyPuzzleIsListedOnceItIsUnlocked()
    {
        // There is no row at all while the puzzle is locked.
        Assert.Null(DailyRow.Create());
        UnlockDailyPuzzle();
        Overlay.Add(EventQuestWindow.Create());
        Overlay.Add(EventPanel.Create());
        PlayFor(0.2f);
        // The badge counts the daily puzzle as one more entry beside the visible events.
        Assert.Equal($"{EventPanel.VisibleQuests.Count() + 1}", ((SideButton)Overlay.FindDeep("Events")!).BadgeText);
        Assert.Equal("New", Overlay.FindDeep("Daily")!.FindDeep<Badge>()!.FindDeep<Label>()!.Text);
        Overlay.FindDeep("Daily")!.FindDeep<Button>()!.Press();
        PlayUntilScene(SceneNames.Daily);
    }
}
