using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// The rooms, and how a player comes to each.
internal sealed partial class CrawlRobot
{
    private const int Level = 100;
    /// <summary>In seconds of the game.</summary>
    private const float LongestWay = 600;

    /// <param name="Meanwhile">What happens in the moment of each press: the last word, midnight, a page that leaves.</param>
    private sealed record Room(string Name, Func<CrawlRobot, IEnumerator<Wait>> Enter, Action? Meanwhile = null)
    {
        /// <summary>Whether tests go there too.</summary>
        public bool IsShort { get; init; }
        /// <summary>Whether it is a dialog or a page over another room, which is left when that closes.</summary>
        public bool IsOver { get; init; }
        /// <summary>What has to come of it in the end, whatever was pressed meanwhile.</summary>
        public Func<bool>? Follows { get; init; }
    }

    /// <summary>One goes when an answer has come, one ends the game, and a dictionary needs words: a button opens it.</summary>
    private static readonly DialogType[] Others = [DialogType.WaitDialog, DialogType.QuitDialog, DialogType.DictionaryDialog, DialogType.DictionaryListDialog];
    /// <summary>Those tell of the level below them.</summary>
    private static readonly DialogType[] OverALevel = [DialogType.ExtraWord, DialogType.AnswerDialog];

    /// <summary>What lies over the islands or a level. The others are rooms of their own.</summary>
    private static readonly string[] Pages =
    [
        "UITileGameNewStart", "UITileRules", "UITileMapReplayPopup", "UITileGameAllLevelFinish", "UITileGameAllLevelFinish_3D",
        "UITileGameGuideGiftClear", "UITileStamina", "UITilePropShop",
        "UITilePropPack", "UITilePropPack_3D", "UITileWatchAds", "UITileGameReward", "UITileGameExit", "UITileGameFail",
    ];

    /// <summary>Dialogs that one place alone makes, in moments that are rare.</summary>
    private static readonly (string Name, Func<Dialog> Make)[] Single =
    [
        ("GardenTip", static () => new ButterflyUnlockTipDialog(20)), ("GardenOpen", static () => new ButterflyUnlockDialog()),
        ("GiftShow", static () => new GiftShowDialog([new(PrizeKind.Coins, 10)])),
        ("OurPage", static () => new WinParentVhildSuitDialog("https://example.org")), ("NewWords", static () => new NewWordsDialog(static () => { })),
        ("WhoseGame", static () => new WhoseGameDialog(static _ => { })),
    ];

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    private static readonly Room[] All =
    [
        new("road", static robot => robot.OpenLevel(Level)) { IsShort = true },
        new("map", static robot => robot.ToMap()) { IsShort = true },
        new("bonus-words", static robot => robot.FindMore()),
        new("won", static robot => robot.WinRoad()) { IsOver = true },
        new("title", static _ => To(SceneNames.Login)),
        new("full-map", static robot => robot.FillMap()),
        new("first-map", static robot => robot.Point()),
        new("friends", static robot => robot.Meet()),
        new("map-in-tournament", static robot => robot.ToMapOn(DayOfWeek.Thursday)),
        new("map-in-nights", static robot => robot.ToMapOn(10, 24)),
        new("map-in-holiday", static robot => robot.ToMapOn(12, 24)),
        // Activities and offers take turns.
        .. new[] { 3, 10, 17, 24 }.Select(static day => new Room($"map-on-{day}", robot => robot.ToMapOn(Stage.Clock.UtcNow.Month, day))),
        new("daily", static robot => robot.PlayDaily()),
        new("won-daily", static robot => robot.WinDaily()) { IsOver = true },
        new("calendar", static _ => OpenCalendar()),
        new("gardens", static _ => To(SceneNames.ButterflyMap)),
        Played("garden", "b2-4"),
        new("lost-garden", static robot => robot.LoseGarden()) { IsShort = true },
        new("retry-garden", static robot => robot.GiveUpGarden()),
        new("nights", static robot => robot.GoToNights()),
        Played("night", "h2-4"),
        new("journey", static robot => robot.GoToPostcards()),
        Played("postcard", "p1-4"),
        new("won-postcard", static robot => robot.WinPostcard()) { IsOver = true },
        new("tournament", static robot => robot.GoToTournament()),
        .. SideGame.Shipped.Select(static game => new Room($"{game.Name}-lesson", _ => OpenFirst(game.Name))),
        .. SideGame.Shipped.Select(static game => new Room($"{game.Name}-islands", robot => robot.GoToIslands(game))),
        .. SideGame.Shipped.Select(static game => Played(game.Name, $"{game.Name}-12")),
        .. SideGame.Shipped.Select(static game => new Room($"won-{game.Name}", robot => robot.WinLevel($"{game.Name}-12")) { IsOver = true }),
        new("gifts-on-islands", static robot => robot.ReachGifts()),
        new("endless", static robot => robot.PlayEndless()) { IsShort = true },
        .. Enum.GetValues<SlotFullPageMode>().Select(static mode => new Room($"question-{mode}", robot => robot.Ask(mode)) { IsOver = true }),
        .. Pages.Select(static page => new Room(page, robot => robot.ShowPage(page)) { IsOver = true }),
        .. DialogTemplates.All.Keys.Except(Others).Order().Select(static kind => new Room($"{kind}", robot => robot.Show(kind)) { IsOver = true }),

        .. Single.Select(static one => new Room(one.Name, robot => robot.Show(one.Make)) { IsOver = true }),

        new("last-word", static robot => robot.OpenLevel(Level), static () => LastWord()) { Follows = static () => CanTapNext },
        new("leaving-road", static robot => robot.OpenLevel(Level), static () => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map))
        {
            Follows = static () => Stage.Scenes.Active == SceneNames.Map,
        },
        new("leaving-map", static robot => robot.ToMap(), static () => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Play))
        {
            Follows = static () => Stage.Scenes.Active != SceneNames.Map,
        },
        new("midnight", static robot => robot.ToMap(), Midnight),
        new("midnight-daily", static robot => robot.Through("Daily"), Midnight),
    ];

    private static Room Played(string name, string level) => new(name, robot => robot.OpenLevel(level));

    /// <summary>For what comes from the service or a worker: however fast the game runs, those take their own time.</summary>
    private IEnumerator<Wait> Await(string what, Func<bool> condition)
    {
        for (var left = 20_000; !condition(); left--)
        {
            if (left == 0) HandleTimeout($"{what} did not come");
            Thread.Sleep(1);
            yield return Wait.Frame;
        }
    }

    private static IEnumerator<Wait> OpenFirst(string game)
    {
        if (Stage.Scenes.Active == SceneNames.Tile) yield return Wait.For(To(SceneNames.Map));
        TestLevel.Open($"{game}-1");
        yield return Wait.Seconds(4);
    }

    /// <summary>As somebody who needs no lesson.</summary>
    private IEnumerator<Wait> OpenLevel(string level)
    {
        if (Stage.Scenes.Active == SceneNames.Tile) yield return Wait.For(To(SceneNames.Map));
        TestLevel.Open(level);
        yield return Wait.Seconds(3);
        if (Puzzle.FindByLevelName(level) is SideGame)
            while (Hub.CurrentRun?.IsPlaying != true)
            {
                // A gift may wait on the way there.
                yield return Wait.For(Await(level, static () => Hub.CurrentRun?.IsPlaying == true || PuzzleRobot.FindContinueButton() is not null));
                if (PuzzleRobot.FindContinueButton() is { } next) yield return Wait.For(Tap(next));
                yield return Wait.For(Settle(null));
            }
        Master?.userGuide?.InitUserGuide(UserGuid.GuideType.None);
    }

    private IEnumerator<Wait> WinLevel(string level)
    {
        yield return Wait.For(OpenLevel(level));
        Hub.CurrentRun!.Win();
        yield return Wait.Seconds(2);
    }

    private static IEnumerator<Wait> To(string scene)
    {
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(scene);
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> Through(string door)
    {
        yield return Wait.For(ToMap());
        yield return Wait.For(TapByName(door));
        yield return Wait.Seconds(3);
    }

    private IEnumerator<Wait> WinRoad()
    {
        yield return Wait.For(OpenLevel(Level));
        yield return Wait.For(Win());
    }

    /// <summary>All that can wait at its sides does so.</summary>
    private IEnumerator<Wait> FillMap()
    {
        Player.PiggyBankData.CurrencyBalance = Player.PiggyBankData.LimitCoins;
        CPlayerPrefs.DeleteKey(PrefKeys.DailyRewardTime);
        for (var win = 0; win < 5; win++) DailyGiftButton.CountWin();
        (Player.ShopData.LimitSaleIsActive, Player.ShopData.LimitSaleActiveTime) = (true, Stage.Clock.Now);
        yield return Wait.For(ToMap());
    }

    /// <summary>The first lesson of the map.</summary>
    private IEnumerator<Wait> Point()
    {
        yield return Wait.For(ToMap());
        Stage.World.FindDeep<MapSidebar>()!.Node.Parent!.Add(SubGuideScript.Create(static () => Stage.Screen.Size / 2));
    }

    /// <summary>Words beside those of the board, which a list keeps.</summary>
    private IEnumerator<Wait> FindMore()
    {
        Player.PlayerData.Unlocked_ExtraWord = true;
        yield return Wait.For(OpenLevel(Level));
        foreach (var word in GetBonusWords(3).Take(2))
        {
            yield return Wait.For(Swipe(GetSwipePath(Master!.gamePtr._pan, word)));
            yield return Wait.Seconds(2);
        }
    }

    private IEnumerator<Wait> WinPostcard()
    {
        yield return Wait.For(OpenLevel("p1-4"));
        LastWord();
        yield return Wait.Seconds(6);
    }

    private IEnumerator<Wait> ReachGifts()
    {
        (Hub.CanGuideActivityOpen, Hub.CanGuideQuickEnterLevel) = (false, false);
        AppFacade.Instance.ActivityManager.OpenTestWeek(SideGame.Shipped[0].PlayMode);
        Hub.CurLevel = Hub.MaxReachLevel = 12;
        yield return Wait.For(Through("Journey"));
        if (Hub.CheckPointGifts() is [var next, ..]) Stage.World.FindDeep<JourneyMap>()?.ScrollTo(next, 0.1f);
    }

    /// <summary>Letters and rewards wait in the inbox of somebody who is signed in.</summary>
    private IEnumerator<Wait> Meet()
    {
        yield return Wait.For(ToMap());
        if (!AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn())
            AppFacade.Instance.GetFaceBookManager.OnLoginClick(new("Bee", Service.PlayerAppearance.GetPictureName(3)));
        if (!HasFriends())
        {
            // Only then the next arrival looks for them again.
            yield return Wait.Seconds(20);
            yield return Wait.For(ToMap());
            yield return Wait.For(Await("friends", HasFriends));
        }
        foreach (var friend in Social.listFriend.Keys.Concat(Social.FakeFriends.Keys).Take(3))
            AppFacade.Instance.GetFireBaseManager.SendNormalGift_OtherToMe(friend);
        Social.giftList.AddRange([new Service.Gift { id = "rank1", RankRewardGifts = "0:200" }, new Service.Gift { id = "rank2", RankRewardGifts = "1:2" }]);
        Social.SaveGiftList();
        yield return Wait.For(Await("the gifts", static () => Social.FriendGifts.Uncollected.Count > 0));
        yield return Wait.For(ToMap());

        static bool HasFriends() => Social.FakeFriends.Count + Social.listFriend.Count > 0;
    }

    private IEnumerator<Wait> ToMapOn(DayOfWeek day)
    {
        while (Stage.Clock.UtcNow.DayOfWeek != day) Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        yield return Wait.For(ToMap());
    }

    private IEnumerator<Wait> ToMapOn(int month, int day)
    {
        WaitFor(month, day);
        Player.BigActivitysdata.RefreshStates();
        yield return Wait.For(Await("the day", static () => Player.BigActivitysdata.Day == Stage.Clock.UtcNow.Date));
        yield return Wait.For(ToMap());
    }

    private IEnumerator<Wait> PlayDaily()
    {
        yield return Wait.For(Through("Daily"));
        // Whoever has played today is shown the calendar.
        if (Stage.Scenes.Active != SceneNames.Daily) yield return Wait.For(To(SceneNames.Daily));
    }

    private IEnumerator<Wait> WinDaily()
    {
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1));
        yield return Wait.For(To(SceneNames.Daily));
        yield return Wait.For(Expect("the puzzle", static () => Stage.Scenes.Active == SceneNames.Daily && HasLevelAppeared()));
        LastWord();
        yield return Wait.For(Expect("the win", static () => Stage.World.FindDeep<NewDailyWinDialog>() is not null));
        yield return Wait.Seconds(4);
    }

    private static IEnumerator<Wait> OpenCalendar()
    {
        Player.ProcessData.IntoMapShowDailyPanel = true;
        yield return Wait.For(To(SceneNames.Map));
    }

    /// <summary>That of the player, wherever they live.</summary>
    private static void Midnight() => Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(1) - Stage.Clock.Now.TimeOfDay);

    private static void LastWord()
    {
        var game = Master!.gamePtr;
        while (game.FindAnUnSolvedAnswer() is not "" and var word && !game.IsGameFinish()) game.AnswerCheckQueue(word);
    }

    /// <summary>No moves are left, and the player looks at the board.</summary>
    private IEnumerator<Wait> LoseGarden()
    {
        yield return Wait.For(OpenLevel("b3-1"));
        yield return Wait.For(Expect("the garden", static () => Master?.gamePtr is ButterFlyGame { IsBusy: false } && CanSwipe()));
        var game = (ButterFlyGame)Master!.gamePtr;
        while (game.moves > 1) game.OnRightAnswer();
        game.AnswerCheckQueue(game.GetUnFinishWord().MinBy(static word => word.cellList.Count(static cell => cell.butterFly is not null))!.answer);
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

    /// <summary>The next time that it is this day.</summary>
    private static void WaitFor(int month, int day)
    {
        var now = Stage.Clock.UtcNow;
        var next = new DateTimeOffset(now.Year, month, day, 12, 0, 0, TimeSpan.Zero);
        if (now.Date != next.Date) Stage.Clock.SetNow(next < now ? next.AddYears(1) : next);
    }

    private IEnumerator<Wait> GoToNights()
    {
        WaitFor(10, 24);
        Player.BigActivitysdata.RefreshStates();
        yield return Wait.For(Await("the night", static () => Player.BigActivitysdata.Day == Stage.Clock.UtcNow.Date));
        yield return Wait.For(To(SceneNames.HolidayMap));
    }

    private IEnumerator<Wait> GoToPostcards()
    {
        if (!Player.GoldpigData.IsStart)
        {
            yield return Wait.For(ToMap());
            WaitFor(Stage.Clock.UtcNow.Month % 12 + 1, 6);
            Player.GoldpigData.LoadWebConfig();
            yield return Wait.For(Await("the journey", static () => Player.GoldpigData.IsStart));
        }
        yield return Wait.For(To(SceneNames.GoldPigMap));
    }

    private IEnumerator<Wait> GoToTournament()
    {
        yield return Wait.For(ToMapOn(DayOfWeek.Thursday));
        yield return Wait.For(Await("a tournament", static () => Player.WeekendRankData.IsDuringRank.Value));
        yield return Wait.For(TapByName("Tournament"));
        yield return Wait.Seconds(1);
        // Who takes part already is shown the table.
        if (CurrentDialog?.Node.FindDeep("Play") is { } play) yield return Wait.For(Tap(play));
        else yield return Wait.For(To(SceneNames.Tournament));
        yield return Wait.For(Expect("a level of it", static () => Stage.Scenes.Active == SceneNames.Tournament && HasLevelAppeared()));
    }

    private IEnumerator<Wait> GoToIslands(SideGame game)
    {
        AppFacade.Instance.ActivityManager.OpenTestWeek(game.PlayMode);
        yield return Wait.For(Through("Journey"));
    }

    private IEnumerator<Wait> PlayEndless()
    {
        var blocks = SideGame.Shipped.First(static game => game.Name == "blocks");
        yield return Wait.For(GoToIslands(blocks));
        Hub.Play(blocks, new LevelRun(null));
        yield return Wait.Seconds(2);
    }

    private IEnumerator<Wait> Ask(SlotFullPageMode mode)
    {
        yield return Wait.For(OpenLevel("tiles-12"));
        PageManager.Instance!.OpenUI("UITileSlotFull", new UITileSlotFullParam(Hub.CurrentRun!, mode, 3, 0, 60));
    }

    private IEnumerator<Wait> ShowPage(string page)
    {
        if (Ground() != "UITileGameStart") yield return Wait.For(GoToIslands(SideGame.Shipped[0]));
        PageManager.Instance!.OpenUI(page, PagesRobot.Sample(page));
        yield return Wait.Seconds(1);
    }

    private IEnumerator<Wait> Show(Func<Dialog> make)
    {
        if (Here() != SceneNames.Map) yield return Wait.For(ToMap());
        DialogController.instance!.Open(make());
        yield return Wait.Seconds(1);
    }

    private IEnumerator<Wait> Show(DialogType kind)
    {
        if (OverALevel.Contains(kind)) yield return Wait.For(OpenLevel(Level));
        else if (Here() != SceneNames.Map) yield return Wait.For(ToMap());
        DialogController.instance!.ShowDialog(kind, DialogShow.STACK, DialogsRobot.Sample);
        yield return Wait.Seconds(1);
    }
}
