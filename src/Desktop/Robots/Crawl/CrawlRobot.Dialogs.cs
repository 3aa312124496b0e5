using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// Lists the pages and dialogs that the robot tests, and opens them.
internal sealed partial class CrawlRobot
{
    /// <summary>Pages that open over the map of a puzzle game or over a level. All other pages fill the screen.</summary>
    private static readonly string[] PopupPages =
    [
        "UITileGameNewStart", "UITileRules", "UITileMapReplayPopup", "UITileGameAllLevelFinish", "UITileGameAllLevelFinish_3D",
        "UITileGameGuideGiftClear", "UITileStamina", "UITilePropShop", "UITilePropPack", "UITilePropPack_3D", "UITileWatchAds",
        "UITileGameReward", "UITileGameExit", "UITileGameFail",
    ];

    /// <summary>
    /// Dialogs that the robot doesn't open directly. One closes when the service answers, and one ends the game. The dictionary needs words, so the
    /// robot opens it with a button in a level.
    /// </summary>
    private static readonly DialogType[] SkippedDialogs =
        [DialogType.WaitDialog, DialogType.QuitDialog, DialogType.DictionaryDialog, DialogType.DictionaryListDialog];

    /// <summary>Dialogs that show data of the current level, so they need a level below them.</summary>
    private static readonly DialogType[] DialogsOverALevel = [DialogType.ExtraWord, DialogType.AnswerDialog];

    /// <summary>
    /// Dialogs that have no <see cref="DialogType"/>, because only one place in the code creates them. If a button ends or restarts the game, also add it to
    /// <see cref="TargetsThatQuit"/> and its click handler to <see cref="UnreachableHandlers"/>.
    /// </summary>
    private static readonly (string Name, Func<Dialog> Create)[] DialogsWithoutType =
    [
        ("GardenTip", static () => new ButterflyUnlockTipDialog(20)),
        ("GardenOpen", static () => new ButterflyUnlockDialog()),
        ("GiftShow", static () => new GiftShowDialog([new(PrizeKind.Coins, 10)])),
        ("OurPage", static () => new WinParentVhildSuitDialog("https://example.org")),
        ("NewWords", static () => new NewPassphraseDialog(static () => { })),
        ("WhoseGame", static () => new WhoseGameDialog(static _ => { })),
    ];

    private static IEnumerable<TestedScreen> PageAndDialogScreens =>
    [
        .. Enum.GetValues<SlotFullPageMode>().Select(static mode => CreatePopup($"question-{mode}", robot => robot.OfferToPlayOn(mode))),
        .. PopupPages.Select(static page => CreatePopup(page, robot => robot.ShowPage(page))),
        .. DialogTemplates.All.Keys.Except(SkippedDialogs).Order().Select(static type => CreatePopup($"{type}", robot => robot.ShowDialog(type))),
        .. DialogsWithoutType.Select(static dialog => CreatePopup(dialog.Name, robot => robot.ShowDialog(dialog.Create))),
    ];

    private static TestedScreen CreatePopup(string name, Func<CrawlRobot, IEnumerator<Wait>> open) => new(name, open) { IsPopup = true };

    /// <summary>Opens the page that offers to continue a lost level.</summary>
    private IEnumerator<Wait> OfferToPlayOn(SlotFullPageMode mode)
    {
        yield return Wait.For(OpenLevelByName("tiles-12"));
        PageManager.Instance!.OpenUI("UITileSlotFull", PagesRobot.CreateLoss(mode));
    }

    private IEnumerator<Wait> ShowPage(string page)
    {
        if (ScreenNames.GetBackground() != "UITileGameStart") yield return Wait.For(GoToIslands(SideGame.Shipped[0]));
        PageManager.Instance!.OpenUI(page, PagesRobot.CreateSampleParameter(page));
        yield return Wait.Seconds(1);
    }

    private IEnumerator<Wait> ShowDialog(Func<Dialog> createDialog)
    {
        if (ScreenNames.GetFront() != SceneNames.Map) yield return Wait.For(GoToMap());
        DialogController.Instance!.Open(createDialog());
        yield return Wait.Seconds(1);
    }

    private IEnumerator<Wait> ShowDialog(DialogType dialogType)
    {
        if (dialogType is DialogType.BuyLifeDialog or DialogType.HalloweenBuyLifeDialog)
        {
            yield return Wait.For(LoadScene(SceneNames.ButterflyMap));
            UseAllLives();
        }
        else if (DialogsOverALevel.Contains(dialogType)) yield return Wait.For(OpenLevelAndClosePopups(Level));
        else if (ScreenNames.GetFront() != SceneNames.Map) yield return Wait.For(GoToMap());
        DialogController.Instance!.ShowDialog(dialogType, DialogShow.STACK, DialogsRobot.SampleData);
        yield return Wait.Seconds(1);
    }
}
