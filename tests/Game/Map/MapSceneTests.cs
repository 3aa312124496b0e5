namespace Quillet.Tests.Map;

/// <summary>The map with the game's own worlds, moved by a real pointer.</summary>
public class MapSceneTests : GameTest
{
    private const float Arrival = 3;

    private static LevelData Level => AppFacade.Instance.GetDataManager.LevelData;
    private static MapWorld World => MapWorld.main!;
    private static string Title => (Stage.World.FindDeep("WorldName") as Label)!.Text;

    private static Node Node(int level) => Stage.World.FindDeep($"Level{level}")!;
    private static Vec2 OnScreen(Node node) => World.GetScreenPosition(node.WorldPosition);
    private static string Look(int level) => Node(level).FindDeep("Unlocked") is Panel { Active: true } open ? open.Picture!.Name : "locked";

    /// <param name="shown">The level up to which the map has shown what was won.</param>
    private static void Visit(int newest, int? shown = null)
    {
        StartGame();
        (Level.UnlockedWorld, Level.UnlockedSubWorld, Level.UnlockedLevel) = LevelData.FromAbsoluteLevel(newest);
        Level.UnlockedMapLevel = (shown ?? newest) - 1;
        AppFacade.Instance.GetDataManager.PlayerData.MapDailyGuidIsShowed = true;
        AppFacade.Instance.GetDataManager.GuideData.ButterflyEnterBtnClicked.Value = true;
        Enter();
    }

    private static void Enter()
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => MapWorld.main?.currentLevel is not null);
    }

    [Fact]
    public void WhatWasWonLightsUpAndTheNewestLevelStartsWithAClick()
    {
        Visit(newest: 3, shown: 2);
        Assert.Equal(("ui/node-passed", "ui/node-current", "locked"), (Look(1), Look(2), Look(3)));
        PlayFor(Arrival);
        Assert.Equal(("ui/node-passed", "ui/node-current", "locked"), (Look(2), Look(3), Look(4)));
        Tap(OnScreen(Node(4)));
        Tap(OnScreen(Node(3)));
        Assert.Equal((0, 0, 2), (Level.CurrentWorld, Level.CurrentSubWorld, Level.CurrentLevel));
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Play);
    }

    /// <summary>It hangs out of the coins, and is a part of their button all the same.</summary>
    [Fact]
    public void TheSignAboutAdsOpensTheShopToo()
    {
        Visit(newest: 5);
        PlayFor(Arrival);
        var player = AppFacade.Instance.GetDataManager;
        player.AdData.HasSeenInterstitial = player.ShopData.ShowNoAdsSale = true;
        AdsOnSaleIconCtrl.UpdateSaleSlogan();
        Tap(Stage.World.FindDeep("NoAds")!);
        PlayFor(1);
        Assert.IsType<StoreDialog>(DialogController.instance!.current);
        Assert.False(player.ShopData.ShowNoAdsSale);
    }

    [Fact]
    public void FollowsTheFingerGlidesAndStopsAtBothEnds()
    {
        Visit(newest: 200);
        PlayFor(Arrival + 1);
        var level = Node(200);
        var from = OnScreen(level);
        // A press that moves the map is no click.
        Drag(from, from + (0, 112), rest: 0.5f);
        PlayFor(1);
        Assert.Equal(SceneNames.Map, Stage.Scenes.Active);
        Assert.Equal(from.Y + 100, OnScreen(level).Y, 1f);

        Drag(from, from + (0, 300), frames: 4);
        var let = OnScreen(level).Y;
        PlayFor(1);
        Assert.True(OnScreen(level).Y > let + 100);

        foreach (var (way, end) in new[] { (1, 0), (-1, 209) })
        {
            for (var i = 0; i < 1000 && World.LoadedPieces.All(place => place.number != end); i++) Flick(way);
            for (var i = 0; i < 12; i++) Flick(way);
            PlayFor(3);
            var last = World.LoadedPieces.Single(place => place.number == end);
            // The first lies above the bar of tabs.
            Assert.Equal(way > 0 ? TabBar.BarHeight : Stage.Screen.Size.Y,
                World.GetScreenPosition(way > 0 ? last.previousLocationConnector : last.nextLocationConnector).Y, 0.5f);
            // Only what is near exists.
            Assert.InRange(World.LoadedPieces.Count, 1, 5);
        }
        Assert.Equal("Skyline Park", Title);
    }

    [Fact]
    public void AQuickThrowLeadsAsFarWhereFramesAreFew()
    {
        Visit(newest: 300);
        PlayFor(Arrival + 1);
        Assert.InRange(Throw(1 / 20f) / Throw(FrameTime), 0.8f, 1.2f);
    }

    /// <summary>The finger moves for a tenth of a second.</summary>
    /// <returns>How far the map has moved when it rests.</returns>
    private static float Throw(float frame)
    {
        var (start, before) = (new Vec2(360, 760), World.mapCamera.Y);
        Stage.Input.Press(start);
        for (var time = 0f; time < 0.11f; time += frame)
        {
            Stage.Input.Move(start - (0, 2400 * time));
            PlayFrame(frame);
        }
        Stage.Input.Release(Stage.Input.PointerPosition);
        for (var time = 0f; time < 6; time += frame) PlayFrame(frame);
        return World.mapCamera.Y - before;
    }

    /// <summary>Turned quickly, it would fly past what the player looks for.</summary>
    [Fact]
    public void EachStepOfTheWheelLeadsAsFarAsTheFirst()
    {
        Visit(newest: 300);
        PlayFor(Arrival + 1);
        Stage.Input.Move((360, 760));
        var one = Turn(1);
        Assert.Equal(4, Turn(4) / one, 0.2f);
        // And whoever turns back sees it stop.
        Assert.InRange(Turn(4, back: true) / one, 0, 1);
        // A swipe over a touchpad may tell a step in each frame.
        Assert.InRange(Turn(20, pause: 1f / 60) / one, 5, 6);
    }

    /// <returns>How far the map has moved when it rests.</returns>
    private static float Turn(int steps, bool back = false, float pause = 0.1f)
    {
        var before = World.mapCamera.Y;
        for (var i = 0; i < steps; i++)
        {
            Stage.Input.Wheel(-1);
            PlayFor(pause);
        }
        if (back) Stage.Input.Wheel(1);
        PlayFor(7);
        return World.mapCamera.Y - before;
    }

    /// <summary>It rolls out by itself on a Mac, and on Windows, which tells of it in parts of steps. The map would run on for a world.</summary>
    [Theory, InlineData(true, 1.5f), InlineData(false, 0.3f)]
    public void TheMapStaysWithASwipeOverATouchpad(bool onMac, float part)
    {
        Visit(newest: 300);
        PlayFor(Arrival + 1);
        Stage.Input.HasPreciseScrolling = onMac;
        Stage.Input.Move((360, 760));
        var before = World.mapCamera.Y;
        for (var i = 0; i < 10; i++)
        {
            Stage.Input.Wheel(-part);
            PlayFrame();
        }
        var there = World.mapCamera.Y;
        Assert.Equal(-360, (there - before) / World.mapCamera.RealViewHeight * Stage.Screen.Size.Y, 1f);
        PlayFor(1);
        Assert.Equal(there, World.mapCamera.Y);
    }

    private static void Flick(int way) => Drag((360, 640 - way * 400), (360, 640 + way * 400), frames: 3);

    [Fact]
    public void PiecesThatHaveLeftTheScreenLeaveTheMemoryToo()
    {
        Visit(newest: 200);
        var seen = new Dictionary<int, WeakReference>();
        for (var i = 0; i < 40; i++)
        {
            Flick(-1);
            foreach (var piece in World.LoadedPieces) seen.TryAdd(piece.number, new(piece));
        }
        PlayFor(2);
        GC.Collect();
        Assert.InRange(seen.Values.Count(static piece => piece.IsAlive), 0, World.LoadedPieces.Count + 1);
    }

    /// <summary>Worlds behind the tenth use the files of others. A picture that is missing would be told.</summary>
    [Theory]
    [InlineData(895, "Camel Dunes")]
    [InlineData(3774, "Skyline Park")]
    public void ALaterWorldLooksLikeTheOneWhoseFilesItUses(int newest, string title)
    {
        Visit(newest);
        PlayFor(Arrival);
        Stage.World.FindDeep("Scenery")!.Draw(new Painter(), Vec2.Zero);
        Assert.Equal(title, Title);
    }

    [Fact]
    public void TitleAndLandEndAsThoseOfTheLandInTheMiddle()
    {
        Visit(newest: 84);
        PlayFor(Arrival);
        var lands = new List<string>();
        EventDispatcher.AddEventListener<string>(GlobalEvents.BackgroundChanged, lands.Add);
        // Over the border of two worlds, and back before the name has changed.
        Drag((360, 900), (360, 200), frames: 5, rest: 0.3f);
        Drag((360, 200), (360, 900), frames: 5, rest: 0.3f);
        PlayFor(2);
        Assert.Equal(("Green Meadows", 1f), (Title, Stage.World.FindDeep("WorldName")!.Alpha));
        Assert.Equal(["2_1_b", "1_5"], lands);
    }

    /// <summary>The next one has just opened, and is on its way out of sight.</summary>
    [Fact]
    public void WhoDragsTheMapBackSeesTheLandThatIsThere()
    {
        Visit(newest: 31, shown: 30);
        var lands = new List<string>();
        EventDispatcher.AddEventListener<string>(GlobalEvents.BackgroundChanged, lands.Add);
        PlayFor(1);
        Drag((360, 300), (360, 900), rest: 0.3f);
        Drag((360, 300), (360, 900), rest: 0.3f);
        PlayFor(4);
        var there = World.LoadedPieces.Cast<MapLocation>().First(static place => World.IsAboveMiddle(place.nextLocationConnector));
        Assert.Equal((30, $"1_{there.subWorldIndex + 1}"), (Level.UnlockedMapLevel, lands[^1]));
    }

    [Fact]
    public void TheTitleFollowsTheWayToANewLand()
    {
        Visit(newest: 85, shown: 67);
        Assert.Equal("Green Meadows", Title);
        PlayFor(8);
        Assert.Equal("Lighthouse Bay", Title);
    }

    [Fact]
    public void TheLastLevelOfASubWorldOpensTheNext()
    {
        Visit(newest: 13, shown: 12);
        var told = 0;
        EventDispatcher.AddEventListener(GlobalEvents.UnlockNewSubwordComplete, () => told++);
        PlayFor(6);
        Assert.Equal((1, 12), (told, Level.UnlockedMapLevel));
        Assert.Equal("ui/node-current", Look(13));
        // Who was shown something else meanwhile sees it on the next visit.
        AppFacade.Instance.GetDataManager.GuideData.NewSubWorld.Value = false;
        // Once, a new player is led on. A touch beside the level only ends that.
        for (var visit = 0; visit < 2; visit++)
        {
            Enter();
            PlayFor(3);
            var guide = Stage.World.FindDeep("SubGuide")!;
            if (visit == 1) Tap(guide.FindDeep("Level")!);
            else
            {
                Tap((360, 60));
                PlayFor(1);
                Assert.Equal((null, SceneNames.Map), (Stage.World.FindDeep("SubGuide"), Stage.Scenes.Active));
                AppFacade.Instance.GetDataManager.GuideData.NewSubWorld.Value = false;
            }
        }
        Assert.Equal((0, 1, 0), (Level.CurrentWorld, Level.CurrentSubWorld, Level.CurrentLevel));
        PlayUntil(static () => Stage.Scenes.Active == SceneNames.Play);
        Enter();
        PlayFor(6);
        Assert.Null(Stage.World.FindDeep("SubGuide"));
    }

    /// <summary>"Visit" leads to the first garden in which something is left.</summary>
    [Theory, InlineData(2, true), InlineData(1, false)]
    public void OnlyWhoHasFinishedTheOldGardensIsInvitedIntoANewOne(int lastBox, bool invited)
    {
        Visit(newest: 49, shown: 48);
        var player = AppFacade.Instance.GetDataManager;
        (player.PlayerData.IsButterflyStart, player.PlayerData.LastDailySignClaimDate) = (true, Stage.Clock.Now);
        Level.ButterflyUnlockSubworld = 1;
        Level.SetButterflyClaimBox(0, lastBox);
        PlayUntil(() => player.PlayerData.IsButterflyHasNewUnlock);
        Assert.Equal(invited, DialogController.instance!.current is ButterflyUnlockDialog);
    }

    /// <summary>The back key would end it below them.</summary>
    [Fact]
    public void TheGuideToTheSecondSubWorldDoesntComeBelowTheSettings()
    {
        Visit(newest: 13);
        StaticUI.Instance.ShowSetting(true, false);
        PlayFor(5);
        Stage.Input.KeyDown(Key.Escape);
        PlayFor(1);
        Assert.Equal((false, false), (StaticUI.Instance.IsSettingShowing(), AppFacade.Instance.GetDataManager.GuideData.NewSubWorld.Value));
    }

    /// <summary>Whatever the player does with the map while it shows the new road. Only the first one's is followed by a guide.</summary>
    [Theory]
    [InlineData(31, "looks on")]
    [InlineData(31, "drags")]
    [InlineData(13, "drags")]
    [InlineData(13, "opens a panel")]
    public void TheGiftOfTheDayComesAlsoAfterASubWorld(int newest, string way)
    {
        Visit(newest);
        var player = AppFacade.Instance.GetDataManager;
        player.PlayerData.LastDailySignClaimDate = Stage.Clock.Now.AddDays(-1);
        player.GuideData.NewSubWorld.Value = newest != 13;
        // As the win has left it.
        (player.ProcessData.Show13UserGuid, Level.UnlockedMapLevel) = (true, newest - 2);
        Enter();
        PlayFor(0.1f);
        for (var i = 0; i < 3 && way == "drags"; i++) Flick(1);
        if (way == "opens a panel")
        {
            SceneComponents.Find<MapSidebar>()!.ShowPanel(MapTab.Worlds);
            PlayFor(5);
            SceneComponents.Find<MapSidebar>()!.HidePanel();
        }
        PlayUntil(static () => SceneComponents.Find<MapSidebar>()!.OpenTab == MapTab.DailyGift);
    }

    /// <summary>However the tabs are clicked, in the end nothing stays hidden.</summary>
    [Fact]
    public void TabsMoveAllElseAsideAndBringItBack()
    {
        Visit(newest: 40);
        PlayFor(Arrival);
        var bar = SceneComponents.Find<MapSidebar>()!;
        var gear = Stage.World.FindDeep("SettingsButton")!;
        bar.ClickButton(MapTab.Worlds);
        PlayFor(1);
        Assert.Equal((MapTab.Worlds, 0f, true), (bar.OpenTab, gear.RealAlpha, StaticUI.Instance.isMapSidebarShowing));
        Escape();
        // What still moves takes the key, too.
        Escape();
        Assert.False(StaticUI.Instance.IsSettingShowing());
        PlayFor(0.1f);
        bar.ShowPanel(MapTab.Quests);
        PlayFor(1);
        Assert.True(bar.Node.FindDeep("SlideCase")!.Interactable);
        bar.HidePanel();
        PlayFor(0.1f);
        (int Tab, float Wait)[] clicks =
        [
            (MapTab.Quests, 0.1f), (MapTab.Events, 0.4f), (MapTab.Events, 0.05f),
            (MapTab.Worlds, 0.6f), (MapTab.Worlds, 0f), (MapTab.Worlds, 2f),
        ];
        foreach (var (tab, wait) in clicks)
        {
            bar.ClickButton(tab);
            PlayFor(wait);
        }
        if (bar.OpenTab >= 0) bar.HidePanel();
        bar.HidePanel();
        PlayFor(2);
        Assert.Equal((-1, 1f, false, 1f), (bar.OpenTab, gear.RealAlpha, StaticUI.Instance.isMapSidebarShowing, World.LoadedPieces.First().Node.Alpha));
        Assert.Equal(0, Stage.World.FindDeep("Balance")!.X, 0.1f);
    }

    /// <summary>The map's own purse is out of sight then.</summary>
    [Fact]
    public void OverAPanelCoinsFlyToAPurseInTheWindow()
    {
        Visit(newest: 40);
        PlayFor(Arrival);
        SceneComponents.Find<MapSidebar>()!.ShowPanel(MapTab.Worlds);
        PlayFor(1);
        DialogController.instance!.ShowDialog(DialogType.QuitDialog);
        var purse = DialogController.instance.current!.Node.Add(CoinBalance.CreateOverlay());
        PlayFor(1);
        Assert.InRange(GetScreenPosition(purse).X, 360, 720);
    }

    /// <summary>Whoever doesn't want to sign in isn't told of it for good.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void TheInboxTellsOfSigningInUntilItWasOpenedOrThePlayerHas(bool opened)
    {
        Visit(newest: 40);
        PlayFor(Arrival);
        var bar = SceneComponents.Find<MapSidebar>()!;
        var tab = (TabButton)bar.FindButton(MapTab.Inbox)!;
        Assert.Equal("+50", tab.BadgeText);
        if (opened)
        {
            bar.ShowPanel(MapTab.Inbox);
            PlayFor(1);
            bar.HidePanel();
        }
        else
        {
            Stage.Web.Offline = false;
            AppFacade.Instance.GetFaceBookManager.OnLoginClick(new("Ann", "avatar_1"));
        }
        PlayUntil(() => tab.BadgeText == "");
    }

    /// <summary>The newest one's mark comes while the list is open, but not again after the next level.</summary>
    [Theory, InlineData(85, false), InlineData(86, true)]
    public void ClearedWorldsWearAMark(int newest, bool atOnce)
    {
        Visit(newest);
        PlayFor(Arrival);
        SceneComponents.Find<MapSidebar>()!.ShowPanel(MapTab.Worlds);
        PlayFor(1);
        Assert.Equal((atOnce, false), (IsMarked("Green Meadows"), IsMarked("Lighthouse Bay")));
        PlayFor(1);
        Assert.Equal((true, false), (IsMarked("Green Meadows"), IsMarked("Lighthouse Bay")));

        static bool IsMarked(string world) => Stage.World.FindDeep<WorldsPanel>()!.Node.FindDeep(world)!.FindDeep("Mark") is not null;
    }

    /// <summary>A minute of taps, drags and keys without any sense, on doors and panels as they come.</summary>
    [Fact]
    public void WhateverIsTouchedNothingStaysHidden()
    {
        Visit(newest: 130);
        var dice = new Random(1);
        for (var i = 0; i < 120; i++)
        {
            if (dice.Next(5) == 0) Drag(Anywhere(), Anywhere(), frames: 4);
            else if (dice.Next(4) == 0) AppFacade.Instance.GetKeyEventManager.onBackPressed();
            else if (Buttons(Stage.World).Concat(Buttons(Stage.Persistent)).ToArray() is { Length: > 0 } buttons) Tap(GetScreenPosition(dice.GetItems(buttons, 1)[0]));
            PlayFor(dice.NextSingle() * 0.9f);
            if (Stage.Scenes.Active == SceneNames.Map) continue;
            PlayFor(2);
            Enter();
        }
        // The last one can still be leading away.
        PlayFor(2);
        if (Stage.Scenes.Active != SceneNames.Map) Enter();
        // Back, until nothing is open any more.
        PlayUntil(() =>
        {
            if (DialogController.instance!.current is { } dialog) dialog.Close();
            SceneComponents.Find<MapSidebar>()!.HidePanel();
            if (StaticUI.Instance.IsSettingShowing()) StaticUI.Instance.ShowSetting(false, true);
            return !StaticUI.Instance.HasSomethingShow() && DialogController.instance.current is null;
        });
        PlayFor(3);
        foreach (var name in new[] { "SettingsButton", "Tabs", "Doors", "WorldName", "Balance" })
            Assert.Equal((name, 1f, true), (name, Stage.World.FindDeep(name)!.RealAlpha, OnScreen(name)));

        Vec2 Anywhere() => (dice.Next(720), dice.Next(1280));
        static bool OnScreen(string name) => GetScreenPosition(Stage.World.FindDeep(name)!).X is >= 0 and <= 720;
    }

    // Those that stand on the road lead away from here.
    private static void Escape()
    {
        Stage.Input.KeyDown(Key.Escape);
        PlayFrame();
        Stage.Input.KeyUp(Key.Escape);
        PlayFrame();
    }

    private static IEnumerable<Button> Buttons(Node node) => !node.Active || node.Name == "Levels" ? []
        : node.Children.SelectMany(Buttons).Concat(node is Button { Interactable: true, RealAlpha: > 0 } button ? [button] : []);

    [Fact]
    public void AtRestItMakesNoGarbage()
    {
        Visit(newest: 40);
        PlayFor(8);
        Garbage.AssertNone(static () => PlayFor(1));
    }
}
