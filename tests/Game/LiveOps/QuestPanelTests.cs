namespace Quillet.Tests.LiveOps;

/// <summary>What players see of quests, with the quests that ship.</summary>
public class QuestPanelTests : GameTest
{
    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static EventQuestManager Quests => AppFacade.Instance.GetEventQuestManager;
    private static Node Overlay => DialogController.instance!.Node;

    public QuestPanelTests() => StartGame();

    [Fact]
    public void AFinishedQuestSaysSoAndPaysAtTheClick()
    {
        for (var i = 0; i < 3; i++) Quests.AddItemNum(Const.EventQuestType.LEVEL, 1);
        PlayFor(1);
        Assert.Equal("Quest complete!\n3 levels won!", Stage.World.FindDeep("Notice")!.FindDeep<Label>()!.Text);

        Overlay.Add(QuestPanel.Create());
        PlayFor(0.2f);
        var (coins, claim) = (Player.CurrencyData.CurrentBalance, Overlay.FindDeep<QuestRow>()!.Button);
        var reward = Quests.GetCurrentDailyQuest().Concat(Quests.GetDailyQuest())
            .First(static quest => quest.EventQuestItemFinished()).GetRewarDictionary()["0"];
        for (var i = 0; i < 5; i++) claim.Press();
        Assert.Equal((coins + reward, reward), (Player.CurrencyData.CurrentBalance, CoinFlight.HiddenCoins));
        Assert.NotSame(claim, Overlay.FindDeep<QuestRow>()!.Button);

        // Whichever way the dialog goes, the balance is right then.
        PlayFor(1);
        Assert.True(DialogController.instance!.IsDialogShowing(DialogType.ActivityReward));
        DialogController.instance.CloseCurrentDialog();
        PlayFor(1);
        Assert.Equal(0, CoinFlight.HiddenCoins);
    }

    /// <summary>On the map they are told after a win, and may be quicker at its tab.</summary>
    [Fact]
    public void WhoHasTakenTheRewardIsNotToldThatTheQuestIsComplete()
    {
        StaticUI.Instance.isWinDialogShowing = true;
        for (var i = 0; i < 3; i++) Quests.AddItemNum(Const.EventQuestType.LEVEL, 1);
        foreach (var quest in Quests.GetCurrentDailyQuest().Concat(Quests.GetDailyQuest()).ToList()) quest.ClickGetReward();
        PlayFor(1);
        DialogController.instance!.CloseCurrentDialog();
        StaticUI.Instance.isWinDialogShowing = false;
        PlayFor(1);
        Assert.True(Stage.World.FindDeep("Notice")!.Y > 0);
    }

    [Fact]
    public void AHardQuestIsMarked()
    {
        Quests.GetCurrentDailyQuest()[1].DifficultDegree = EventQuestItem.DifficultyDegree.Special;
        Overlay.Add(QuestPanel.Create());
        PlayFor(0.2f);
        var rows = Overlay.FindDeep<QuestRow>()!.Parent!.Children.OfType<QuestRow>();
        Assert.Equal([false, true], rows.Take(2).Select(static row => row.Children.OfType<Badge>().Any(static badge => badge.Text == "Hard")));
    }

    [Fact]
    public void WhoDoesNotKnowQuestsIsNotToldThatOneIsDoneButFindsItsReward()
    {
        Player.GuideData.Quests.Value = false;
        for (var i = 0; i < 3; i++) Quests.AddItemNum(Const.EventQuestType.LEVEL, 1);
        PlayFor(1);
        Assert.Equal(("", "!"), (Stage.World.FindDeep("Notice")!.FindDeep<Label>()!.Text, QuestWindow.GetBadgeText()));
    }

    [Fact]
    public void CollectedCoinsFlyAndThenTheDialogCloses()
    {
        DialogController.instance!.ShowDialog(DialogType.ActivityReward, DialogShow.STACK,
            new DialogData(new() { ["0"] = 7, ["6"] = 1 }, "Well done", 1, null, 0));
        Assert.Equal(7, CoinFlight.HiddenCoins);
        // Nothing more has to be clicked.
        PlayFor(2.4f);
        Assert.InRange(CoinFlight.HiddenCoins, 1, 6);
        PlayFor(1.5f);
        Assert.Equal((0, false), (CoinFlight.HiddenCoins, DialogController.instance.IsDialogShowing()));
    }

    /// <summary>A second click on the button is none.</summary>
    [Fact]
    public void WhoeverWaitsForCoinsCanTapThemHome()
    {
        var gift = DialogController.instance!.Open(new GiftShowDialog([new Prize(PrizeKind.Coins, 10)]));
        PlayFor(0.6f);
        var claim = GetScreenPosition(gift.Node.FindDeep("Claim")!);
        foreach (var (after, shown) in new[] { (0, true), (0.25f, true), (0.25f, false) })
        {
            PlayFor(after);
            Tap(claim);
            Assert.Equal(shown, gift.isShowing);
        }
        PlayFor(0.5f);
        Assert.Equal(0, CoinFlight.HiddenCoins);
    }

    /// <summary>The next quest stands in the place of the one that was paid, and its button leads away from the map.</summary>
    [Fact]
    public void WhoTapsTheRewardAwayTwicePressesNothingBelowIt()
    {
        for (var i = 0; i < 3; i++) Quests.AddItemNum(Const.EventQuestType.LEVEL, 1);
        Overlay.Add(QuestPanel.Create());
        PlayFor(0.2f);
        var claim = GetScreenPosition(Overlay.FindDeep<QuestRow>()!.Button);
        Tap(claim);
        PlayFor(0.6f);
        var (next, pressed) = (Overlay.FindDeep<QuestRow>()!.Button, 0);
        next.Click = () => pressed++;
        Tap(claim);
        Assert.False(DialogController.instance!.IsDialogShowing());
        PlayFor(0.25f);
        Assert.Equal(next, Picking.FrontMost(claim));
        Tap(claim);
        Assert.Equal(0, pressed);
        PlayFor(0.2f);
        Tap(claim);
        Assert.Equal(1, pressed);
    }

    [Fact]
    public void EventsAreListedALevelAfterTheyCame()
    {
        (Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = (1, 2);
        Quests.RefreshItem();
        Assert.Equal(3, Quests.GetEventNum());
        Assert.Empty(EventPanel.VisibleQuests);
        Overlay.Add(EventQuestWindow.Create());
        PlayFor(0.2f);
        Assert.Null(Overlay.FindDeep("Events")); // no door to an empty panel
        Player.LevelData.UnlockedLevel++;
        EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
        Assert.Equal("3", ((SideButton)Overlay.FindDeep("Events")!).BadgeText);
        Overlay.Add(EventPanel.Create());
        PlayFor(0.2f);
        Assert.Equal(["Win 5 levels", "Find 6 bonus words", "Win 10 levels"], EventPanel.VisibleQuests.Select(static quest => quest.DES));

        // One runs out while the player looks at it.
        Quests.GetCurrentItem()["0"].CreatTime = "";
        PlayFor(1.5f);
        Assert.Equal("Find 6 bonus words", Overlay.FindDeep<QuestRow>()!.FindDeep("Des") is Label text ? text.Text : "");
    }

    [Fact]
    public void AnEventsRewardWaitsInSight()
    {
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(DailyPuzzle.UnlockLevel);
        Quests.RefreshItem();
        Overlay.Add(EventQuestWindow.Create());
        var quest = EventPanel.VisibleQuests.Last();
        quest.addSubTaskCount(quest.totalSubTaskCount);
        EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
        Assert.Equal("!", ((SideButton)Overlay.FindDeep("Events")!).BadgeText);
        var panel = Overlay.Add(EventPanel.Create());
        PlayFor(0.2f);
        // Above the day's puzzle, which is first otherwise.
        var row = panel.FindDeep<QuestRow>()!;
        Assert.Equal(quest.DES, ((Label)row.FindDeep("Des")!).Text);
        Assert.True(row.WorldPosition.Y > panel.FindDeep("Daily")!.WorldPosition.Y);
    }

    [Fact]
    public void TheDaysPuzzleIsAnEventOnceItIsOpen()
    {
        Assert.Null(DailyRow.Create());
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(DailyPuzzle.UnlockLevel);
        Overlay.Add(EventQuestWindow.Create());
        Overlay.Add(EventPanel.Create());
        PlayFor(0.2f);
        Assert.Equal($"{EventPanel.VisibleQuests.Count() + 1}", ((SideButton)Overlay.FindDeep("Events")!).BadgeText);
        Assert.Equal("New", Overlay.FindDeep("Daily")!.FindDeep<Badge>()!.FindDeep<Label>()!.Text);
        Overlay.FindDeep("Daily")!.FindDeep<Button>()!.Press();
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Daily);
    }
}
