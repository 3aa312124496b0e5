namespace Quillet.Tests.Map;

/// <summary>The map of the word game: scrolling, unlocked levels, titles, panels and tutorials.</summary>
public class MapSceneTests : GameTest
{
    private const float ArrivalDuration = 3;

    private static LevelData Level => Player.LevelData;
    private static MapWorld World => MapWorld.Main!;
    private static string Title => (Stage.World.FindDeep("WorldName") as Label)!.Text;

    private static Node GetLevelNode(int level) => Stage.World.FindDeep($"Level{level}")!;
    private static Vec2 GetMapPosition(Node node) => World.GetScreenPosition(node.WorldPosition);

    /// <summary>Returns the name of the picture of an unlocked level, or "locked".</summary>
    private static string GetState(int level) =>
        GetLevelNode(level).FindDeep("Unlocked") is Panel { Active: true } unlocked ? unlocked.Picture!.Name : "locked";

    /// <param name="shown">Newest level that the map has already shown as unlocked; by default the newest one.</param>
    private static void StartOnMap(int newest, int? shown = null)
    {
        StartGame();
        SetNewestLevel(newest);
        Level.UnlockedMapLevel = (shown ?? newest) - 1;
        Player.PlayerData.MapDailyGuidIsShowed = true;
        Player.GuideData.ButterflyEnterBtnClicked.Value = true;
        OpenMap();
    }

    [Fact]
    public void NewLevelIsUnlockedAndStartsWithAClick()
    {
        StartOnMap(newest: 3, shown: 2);
        Assert.Equal("ui/node-passed", GetState(1));
        Assert.Equal("ui/node-current", GetState(2));
        Assert.Equal("locked", GetState(3));
        PlayFor(ArrivalDuration);
        Assert.Equal("ui/node-passed", GetState(2));
        Assert.Equal("ui/node-current", GetState(3));
        Assert.Equal("locked", GetState(4));
        Tap(GetMapPosition(GetLevelNode(4)));
        Tap(GetMapPosition(GetLevelNode(3)));
        Assert.Equal((0, 0, 2), (Level.CurrentWorld, Level.CurrentSubWorld, Level.CurrentLevel));
        PlayUntilScene(SceneNames.Play);
    }

    /// <summary>The sign "No ads" hangs below the button of the coins, and belongs to it.</summary>
    [Fact]
    public void SignAboutAdsOpensTheShop()
    {
        StartOnMap(newest: 5);
        PlayFor(ArrivalDuration);
        Player.AdData.HasSeenInterstitial = Player.ShopData.ShowNoAdsSale = true;
        AdsOnSaleIconCtrl.UpdateSaleSlogan();
        Tap(Stage.World.FindDeep("NoAds")!);
        PlayFor(1);
        Assert.IsType<StoreDialog>(CurrentDialog);
        Assert.False(Player.ShopData.ShowNoAdsSale);
    }

    [Fact]
    public void MapFollowsThePointerGlidesAndStopsAtBothEnds()
    {
        StartOnMap(newest: 200);
        PlayFor(ArrivalDuration + 1);
        var level = GetLevelNode(200);
        var from = GetMapPosition(level);
        // Dragging the map doesn't click the level below the pointer.
        Drag(from, from + (0, 112), rest: 0.5f);
        PlayFor(1);
        Assert.Equal(SceneNames.Map, Stage.Scenes.Active);
        Assert.Equal(from.Y + 100, GetMapPosition(level).Y, 1f);

        Drag(from, from + (0, 300), frames: 4);
        var releasedAt = GetMapPosition(level).Y;
        PlayFor(1);
        Assert.True(GetMapPosition(level).Y > releasedAt + 100);

        foreach (var (direction, end) in new[] { (1, 0), (-1, 209) })
        {
            for (var i = 0; i < 1000 && World.LoadedPieces.All(piece => piece.Number != end); i++) Flick(direction);
            for (var i = 0; i < 12; i++) Flick(direction);
            PlayFor(3);
            var last = World.LoadedPieces.Single(piece => piece.Number == end);
            // The first piece ends above the tabs, the last one at the top of the screen.
            Assert.Equal(direction > 0 ? TabBar.BarHeight : Stage.Screen.Size.Y,
                World.GetScreenPosition(direction > 0 ? last.LowerEnd : last.UpperEnd).Y, 0.5f);
            // Only the pieces near the screen are loaded.
            Assert.InRange(World.LoadedPieces.Count, 1, 5);
        }
        Assert.Equal("Skyline Park", Title);
    }

    [Fact]
    public void ThrowMovesTheMapEquallyFarAtAnyFrameRate()
    {
        StartOnMap(newest: 300);
        PlayFor(ArrivalDuration + 1);
        Assert.InRange(Throw(1 / 20f) / Throw(FrameTime), 0.8f, 1.2f);
    }

    /// <summary>Throws the map with a swipe of a tenth of a second.</summary>
    /// <returns>How far the map has moved when it stops.</returns>
    private static float Throw(float frame)
    {
        var start = new Vec2(360, 760);
        var before = World.mapCamera.Y;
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

    /// <summary>Steps of the mouse wheel don't accelerate the map. Otherwise it would scroll past what the player looks for.</summary>
    [Fact]
    public void EachStepOfTheWheelScrollsEquallyFar()
    {
        StartOnMap(newest: 300);
        PlayFor(ArrivalDuration + 1);
        Stage.Input.Move((360, 760));
        var oneStep = TurnWheel(1);
        Assert.Equal(4, TurnWheel(4) / oneStep, 0.2f);
        // A step in the other direction stops the map.
        Assert.InRange(TurnWheel(4, turnsBack: true) / oneStep, 0, 1);
        // A swipe over a touchpad can report a step in each frame.
        Assert.InRange(TurnWheel(20, pause: 1f / 60) / oneStep, 5, 6);
    }

    /// <returns>How far the map has moved when it stops.</returns>
    private static float TurnWheel(int steps, bool turnsBack = false, float pause = 0.1f)
    {
        var before = World.mapCamera.Y;
        for (var i = 0; i < steps; i++)
        {
            Stage.Input.Wheel(-1);
            PlayFor(pause);
        }
        if (turnsBack) Stage.Input.Wheel(1);
        PlayFor(7);
        return World.mapCamera.Y - before;
    }

    /// <summary>
    /// A Mac, and Windows with a touchpad, send decreasing scroll events after the swipe has ended. The map must not add its own inertia to them.
    /// Windows reports them as fractions of a step.
    /// </summary>
    [Theory, InlineData(true, 1.5f), InlineData(false, 0.3f)]
    public void MapStopsWithASwipeOverATouchpad(bool isMac, float step)
    {
        StartOnMap(newest: 300);
        PlayFor(ArrivalDuration + 1);
        Stage.Input.HasPreciseScrolling = isMac;
        Stage.Input.Move((360, 760));
        var before = World.mapCamera.Y;
        for (var i = 0; i < 10; i++)
        {
            Stage.Input.Wheel(-step);
            PlayFrame();
        }
        var after = World.mapCamera.Y;
        Assert.Equal(-360, (after - before) / World.mapCamera.RealViewHeight * Stage.Screen.Size.Y, 1f);
        PlayFor(1);
        Assert.Equal(after, World.mapCamera.Y);
    }

    private static void Flick(int direction) => Drag((360, 640 - direction * 400), (360, 640 + direction * 400), frames: 3);

    [Fact]
    public void PiecesOutsideTheScreenAreReleased()
    {
        StartOnMap(newest: 200);
        var loadedPieces = new Dictionary<int, WeakReference>();
        for (var i = 0; i < 40; i++)
        {
            Flick(-1);
            foreach (var piece in World.LoadedPieces) loadedPieces.TryAdd(piece.Number, new(piece));
        }
        PlayFor(2);
        GC.Collect();
        Assert.InRange(loadedPieces.Values.Count(static piece => piece.IsAlive), 0, World.LoadedPieces.Count + 1);
    }

    /// <summary>Worlds after the tenth reuse the pictures of earlier ones. A missing picture would be logged as an error.</summary>
    [Theory]
    [InlineData(895, "Camel Dunes")]
    [InlineData(3774, "Skyline Park")]
    public void LaterWorldsReuseThePicturesOfEarlierOnes(int newest, string title)
    {
        StartOnMap(newest);
        PlayFor(ArrivalDuration);
        Stage.World.FindDeep("Scenery")!.Draw(new Painter(), Vec2.Zero);
        Assert.Equal(title, Title);
    }

    [Fact]
    public void TitleAndBackgroundMatchTheWorldInTheMiddle()
    {
        StartOnMap(newest: 84);
        PlayFor(ArrivalDuration);
        var lands = new List<string>();
        EventDispatcher.AddEventListener<string>(GlobalEvents.BackgroundChanged, lands.Add);
        // Crosses the border of two worlds, and returns before the title has changed.
        Drag((360, 900), (360, 200), frames: 5, rest: 0.3f);
        Drag((360, 200), (360, 900), frames: 5, rest: 0.3f);
        PlayFor(2);
        Assert.Equal("Green Meadows", Title);
        Assert.Equal(1f, Stage.World.FindDeep("WorldName")!.Alpha);
        Assert.Equal(["2_1_b", "1_5"], lands);
    }

    /// <summary>The map shows a new sub-world, and the player drags it back to the one before.</summary>
    [Fact]
    public void BackgroundMatchesTheMapAfterDraggingItBack()
    {
        StartOnMap(newest: 31, shown: 30);
        var lands = new List<string>();
        EventDispatcher.AddEventListener<string>(GlobalEvents.BackgroundChanged, lands.Add);
        PlayFor(1);
        Drag((360, 300), (360, 900), rest: 0.3f);
        Drag((360, 300), (360, 900), rest: 0.3f);
        PlayFor(4);
        var piece = World.LoadedPieces.Cast<MapLocation>().First(static piece => World.IsAboveMiddle(piece.UpperEnd));
        Assert.Equal(30, Level.UnlockedMapLevel);
        Assert.Equal($"1_{piece.subWorldIndex + 1}", lands[^1]);
    }

    [Fact]
    public void TitleChangesWithTheWayToANewWorld()
    {
        StartOnMap(newest: 85, shown: 67);
        Assert.Equal("Green Meadows", Title);
        PlayFor(8);
        Assert.Equal("Lighthouse Bay", Title);
    }

    [Fact]
    public void LastLevelOfASubWorldUnlocksTheNext()
    {
        StartOnMap(newest: 13, shown: 12);
        var unlockEvents = 0;
        EventDispatcher.AddEventListener(GlobalEvents.UnlockNewSubwordComplete, () => unlockEvents++);
        PlayFor(6);
        Assert.Equal(1, unlockEvents);
        Assert.Equal(12, Level.UnlockedMapLevel);
        Assert.Equal("ui/node-current", GetState(13));

        // If another popup was shown first, the tutorial comes at the next visit.
        Player.GuideData.NewSubWorld.Value = false;
        // The tutorial leads to the first level of the new sub-world. A tap elsewhere only ends it.
        for (var visit = 0; visit < 2; visit++)
        {
            OpenMap();
            PlayFor(3);
            var guide = Stage.World.FindDeep("SubGuide")!;
            if (visit == 1) Tap(guide.FindDeep("Level")!);
            else
            {
                Tap((360, 60));
                PlayFor(1);
                Assert.Null(Stage.World.FindDeep("SubGuide"));
                Assert.Equal(SceneNames.Map, Stage.Scenes.Active);
                Player.GuideData.NewSubWorld.Value = false;
            }
        }
        Assert.Equal((0, 1, 0), (Level.CurrentWorld, Level.CurrentSubWorld, Level.CurrentLevel));

        PlayUntilScene(SceneNames.Play);
        OpenMap();
        PlayFor(6);
        Assert.Null(Stage.World.FindDeep("SubGuide"));
    }

    /// <summary>The invitation would lead to the first garden that isn't finished, so it is shown only if that is the new one.</summary>
    [Theory, InlineData(2, true), InlineData(1, false)]
    public void NewGardenIsOfferedOnlyIfTheOldOnesAreFinished(int lastBox, bool isInvited)
    {
        StartOnMap(newest: 49, shown: 48);
        Player.PlayerData.IsButterflyStart = true;
        Player.PlayerData.LastDailySignClaimDate = Stage.Clock.Now;
        Level.ButterflyUnlockSubworld = 1;
        Level.SetButterflyClaimBox(0, lastBox);
        PlayUntil(() => Player.PlayerData.IsButterflyHasNewUnlock);
        Assert.Equal(isInvited, CurrentDialog is ButterflyUnlockDialog);
        if (!isInvited) return;
        PlayFor(1);
        Tap(CurrentDialog!.Node.FindDeep("Visit")!);
        PlayUntilScene(SceneNames.ButterflyMap);
        Assert.False(Player.PlayerData.IsButterflyHasNewUnlock);
    }

    /// <summary>The back key would end the tutorial instead of closing the settings above it.</summary>
    [Fact]
    public void TutorialOfTheSecondSubWorldWaitsForTheSettings()
    {
        StartOnMap(newest: 13);
        OpenSettings(isAnimated: true);
        PlayFor(5);
        Stage.Input.KeyDown(Key.Escape);
        PlayFor(1);
        Assert.False(StaticUI.Instance.IsSettingShowing());
        Assert.False(Player.GuideData.NewSubWorld.Value);
    }

    /// <summary>The daily gift opens whatever the player does while the map shows the new levels. Level 13 is followed by a tutorial.</summary>
    [Theory]
    [InlineData(31, "looks on")]
    [InlineData(31, "drags")]
    [InlineData(13, "drags")]
    [InlineData(13, "opens a panel")]
    public void DailyGiftOpensAfterACompletedSubWorld(int newest, string action)
    {
        StartOnMap(newest);
        Player.PlayerData.LastDailySignClaimDate = Stage.Clock.Now.AddDays(-1);
        Player.GuideData.NewSubWorld.Value = newest != 13;
        // This is the state after the win of the last level.
        Player.ProcessData.Show13UserGuid = true;
        Level.UnlockedMapLevel = newest - 2;
        OpenMap();
        PlayFor(0.1f);
        for (var i = 0; i < 3 && action == "drags"; i++) Flick(1);
        if (action == "opens a panel")
        {
            SceneComponents.Find<MapSidebar>()!.ShowPanel(MapTab.Worlds);
            PlayFor(5);
            SceneComponents.Find<MapSidebar>()!.HidePanel();
        }
        PlayUntil(static () => SceneComponents.Find<MapSidebar>()!.OpenTab == MapTab.DailyGift);
    }

    /// <summary>An open tab hides the rest of the map. In the end all is shown again, however the tabs were clicked.</summary>
    [Fact]
    public void TabsHideTheRestOfTheMapAndRestoreIt()
    {
        StartOnMap(newest: 40);
        PlayFor(ArrivalDuration);
        var bar = SceneComponents.Find<MapSidebar>()!;
        var gear = Stage.World.FindDeep("SettingsButton")!;
        bar.ClickButton(MapTab.Worlds);
        PlayFor(1);
        Assert.Equal(MapTab.Worlds, bar.OpenTab);
        Assert.Equal(0f, gear.RealAlpha);
        Assert.True(StaticUI.Instance.isMapSidebarShowing);

        PressEscape();
        // A panel that is still closing handles the key, too.
        PressEscape();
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
        Assert.Equal(-1, bar.OpenTab);
        Assert.Equal(1f, gear.RealAlpha);
        Assert.False(StaticUI.Instance.isMapSidebarShowing);
        Assert.Equal(1f, World.LoadedPieces.First().Node.Alpha);
        Assert.Equal(0, Stage.World.FindDeep("Balance")!.X, 0.1f);
    }

    /// <summary>The map's own display of coins is hidden while a panel is open.</summary>
    [Fact]
    public void CoinBalanceOfADialogIsVisibleOverAPanel()
    {
        StartOnMap(newest: 40);
        PlayFor(ArrivalDuration);
        SceneComponents.Find<MapSidebar>()!.ShowPanel(MapTab.Worlds);
        PlayFor(1);
        Dialogs.ShowDialog(DialogType.QuitDialog);
        var balance = CurrentDialog!.Node.Add(CoinBalance.CreateOverlay());
        PlayFor(1);
        Assert.InRange(GetScreenPosition(balance).X, 360, 720);
    }

    /// <summary>The badge with the coins for signing in disappears after the inbox was opened once, or the player has signed in.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void BadgeOfTheInboxDisappearsAfterOpeningOrSigningIn(bool opensInbox)
    {
        StartOnMap(newest: 40);
        PlayFor(ArrivalDuration);
        var bar = SceneComponents.Find<MapSidebar>()!;
        var tab = (TabButton)bar.FindButton(MapTab.Inbox)!;
        Assert.Equal("+50", tab.BadgeText);

        if (opensInbox)
        {
            bar.ShowPanel(MapTab.Inbox);
            PlayFor(1);
            bar.HidePanel();
        }
        else
        {
            Stage.Web.IsOffline = false;
            AppFacade.Instance.GetFaceBookManager.OnLoginClick(new("Ann", "avatar_1"));
        }
        PlayUntil(() => tab.BadgeText == "");
    }

    /// <summary>The mark of the world that was just completed appears with an animation, but only at the first time.</summary>
    [Theory, InlineData(85, false), InlineData(86, true)]
    public void CompletedWorldsHaveAMark(int newest, bool isMarkedAtOnce)
    {
        StartOnMap(newest);
        PlayFor(ArrivalDuration);
        SceneComponents.Find<MapSidebar>()!.ShowPanel(MapTab.Worlds);
        PlayFor(1);
        Assert.Equal(isMarkedAtOnce, IsMarked("Green Meadows"));
        Assert.False(IsMarked("Lighthouse Bay"));
        PlayFor(1);
        Assert.True(IsMarked("Green Meadows"));
        Assert.False(IsMarked("Lighthouse Bay"));

        static bool IsMarked(string world) => Stage.World.FindDeep<WorldsPanel>()!.Node.FindDeep(world)!.FindDeep("Mark") is not null;
    }

    /// <summary>Taps, drags and presses the back key at random for more than a minute. In the end all parts of the map must be visible.</summary>
    [Fact]
    public void RandomInputLeavesNothingHidden()
    {
        StartOnMap(newest: 130);
        var random = new Random(1);
        for (var i = 0; i < 120; i++)
        {
            if (random.Next(5) == 0) Drag(GetRandomPosition(), GetRandomPosition(), frames: 4);
            else if (random.Next(4) == 0) AppFacade.Instance.GetKeyEventManager.NotifyBackPressed();
            else if (GetButtons(Stage.World).Concat(GetButtons(Stage.Persistent)).ToArray() is { Length: > 0 } buttons)
                Tap(GetScreenPosition(random.GetItems(buttons, 1)[0]));
            PlayFor(random.NextSingle() * 0.9f);
            if (Stage.Scenes.Active == SceneNames.Map) continue;
            PlayFor(2);
            OpenMap();
        }
        // The last tap may have started a scene change.
        PlayFor(2);
        if (Stage.Scenes.Active != SceneNames.Map) OpenMap();
        // Closes everything that is open.
        PlayUntil(() =>
        {
            if (CurrentDialog is { } dialog) dialog.Close();
            SceneComponents.Find<MapSidebar>()!.HidePanel();
            if (StaticUI.Instance.IsSettingShowing()) CloseSettings();
            return !StaticUI.Instance.HasSomethingShow() && Dialogs.Current is null;
        });
        PlayFor(3);
        foreach (var name in new[] { "SettingsButton", "Tabs", "SideButtons", "WorldName", "Balance" })
            Assert.Equal((name, 1f, true), (name, Stage.World.FindDeep(name)!.RealAlpha, IsInsideScreen(name)));

        Vec2 GetRandomPosition() => (random.Next(720), random.Next(1280));
        static bool IsInsideScreen(string name) => GetScreenPosition(Stage.World.FindDeep(name)!).X is >= 0 and <= 720;
    }

    /// <summary>Returns all visible buttons except those of the levels, which would leave the map.</summary>
    private static IEnumerable<Button> GetButtons(Node node) => !node.Active || node.Name == "Levels" ? []
        : node.Children.SelectMany(GetButtons).Concat(node is Button { Interactable: true, RealAlpha: > 0 } button ? [button] : []);

    [Fact]
    public void IdleMapAllocatesNoMemory()
    {
        StartOnMap(newest: 40);
        PlayFor(8);
        Allocations.AssertNone(static () => PlayFor(1));
    }
}
