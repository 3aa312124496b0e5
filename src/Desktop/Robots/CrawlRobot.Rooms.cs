using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// The rooms (scenes, levels, pages and dialogs) that the robot tests, and how it gets to each.
internal sealed partial class CrawlRobot
{
    private const int Level = 100;

    /// <summary>The time to get into a room, in seconds of the game.</summary>
    private const float MaxEnterDuration = 600;

    /// <param name="Meanwhile">An event just before each press, such as the last word of a level, midnight, or a change of the scene.</param>
    private sealed record Room(string Name, Func<CrawlRobot, IEnumerator<Wait>> Enter, Action? Meanwhile = null)
    {
        /// <summary>Whether the room belongs to the short run of the tests.</summary>
        public bool IsShort { get; init; }

        /// <summary>Whether the room is a dialog or a page over another room. The robot has left it when that closes.</summary>
        public bool IsPopup { get; init; }

        /// <summary>What must be true after <see cref="Meanwhile"/> in the end, whatever was pressed.</summary>
        public Func<bool>? IsExpectedResult { get; init; }
    }

    /// <summary>
    /// Dialogs that aren't opened directly: one closes when the service answers, one ends the game, and the dictionary needs words, so a button
    /// in a level opens it.
    /// </summary>
    private static readonly DialogType[] SkippedDialogs =
        [DialogType.WaitDialog, DialogType.QuitDialog, DialogType.DictionaryDialog, DialogType.DictionaryListDialog];
    /// <summary>Dialogs that show something of the level below them.</summary>
    private static readonly DialogType[] DialogsOverALevel = [DialogType.ExtraWord, DialogType.AnswerDialog];

    /// <summary>The pages over the islands or a level. The other pages are separate rooms.</summary>
    private static readonly string[] Pages =
    [
        "UITileGameNewStart", "UITileRules", "UITileMapReplayPopup", "UITileGameAllLevelFinish", "UITileGameAllLevelFinish_3D",
        "UITileGameGuideGiftClear", "UITileStamina", "UITilePropShop",
        "UITilePropPack", "UITilePropPack_3D", "UITileWatchAds", "UITileGameReward", "UITileGameExit", "UITileGameFail",

    ];

    /// <summary>Dialogs that have no <see cref="DialogType"/>, because only one place in the code creates them.</summary>
    private static readonly (string Name, Func<Dialog> Create)[] DialogsWithoutTemplate =
    [
        ("GardenTip", static () => new ButterflyUnlockTipDialog(20)), ("GardenOpen", static () => new ButterflyUnlockDialog()),
        ("GiftShow", static () => new GiftShowDialog([new(PrizeKind.Coins, 10)])),
        ("OurPage", static () => new WinParentVhildSuitDialog("https://example.org")), ("NewWords", static () => new NewPassphraseDialog(static () => { })),
        ("WhoseGame", static () => new WhoseGameDialog(static _ => { })),

    ];

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    private static readonly Room[] AllRooms =
    [
        new("road", static robot => robot.OpenLevel(Level)) { IsShort = true },
        new("map", static robot => robot.GoToMap()) { IsShort = true },
        new("bonus-words", static robot => robot.FindBonusWords()),
        new("won", static robot => robot.WinWordLevel()) { IsPopup = true },
        new("title", static _ => GoTo(SceneNames.Login)),
        new("full-map", static robot => robot.FillMap()),
        new("first-map", static robot => robot.ShowFirstLesson()),
        new("friends", static robot => robot.FillInbox()),
        new("map-in-tournament", static robot => robot.GoToMapOn(DayOfWeek.Thursday)),
        new("map-in-nights", static robot => robot.GoToMapOn(10, 24)),
        new("map-in-holiday", static robot => robot.GoToMapOn(12, 24)),
        // Other activities and offers run in each week of the month.
        .. new[] { 3, 10, 17, 24 }.Select(static day => new Room($"map-on-{day}", robot => robot.GoToMapOn(Stage.Clock.UtcNow.Month, day))),
        new("daily", static robot => robot.PlayDaily()),
        new("won-daily", static robot => robot.WinDaily()) { IsPopup = true },
        new("calendar", static _ => OpenCalendar()),
        new("gardens", static _ => GoTo(SceneNames.ButterflyMap)),
        CreateLevelRoom("garden", "b2-4"),
        new("lost-garden", static robot => robot.LoseGarden()) { IsShort = true },
        new("retry-garden", static robot => robot.GiveUpGarden()),
        new("nights", static robot => robot.GoToNights()),
        CreateLevelRoom("night", "h2-4"),
        new("journey", static robot => robot.GoToPostcards()),
        CreateLevelRoom("postcard", "p1-4"),
        new("won-postcard", static robot => robot.WinPostcard()) { IsPopup = true },
        new("tournament", static robot => robot.GoToTournament()),
        .. SideGame.Shipped.Select(static game => new Room($"{game.Name}-lesson", _ => OpenFirstLevel(game.Name))),
        .. SideGame.Shipped.Select(static game => new Room($"{game.Name}-islands", robot => robot.GoToIslands(game))),
        .. SideGame.Shipped.Select(static game => CreateLevelRoom(game.Name, $"{game.Name}-12")),
        .. SideGame.Shipped.Select(static game => new Room($"won-{game.Name}", robot => robot.WinLevel($"{game.Name}-12")) { IsPopup = true }),
        new("gifts-on-islands", static robot => robot.ReachGifts()),
        new("endless", static robot => robot.PlayEndless()) { IsShort = true },
        .. Enum.GetValues<SlotFullPageMode>().Select(static mode => new Room($"question-{mode}", robot => robot.AskToPlayOn(mode)) { IsPopup = true }),
        .. Pages.Select(static page => new Room(page, robot => robot.ShowPage(page)) { IsPopup = true }),
        .. DialogTemplates.All.Keys.Except(SkippedDialogs).Order()
            .Select(static dialogType => new Room($"{dialogType}", robot => robot.Show(dialogType)) { IsPopup = true }),
        .. DialogsWithoutTemplate.Select(static one => new Room(one.Name, robot => robot.Show(one.Create)) { IsPopup = true }),

        new("last-word", static robot => robot.OpenLevel(Level), static () => FindRemainingWords()) { IsExpectedResult = static () => CanTapNext },
        new("leaving-road", static robot => robot.OpenLevel(Level), static () => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map))
        {
            IsExpectedResult = static () => Stage.Scenes.Active == SceneNames.Map,
        },
        new("leaving-map", static robot => robot.GoToMap(), static () => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Play))
        {
            IsExpectedResult = static () => Stage.Scenes.Active != SceneNames.Map,
        },
        new("midnight", static robot => robot.GoToMap(), SkipToMidnight),
        new("midnight-daily", static robot => robot.GoThrough("Daily"), SkipToMidnight),
    ];

    private static Room CreateLevelRoom(string name, string level) => new(name, robot => robot.OpenLevel(level));

    /// <summary>Waits for the service or a background thread in real time, because these don't speed up with the game.</summary>
    private IEnumerator<Wait> WaitForService(string what, Func<bool> condition)
    {
        for (var attemptsLeft = 20_000; !condition(); attemptsLeft--)
        {
            if (attemptsLeft == 0) HandleTimeout($"{what} did not come");
            Thread.Sleep(1);
            yield return Wait.Frame;
        }
    }

    /// <summary>Opens the first level of a puzzle game, with its lesson.</summary>
    private static IEnumerator<Wait> OpenFirstLevel(string game)
    {
        if (Stage.Scenes.Active == SceneNames.Tile) yield return Wait.For(GoTo(SceneNames.Map));
        TestLevel.Open($"{game}-1");
        yield return Wait.Seconds(4);
    }

    /// <summary>Opens a level without its lesson.</summary>
    private IEnumerator<Wait> OpenLevel(string level)
    {
        if (Stage.Scenes.Active == SceneNames.Tile) yield return Wait.For(GoTo(SceneNames.Map));
        TestLevel.Open(level);
        yield return Wait.Seconds(3);
        if (Puzzle.FindByLevelName(level) is SideGame)
            while (Hub.CurrentRun?.IsPlaying != true)
            {
                // A page with a gift may open first.
                yield return Wait.For(WaitForService(level, static () => Hub.CurrentRun?.IsPlaying == true || PuzzleRobot.FindContinueButton() is not null));
                if (PuzzleRobot.FindContinueButton() is { } next) yield return Wait.For(Tap(next));
                yield return Wait.For(WaitUntilIdle(null));
            }
        Master?.userGuide?.InitUserGuide(UserGuid.GuideType.None);
    }

    private IEnumerator<Wait> WinLevel(string level)
    {
        yield return Wait.For(OpenLevel(level));
        Hub.CurrentRun!.Win();
        yield return Wait.Seconds(2);
    }

    private static IEnumerator<Wait> GoTo(string scene)
    {
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(scene);
        yield return Wait.Seconds(3);
    }

    /// <summary>Taps a button on the map.</summary>
    private IEnumerator<Wait> GoThrough(string buttonName)
    {
        yield return Wait.For(GoToMap());
        yield return Wait.For(TapByName(buttonName));
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> WinWordLevel()
    {
        yield return Wait.For(OpenLevel(Level));
        yield return Wait.For(Win());
    }

    /// <summary>Goes to the map with as many buttons at its sides as possible: the full jar, a gift, a reward for wins and a sale.</summary>
    private IEnumerator<Wait> FillMap()
    {
        Player.PiggyBankData.CurrencyBalance = Player.PiggyBankData.Capacity;
        CPlayerPrefs.DeleteKey(PrefKeys.DailyRewardTime);
        for (var win = 0; win < 5; win++) DailyGiftButton.CountWin();
        Player.ShopData.LimitSaleIsActive = true;
        Player.ShopData.LimitSaleActiveTime = Stage.Clock.Now;
        yield return Wait.For(GoToMap());
    }

    /// <summary>Shows the first lesson of the map.</summary>
    private IEnumerator<Wait> ShowFirstLesson()
    {
        yield return Wait.For(GoToMap());
        Stage.World.FindDeep<MapSidebar>()!.Node.Parent!.Add(SubGuideScript.Create(static () => Stage.Screen.Size / 2));
    }

    /// <summary>Finds two bonus words, which fill the list that their button opens.</summary>
    private IEnumerator<Wait> FindBonusWords()
    {
        Player.PlayerData.Unlocked_ExtraWord = true;
        yield return Wait.For(OpenLevel(Level));
        foreach (var word in GetBonusWords(3).Take(2))
        {
            yield return Wait.For(Swipe(GetSwipePath(Master!.gamePtr.Wheel, word)));
            yield return Wait.Seconds(2);
        }
    }

    private IEnumerator<Wait> WinPostcard()
    {
        yield return Wait.For(OpenLevel("p1-4"));
        FindRemainingWords();
        yield return Wait.Seconds(6);
    }

    private IEnumerator<Wait> ReachGifts()
    {
        Hub.CanGuideActivityOpen = false;
        Hub.CanGuideQuickEnterLevel = false;
        AppFacade.Instance.ActivityManager.OpenTestWeek(SideGame.Shipped[0].PlayMode);
        Hub.CurLevel = Hub.MaxReachLevel = 12;
        yield return Wait.For(GoThrough("Journey"));
        if (Hub.CheckPointGifts() is [var next, ..]) Stage.World.FindDeep<JourneyMap>()?.ScrollTo(next, 0.1f);
    }

    /// <summary>Signs in, and fills the inbox with gifts of friends and rewards of the ranking.</summary>
    private IEnumerator<Wait> FillInbox()
    {
        yield return Wait.For(GoToMap());
        if (!AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn())
            AppFacade.Instance.GetFaceBookManager.OnLoginClick(new("Bee", Service.PlayerAppearance.GetPictureName(3)));
        if (!HasFriends())
        {
            // The map only searches for friends again after a pause.
            yield return Wait.Seconds(20);
            yield return Wait.For(GoToMap());
            yield return Wait.For(WaitForService("friends", HasFriends));
        }
        foreach (var friend in Social.listFriend.Keys.Concat(Social.FakeFriends.Keys).Take(3))
            AppFacade.Instance.GetFireBaseManager.SendNormalGift_OtherToMe(friend);
        Social.giftList.AddRange([new Service.Gift { id = "rank1", RankRewardGifts = "0:200" }, new Service.Gift { id = "rank2", RankRewardGifts = "1:2" }]);
        Social.SaveGiftList();
        yield return Wait.For(WaitForService("the gifts", static () => Social.FriendGifts.Unclaimed.Count > 0));
        yield return Wait.For(GoToMap());

        static bool HasFriends() => Social.FakeFriends.Count + Social.listFriend.Count > 0;
    }

    private IEnumerator<Wait> GoToMapOn(DayOfWeek day)
    {
        while (Stage.Clock.UtcNow.DayOfWeek != day) Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        yield return Wait.For(GoToMap());
    }

    private IEnumerator<Wait> GoToMapOn(int month, int day)
    {
        SkipToDate(month, day);
        Player.BigActivitysdata.RefreshStates();
        yield return Wait.For(WaitForService("the day", static () => Player.BigActivitysdata.Day == Stage.Clock.UtcNow.Date));
        yield return Wait.For(GoToMap());
    }

    private IEnumerator<Wait> PlayDaily()
    {
        yield return Wait.For(GoThrough("Daily"));
        // If today's puzzle was played already, the button opens the calendar.
        if (Stage.Scenes.Active != SceneNames.Daily) yield return Wait.For(GoTo(SceneNames.Daily));
    }

    private IEnumerator<Wait> WinDaily()
    {
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        yield return Wait.For(GoTo(SceneNames.Daily));
        yield return Wait.For(Expect("the puzzle", static () => Stage.Scenes.Active == SceneNames.Daily && HasLevelAppeared()));
        FindRemainingWords();
        yield return Wait.For(Expect("the win", static () => Stage.World.FindDeep<NewDailyWinDialog>() is not null));
        yield return Wait.Seconds(4);
    }

    private static IEnumerator<Wait> OpenCalendar()
    {
        Player.ProcessData.IntoMapShowDailyPanel = true;
        yield return Wait.For(GoTo(SceneNames.Map));
    }

    /// <summary>Sets the clock to the next midnight in the player's time zone.</summary>
    private static void SkipToMidnight() => Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1) - Stage.Clock.Now.TimeOfDay);

    /// <summary>Wins the level at once.</summary>
    private static void FindRemainingWords()
    {
        var game = Master!.gamePtr;
        while (game.FindAnUnSolvedAnswer() is not "" and var word && !game.IsGameFinish()) game.AnswerCheckQueue(word);
    }

    /// <summary>Loses a level of the gardens, and minimises the dialog that offers more moves, so that the board is visible.</summary>
    private IEnumerator<Wait> LoseGarden()
    {
        yield return Wait.For(OpenLevel("b3-1"));
        yield return Wait.For(Expect("the garden", static () => Master?.gamePtr is ButterFlyGame { IsBusy: false } && CanSwipe()));
        var game = (ButterFlyGame)Master!.gamePtr;
        while (game.Moves > 1) game.OnRightAnswer();
        game.AnswerCheckQueue(game.GetUnFinishWord().MinBy(static word => word.cellList.Count(static cell => cell.butterFly is not null))!.Answer);
        yield return Wait.For(Expect("the question", static () => CurrentDialog is ButterFlyFailDialog { isAnimPlaying: false }));
        yield return Wait.Seconds(1);
        yield return Wait.For(TapByName("Minimum"));
    }

    private IEnumerator<Wait> GiveUpGarden()
    {
        yield return Wait.For(LoseGarden());
        ((ButterFlyGame)Master!.gamePtr).GiveUp();
        yield return Wait.Seconds(3);
    }

    /// <summary>Sets the clock to the next occurrence of this date, unless it is today.</summary>
    private static void SkipToDate(int month, int day)
    {
        var now = Stage.Clock.UtcNow;
        var next = new DateTimeOffset(now.Year, month, day, 12, 0, 0, TimeSpan.Zero);
        if (now.Date != next.Date) Stage.Clock.SetNow(next < now ? next.AddYears(1) : next);
    }

    private IEnumerator<Wait> GoToNights()
    {
        SkipToDate(10, 24);
        Player.BigActivitysdata.RefreshStates();
        yield return Wait.For(WaitForService("the night", static () => Player.BigActivitysdata.Day == Stage.Clock.UtcNow.Date));
        yield return Wait.For(GoTo(SceneNames.HolidayMap));
    }

    private IEnumerator<Wait> GoToPostcards()
    {
        if (!Player.GoldpigData.IsStart)
        {
            yield return Wait.For(GoToMap());
            SkipToDate(Stage.Clock.UtcNow.Month % 12 + 1, 6);
            Player.GoldpigData.LoadWebConfig();
            yield return Wait.For(WaitForService("the journey", static () => Player.GoldpigData.IsStart));
        }
        yield return Wait.For(GoTo(SceneNames.GoldPigMap));
    }

    private IEnumerator<Wait> GoToTournament()
    {
        yield return Wait.For(GoToMapOn(DayOfWeek.Thursday));
        yield return Wait.For(WaitForService("a tournament", static () => Player.WeekendRankData.IsDuringRank.Value));
        yield return Wait.For(TapByName("Tournament"));
        yield return Wait.Seconds(1);
        // A player who takes part already gets the table, without this button.
        if (CurrentDialog?.Node.FindDeep("Play") is { } play) yield return Wait.For(Tap(play));
        else yield return Wait.For(GoTo(SceneNames.Tournament));
        yield return Wait.For(Expect("a level of it", static () => Stage.Scenes.Active == SceneNames.Tournament && HasLevelAppeared()));
    }

    private IEnumerator<Wait> GoToIslands(SideGame game)
    {
        AppFacade.Instance.ActivityManager.OpenTestWeek(game.PlayMode);
        yield return Wait.For(GoThrough("Journey"));
    }

    private IEnumerator<Wait> PlayEndless()
    {
        var blocks = SideGame.Shipped.First(static game => game.Name == "blocks");
        yield return Wait.For(GoToIslands(blocks));
        Hub.Play(blocks, new LevelRun(null));
        yield return Wait.Seconds(2);
    }

    private IEnumerator<Wait> AskToPlayOn(SlotFullPageMode mode)
    {
        yield return Wait.For(OpenLevel("tiles-12"));
        PageManager.Instance!.OpenUI("UITileSlotFull", new UITileSlotFullParam(Hub.CurrentRun!, mode, 3, 0, 60));
    }

    private IEnumerator<Wait> ShowPage(string page)
    {
        if (GetBackgroundName() != "UITileGameStart") yield return Wait.For(GoToIslands(SideGame.Shipped[0]));
        PageManager.Instance!.OpenUI(page, PagesRobot.CreateSampleParameter(page));
        yield return Wait.Seconds(1);
    }

    private IEnumerator<Wait> Show(Func<Dialog> createDialog)
    {
        if (GetFrontName() != SceneNames.Map) yield return Wait.For(GoToMap());
        DialogController.Instance!.Open(createDialog());
        yield return Wait.Seconds(1);
    }

    private IEnumerator<Wait> Show(DialogType dialogType)
    {
        if (DialogsOverALevel.Contains(dialogType)) yield return Wait.For(OpenLevel(Level));
        else if (GetFrontName() != SceneNames.Map) yield return Wait.For(GoToMap());
        DialogController.Instance!.ShowDialog(dialogType, DialogShow.STACK, DialogsRobot.SampleData);
        yield return Wait.Seconds(1);
    }
}
