/*
 * Starts HalloweenGuid tutorials on buttons that the tests put on the map and reads the outcome
 * from the node tree. The tutorial node exists from early on, while its "Board" appears only once
 * the tutorial is really on display, so the tests use the one to ask whether a tutorial is pending
 * and the other to ask whether it is visible. A test starts the game, adds its button, starts the
 * tutorial and then lets time pass before it acts. The last test goes through the map's own list
 * of arrival popups instead.
 */
namespace Quillet.Tests.Map;

/// <summary>Tutorials on the map that point to a button. They scroll to it, and end with a tap, the back key, or when the button disappears.</summary>
public sealed class MapTutorialTests : GameTest
{
    /// <summary>
    /// Searches the tree anew at each use, so it turns null as soon as the node is gone; a stored
    /// reference would hide that.
    /// </summary>
    private static Node? Tutorial => Stage.World.FindDeep(nameof(HalloweenGuid));

    /// <summary>
    /// Only a tap on the button itself also reaches its Click. The other three endings must leave
    /// it unpressed.
    /// </summary>
    [Theory]
    [InlineData("a tap on the button", true)]
    [InlineData("a tap elsewhere", false)]
    [InlineData("the back key", false)]
    [InlineData("the button disappears", false)]
    public void EveryTapOrEscapeEndsTheTutorial(string action, bool isOpened)
    {
        StartGame();
        var opened = false;
        var button = new Button { Size = (100, 100), Click = () => opened = true };
        var screen = Stage.World.Add(new Canvas { DrawOrder = 900, Children = [button] });
        HalloweenGuid.StartHalloweenGuid(button, "Here!");
        // The tutorial has to be on display first: as the next test shows, a tap 1.3 seconds after
        // the start doesn't end it yet.
        PlayFor(2);
        Assert.NotNull(Tutorial);

        if (action == "a tap on the button") Tap(button);
        else if (action == "a tap elsewhere") Tap((20, 20));
        else if (action == "the back key") AppFacade.Instance.GetKeyEventManager.NotifyBackPressed();
        else button.Destroy();
        PlayFor(0.2f);
        Assert.Null(Tutorial);
        Assert.Equal(isOpened, opened);
        // The board is also looked for under the button's own canvas, so one left behind there
        // fails the test even when the tutorial node is gone.
        Assert.Null(screen.FindDeep("Board"));
        // The back press or tap that ended the tutorial must not open the settings as well.
        Assert.False(StaticUI.Instance.IsSettingShowing());
    }

    /// <summary>The player taps another button just before the tutorial appears, or just after.</summary>
    [Theory, InlineData(1), InlineData(1.3f)]
    public void EarlyTapDoesNotEndTheTutorial(float delay)
    {
        StartGame();
        var isClicked = false;
        var button = new Button { Size = (100, 100) };
        var otherButton = new Button { Size = (100, 100), X = 200, Click = () => isClicked = true };
        Stage.World.Add(new Canvas { DrawOrder = 900, Children = [button, otherButton] });
        HalloweenGuid.StartHalloweenGuid(button, "Here!");
        PlayFor(delay);
        Tap(otherButton);
        PlayFor(1);
        // The early tap is swallowed: it neither reaches the other button nor ends the tutorial.
        Assert.False(isClicked);
        Assert.NotNull(Tutorial?.FindDeep("Board"));
    }

    /// <summary>A tap in the shop would end the tutorial, which is shown only once.</summary>
    [Theory, InlineData(0.5f, false), InlineData(1.5f, true)]
    public void TutorialWaitsUntilTheShopCloses(float delay, bool isUnlockedByProgress)
    {
        StartGame();
        var button = new Button { Size = (100, 100) };
        Stage.World.Add(new Canvas { DrawOrder = 900, Children = [button] });
        HalloweenGuid.StartHalloweenGuid(button, "Here!", isUnlockedByProgress: isUnlockedByProgress);
        // The shop opens while the tutorial is still pending, 0.5 or 1.5 seconds after its start.
        PlayFor(delay);
        StoreDialog.Open(StoreDialog.OpenSource.Map);
        PlayFor(2);
        Tap((20, 20));
        // The node must still be there without its board. If the tap had ended the tutorial,
        // Tutorial would be null and this line would throw.
        Assert.Null(Tutorial!.FindDeep("Board"));
        Tap(CurrentDialog!.Node.FindDeep("Close")!);
        PlayUntil(static () => Tutorial!.FindDeep("Board") is not null);
    }

    [Fact]
    public void NoticeWaitsForTheEndOfTheTutorial()
    {
        StartGame();
        LoadScene(SceneNames.Map);
        PlayUntilScene(SceneNames.Map);
        HalloweenGuid.StartHalloweenGuid((Button)Stage.World.FindDeep("SettingsButton")!, "Here!");
        // The message is sent while the tutorial is pending, so both compete for the screen and
        // the tutorial has to win.
        Notice.Instance!.ShowMessage("a", "LEVEL", "");
        var notice = Stage.World.FindDeep("Notice")!;
        PlayFor(2);
        Assert.NotNull(Tutorial?.FindDeep("Board"));
        // The sign of Y tells the two states apart: positive while the notice is held back,
        // negative once it is shown.
        Assert.True(notice.Y > 0);
        AppFacade.Instance.GetKeyEventManager.NotifyBackPressed();
        PlayFor(1);
        Assert.True(notice.Y < 0);
    }

    [Fact]
    public void MapHandStaysHiddenWhileATutorialOrDialogIsOpen()
    {
        StartGame();
        // Must be set before the map opens. Without it the hand would stay hidden anyway and the
        // checks below would prove nothing.
        UPlayerPrefs.SetBool(PrefKeys.NeedShowMapHand, true);
        OpenMap();
        // The hand is inactive at this point, so a search of active nodes alone isn't enough.
        var hand = MapWorld.Main!.currentLevel!.Node.FindDeep("Hand", includeInactive: true)!;
        var shopButton = new Button { Size = (100, 100), Click = static () => StoreDialog.Open(StoreDialog.OpenSource.Map) };
        Stage.World.Add(new Canvas { DrawOrder = 900, Children = [shopButton] });
        HalloweenGuid.StartHalloweenGuid(shopButton, "Here!");
        PlayFor(8);
        Assert.False(hand.Active);

        // One tap ends the tutorial and opens the shop, so the hand gets no gap between the two in
        // which to appear.
        Tap(shopButton);
        PlayFor(8);
        Assert.False(hand.Active);
        Dialogs.CloseCurrentDialog();
        // Shows that only the tutorial and the dialog held the hand back.
        PlayUntil(() => hand.Active);
    }

    [Fact]
    public void TutorialScrollsToItsButton()
    {
        StartGame();
        var button = new Button { Size = (100, 100) };
        // Nine nodes of height 200 push the button at least 1800 down, far outside the 500 that
        // the list shows.
        var rows = new Column
        {
            Width = 300, FitHeight = true,
            Children = [.. Enumerable.Range(0, 9).Select(static _ => new Node { Size = (100, 200) }), button],
        };
        var list = new Scroller { Size = (300, 500), Content = rows };
        Stage.World.Add(new Canvas { DrawOrder = 900, Children = [list] });
        HalloweenGuid.StartHalloweenGuid(button, "Down here!");
        PlayFor(2);
        // Takes the button's centre through world space into the list's own space. Only the centre
        // has to be visible, not the whole button.
        Assert.True(list.Rect.Contains(list.ToLocal(button.ToWorld(button.Rect.Center))));
    }

    /// <summary>The map shows one tutorial at a time. A player who has already opened the feature doesn't get its tutorial.</summary>
    [Theory]
    [InlineData("quests", "Quests")]
    [InlineData("events", "Events")]
    [InlineData("daily puzzle", "Daily")]
    [InlineData("butterflies", "Gardens")]
    [InlineData("postcards", "Events", "PostcardsRow")]
    public void OpenedFeaturesNeedNoTutorial(string tutorial, params string[] buttons)
    {
        // Set before the start, so that whatever the game derives from the date is the same on
        // every run.
        Stage.Clock.SetNow(new(2027, 1, 6, 12, 0, 0, TimeSpan.Zero));
        StartOnline();
        SetNewestLevel(60);
        Player.ButterflyData.CheckToUnlockSubworld();
        AppFacade.Instance.GetEventQuestManager.RefreshItem();
        // The config arrives some time after going online, and the map must not open before it.
        PlayUntil(() => Player.GoldpigData.Config.IsOpen);
        Player.GuideData.Quests.Value = Player.GuideData.Events.Value = false;
        UPlayerPrefs.SetBool(PrefKeys.WasSignedOut, true);
        OpenMap();
        PlayFor(3);
        var popup = ArrivalPopups.All.Single(popup => popup.Name == tutorial);
        // Without this check a popup that was never due would pass the test.
        Assert.True(popup.IsDue);

        foreach (var name in buttons)
        {
            // Some names lead through two screens: "postcards" presses "Events" and then the
            // "PostcardsRow" that this opens. A row is pressed through its OpenButton, anything
            // else must be a Button itself.
            var button = Stage.World.FindDeep(name);
            ((button as EventRow)?.OpenButton ?? (Button)button!).Press();
            PlayFor(2);
        }
        Assert.False(popup.IsDue);
    }
}
