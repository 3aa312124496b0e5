/*
 * Checks the guide that HalloweenGuid puts up for a button: when it appears, what ends it, and
 * what has to wait for it. Most tests place a plain button on a canvas of their own and start the
 * guide for it, while others use the real map. The guide's node can exist before its board does,
 * so a test looks for "Board" to know that the hint is really shown. The last test is about the
 * hints of ArrivalPopups, which must no longer be due once the player has visited the place.
 */
namespace Quillet.Tests.Map;

/// <summary>A hint belongs to what it shows: it brings that into view, and whatever ends either ends both.</summary>
public sealed class GuideToDoorTests : GameTest
{
    /// <summary>
    /// Searches the world on each read, so it turns null as soon as the guide is gone.
    /// </summary>
    private static Node? Guide => Stage.World.FindDeep(nameof(HalloweenGuid));

    [Theory]
    [InlineData("a touch on it", true)]
    [InlineData("a touch elsewhere", false)]
    [InlineData("the back key", false)]
    [InlineData("its screen goes", false)]
    public void EveryTapOrEscapeEndsTheGuide(string way, bool opens)
    {
        StartGame();
        var opened = false;
        var door = new Button { Size = (100, 100), Click = () => opened = true };
        var screen = Stage.World.Add(new Canvas { Order = 900, Children = [door] });
        HalloweenGuid.StartHalloweenGuid(door, "Here!");
        PlayFor(2);
        Assert.NotNull(Guide);
        if (way == "a touch on it") Tap(door);
        else if (way == "a touch elsewhere") Tap((20, 20));
        else if (way == "the back key") AppFacade.Instance.GetKeyEventManager.onBackPressed();
        else door.Destroy();
        PlayFor(0.2f);
        // Each way removes the guide, but only the touch on the button may also click it.
        Assert.Equal((null, opens), (Guide, opened));
        Assert.Null(screen.FindDeep("Board"));
        // The back key is used up by the guide and must not open the settings as well.
        Assert.False(StaticUI.Instance.IsSettingShowing());
    }

    /// <summary>The player goes on as soon as the curtain has opened: just before it comes, or just after.</summary>
    [Theory, InlineData(1), InlineData(1.3f)]
    public void EarlyTapDoesNotEndTheGuide(float after)
    {
        StartGame();
        var left = false;
        var (door, way) = (new Button { Size = (100, 100) }, new Button { Size = (100, 100), X = 200, Click = () => left = true });
        Stage.World.Add(new Canvas { Order = 900, Children = [door, way] });
        HalloweenGuid.StartHalloweenGuid(door, "Here!");
        PlayFor(after);
        Tap(way);
        PlayFor(1);
        // The tap on the other button is swallowed, yet the guide survives it and shows its board
        // within the next second.
        Assert.Equal((false, true), (left, Guide?.FindDeep("Board") is not null));
    }

    /// <summary>A touch there would end it, and it comes only once.</summary>
    [Theory, InlineData(0.5f, false), InlineData(1.5f, true)]
    public void GuideWaitsUntilTheShopCloses(float after, bool fromRoad)
    {
        StartGame();
        var door = new Button { Size = (100, 100) };
        Stage.World.Add(new Canvas { Order = 900, Children = [door] });
        HalloweenGuid.StartHalloweenGuid(door, "Here!", fromRoad: fromRoad);
        PlayFor(after);
        StoreDialog.Open(StoreDialog.OpenSource.Map);
        PlayFor(2);
        // This tap falls while the shop is open. The guide must neither take it as its end nor
        // show its board until the shop is closed.
        Tap((20, 20));
        Assert.Null(Guide!.FindDeep("Board"));
        Tap(DialogController.instance!.current!.Node.FindDeep("Close")!);
        PlayUntil(static () => Guide!.FindDeep("Board") is not null);
    }

    [Fact]
    public void AFinishedQuestIsToldWhenItHasGone()
    {
        StartGame();
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Map);
        HalloweenGuid.StartHalloweenGuid((Button)Stage.World.FindDeep("SettingsButton")!, "Here!");
        Notice.instance!.ShowMessage("a", "LEVEL", "");
        var notice = Stage.World.FindDeep("Notice")!;
        PlayFor(2);
        // After two seconds the notice is still in view together with the board. It slides away
        // only once the guide has ended.
        Assert.Equal((true, true), (Guide?.FindDeep("Board") is not null, notice.Y > 0));
        AppFacade.Instance.GetKeyEventManager.onBackPressed();
        PlayFor(1);
        Assert.True(notice.Y < 0);
    }

    [Fact]
    public void MapHandStaysHiddenWhileALessonOrDialogIsOpen()
    {
        StartGame();
        UPlayerPrefs.SetBool(PrefKeys.NeedShowMapHand, true);
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => MapWorld.main?.currentLevel is not null);
        // The hand is inactive at this point, so the search has to include hidden nodes.
        var hand = MapWorld.main!.currentLevel!.Node.FindDeep("Hand", hidden: true)!;
        var door = new Button { Size = (100, 100), Click = static () => StoreDialog.Open(StoreDialog.OpenSource.Map) };
        Stage.World.Add(new Canvas { Order = 900, Children = [door] });
        HalloweenGuid.StartHalloweenGuid(door, "Here!");
        PlayFor(8);
        Assert.False(hand.Active);
        // The tap ends the guide and opens the shop at once, so the hand now has to stay hidden
        // because of the dialog instead of the guide.
        Tap(door);
        PlayFor(8);
        Assert.False(hand.Active);
        DialogController.instance!.CloseCurrentDialog();
        // Shows that the hand was really due, and was held back only by the guide and the dialog.
        PlayUntil(() => hand.Active);
    }

    [Fact]
    public void WhatLiesFurtherDownComesIntoView()
    {
        StartGame();
        var door = new Button { Size = (100, 100) };
        // Nine rows of 200 and the button of 100 need a height of at least 1900, while the list
        // shows 500, so the button starts out of view.
        var rows = new Column
        {
            Width = 300, FitHeight = true,
            Children = [.. Enumerable.Range(0, 9).Select(static _ => new Node { Size = (100, 200) }), door],
        };
        var list = new Scroller { Size = (300, 500), Content = rows };
        Stage.World.Add(new Canvas { Order = 900, Children = [list] });
        HalloweenGuid.StartHalloweenGuid(door, "Down here!");
        PlayFor(2);
        // Takes the button's centre through world coordinates into those of the list, as the two
        // have different parents. Only the centre has to be in view.
        Assert.True(list.Rect.Contains(list.ToLocal(door.ToWorld(door.Rect.Center))));
    }

    /// <summary>On the map one thing speaks at a time, and nobody has to wait for the others before they play.</summary>
    [Theory]
    [InlineData("quests", "Quests")]
    [InlineData("events", "Events")]
    [InlineData("daily puzzle", "Daily")]
    [InlineData("butterflies", "Gardens")]
    [InlineData("postcards", "Events", "PostcardsRow")]
    public void NobodyIsLedToWhereTheyHaveBeen(string hint, params string[] way)
    {
        Stage.Clock.SetNow(new(2027, 1, 6, 12, 0, 0, TimeSpan.Zero));
        StartGame(prepare: static () => Stage.Web.Offline = false);
        var player = AppFacade.Instance.GetDataManager;
        (player.LevelData.UnlockedWorld, player.LevelData.UnlockedSubWorld, player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(60);
        player.ButterflyData.CheckToUnlockSubworld();
        AppFacade.Instance.GetEventQuestManager.RefreshItem();
        PlayUntil(() => player.GoldpigData.Config.Open);
        // Clears the marks of both visits, so that the hints for quests and events are due again.
        player.GuideData.Quests.Value = player.GuideData.Events.Value = false;
        UPlayerPrefs.SetBool(PrefKeys.WasSignedOut, true);
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => MapWorld.main?.currentLevel is not null);
        PlayFor(3);
        var step = ArrivalPopups.All.Single(step => step.Name == hint);
        // Without this check, a hint that was never due would pass the test.
        Assert.True(step.IsDue);
        // Presses the buttons in the order in which a player would get there. The postcards take
        // two steps: first the events tab, then the row in it, whose own OpenButton is pressed
        // because the row is not a button.
        foreach (var name in way)
        {
            var door = Stage.World.FindDeep(name);
            ((door as EventRow)?.OpenButton ?? (Button)door!).Press();
            PlayFor(2);
        }
        Assert.False(step.IsDue);
    }
}
