using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// The rooms that the robot tests, and how it enters each of them. A room is a scene, a level, a page or a dialog.
internal sealed partial class CrawlRobot
{
    private const int Level = 100;

    /// <summary>How long it may take to enter a room, in seconds of game time.</summary>
    private const float MaxEnterDuration = 600;

    /// <param name="StartEvent">
    /// Starts an event, such as midnight or the last word of a level. The robot calls this just before each press, to test both together.
    /// </param>
    private sealed record Room(string Name, Func<CrawlRobot, IEnumerator<Wait>> Enter, Action? StartEvent = null)
    {
        /// <summary>Whether the short test, which the argument "short" selects, includes this room.</summary>
        public bool IsShort { get; init; }

        /// <summary>Whether the room is a dialog or page that lies over another room. If so, closing it means that the robot has left the room.</summary>
        public bool IsPopup { get; init; }

        /// <summary>
        /// Returns whether the event that <see cref="StartEvent"/> starts has had its effect. It must always have one, whatever the robot presses.
        /// </summary>
        public Func<bool>? HasExpectedResult { get; init; }
    }

    /// <summary>
    /// Dialogs that the robot doesn't open directly. One closes when the service answers, and one ends the game. The dictionary needs words, so the
    /// robot opens it with a button in a level.
    /// </summary>
    private static readonly DialogType[] SkippedDialogs =
        [DialogType.WaitDialog, DialogType.QuitDialog, DialogType.DictionaryDialog, DialogType.DictionaryListDialog];

    /// <summary>Dialogs that show data of the current level, so they need a level below them.</summary>
    private static readonly DialogType[] DialogsOverALevel = [DialogType.ExtraWord, DialogType.AnswerDialog];

    /// <summary>Pages that open over the map of a puzzle game or over a level. All other pages fill the screen.</summary>
    private static readonly string[] PopupPages =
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
        new("title", static _ => LoadScene(SceneNames.Login)),
        new("full-map", static robot => robot.FillMap()),
        new("first-map", static robot => robot.ShowFirstMapTutorial()),
        new("friends", static robot => robot.FillInbox()),
        new("map-in-tournament", static robot => robot.GoToMapOn(DayOfWeek.Thursday)),
        new("map-in-nights", static robot => robot.GoToMapOn(10, 24)),
        new("map-in-holiday", static robot => robot.GoToMapOn(12, 24)),
        // Test the map on one day in each of four weeks, because the activities and offers change every week.
        .. new[] { 3, 10, 17, 24 }.Select(static day => new Room($"map-on-{day}", robot => robot.GoToMapOn(Stage.Clock.UtcNow.Month, day))),
        new("daily", static robot => robot.PlayDaily()),
        new("won-daily", static robot => robot.WinDaily()) { IsPopup = true },
        new("calendar", static _ => OpenCalendar()),
        new("gardens", static _ => LoadScene(SceneNames.ButterflyMap)),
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
        .. PopupPages.Select(static page => new Room(page, robot => robot.ShowPage(page)) { IsPopup = true }),
        .. DialogTemplates.All.Keys.Except(SkippedDialogs).Order()
            .Select(static dialogType => new Room($"{dialogType}", robot => robot.ShowDialog(dialogType)) { IsPopup = true }),
        .. DialogsWithoutTemplate.Select(static dialog => new Room(dialog.Name, robot => robot.ShowDialog(dialog.Create)) { IsPopup = true }),

        new("last-word", static robot => robot.OpenLevel(Level), static () => FindRemainingWords()) { HasExpectedResult = static () => CanTapNext },
        new("leaving-road", static robot => robot.OpenLevel(Level), static () => SceneLoader.LoadSceneAsync(SceneNames.Map))
        {
            HasExpectedResult = static () => Stage.Scenes.Active == SceneNames.Map,
        },
        new("leaving-map", static robot => robot.GoToMap(), static () => SceneLoader.LoadSceneAsync(SceneNames.Play))
        {
            HasExpectedResult = static () => Stage.Scenes.Active != SceneNames.Map,
        },
        new("midnight", static robot => robot.GoToMap(), SkipToMidnight),
        new("midnight-daily", static robot => robot.OpenFromMap("Daily"), SkipToMidnight),
    ];

    private static Room CreateLevelRoom(string name, string level) => new(name, robot => robot.OpenLevel(level));

    /// <summary>Waits in real time, because the service and background threads don't speed up with the game.</summary>
    private IEnumerator<Wait> WaitForService(string what, Func<bool> condition)
    {
        for (var attemptsLeft = 20_000; !condition(); attemptsLeft--)
        {
            if (attemptsLeft == 0) HandleTimeout($"{what} did not come");
            Thread.Sleep(1);
            yield return Wait.Frame;
        }
    }

    private static IEnumerator<Wait> LoadScene(string scene)
    {
        SceneLoader.LoadSceneAsync(scene);
        yield return Wait.Seconds(3);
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

    private IEnumerator<Wait> ShowDialog(Func<Dialog> createDialog)
    {
        if (GetFrontName() != SceneNames.Map) yield return Wait.For(GoToMap());
        DialogController.Instance!.Open(createDialog());
        yield return Wait.Seconds(1);
    }

    private IEnumerator<Wait> ShowDialog(DialogType dialogType)
    {
        if (DialogsOverALevel.Contains(dialogType)) yield return Wait.For(OpenLevel(Level));
        else if (GetFrontName() != SceneNames.Map) yield return Wait.For(GoToMap());
        DialogController.Instance!.ShowDialog(dialogType, DialogShow.STACK, DialogsRobot.SampleData);
        yield return Wait.Seconds(1);
    }
}
