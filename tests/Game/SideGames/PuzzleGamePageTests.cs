/*
 * Drives the page manager of the puzzle games with one small test page, registered under several
 * names that differ only in their settings. The constructor enters a game, adds these settings to
 * the page table and empties the shared event list. Tests then open pages through OpenPage, which
 * waits until the change is over, and compare ShownPages, from the full page up to the front
 * popup, with what is expected. Each TestPage writes its openings, returns and closings to the
 * event list, and its parameter can make it fail, open a popup or start a tutorial. The later
 * tests use the same setup for banners, memory, tutorials and the foreground state.
 */
using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>Pages of the puzzle games: full pages replace each other, popups lie above them, and closed pages return to the one before.</summary>
public class PuzzleGamePageTests : SideGameTest
{
    private const string FullPage = "TestFull", OtherFullPage = "TestOther", Popup = "TestLow", SecondPopup = "TestHigh",
        PopupWithoutReturn = "TestOnce", CachedPopup = "TestKept";

    /// <summary>
    /// Static because the pages are created from their type name and know nothing of the test
    /// object. The list therefore outlives a test, and the constructor has to clear it.
    /// </summary>
    private static readonly List<string> events = [];

    public PuzzleGamePageTests()
    {
        EnterPuzzleGame();
        Register(FullPage, isFull: true, canReturn: true);
        Register(OtherFullPage, isFull: true, canReturn: true);
        Register(Popup, isFull: false, canReturn: true);
        Register(SecondPopup, isFull: false, canReturn: true);
        Register(PopupWithoutReturn, isFull: false, canReturn: false);
        Register(CachedPopup, isFull: false, canReturn: false, isCached: true);
        events.Clear();
    }

    /// <summary>
    /// Stands in for all registered names, so pageConfig.Name is what tells the entries in the
    /// event list apart.
    /// </summary>
    public sealed class TestPage : PageBase
    {
        private bool ShouldFail => pageParam is "faulty";
        protected override Node CreateView() => new Panel { Anchor = Anchor.Fill };
        protected override void OnBeginOpen(bool isReturning)
        {
            // Thrown before the entry is added, so a faulty opening leaves no trace in the event
            // list.
            if (ShouldFail) throw new InvalidOperationException("as ordered");
            // A return with parameter 1 gives "TestFull back 1". Without a parameter the text
            // would end in a space, which TrimEnd removes.
            events.Add($"{pageConfig.Name}{(isReturning ? " back" : "")} {pageParam}".TrimEnd());
            // The popup is requested while this page is itself still opening, which is the case
            // that PopupOpenedByAPageLiesInFrontOfIt needs.
            if (pageParam is "opens a popup") Pages.OpenUI(Popup);
            if (pageParam is "starts a tutorial") StartTutorial();
        }
        protected override void OnReopen() => events.Add($"{pageConfig.Name} again {pageParam}");
        protected override void OnClosed() => events.Add($"{pageConfig.Name} gone");
        private void StartTutorial()
        {
            var guide = Node.Add(new UITileGameGuide());
            guide.AddFullScreenGuideStep("Look!");
            guide.StartGuide();
        }
    }

    /// <summary>
    /// The assembly-qualified type name in Path leads every name to TestPage. CloseOtherPage
    /// separates full pages from popups, and CanBack decides whether a page comes back when the
    /// full page above it closes.
    /// </summary>
    private static void Register(string name, bool isFull, bool canReturn, bool isCached = false) => AppFacade.Instance.ConfigManager.Pages[name] = new()
    {
        Name = name, Path = typeof(TestPage).AssemblyQualifiedName!, CloseOtherPage = isFull, CanBack = canReturn, MaskAlpha = isFull ? -1 : 0.5f,
        NeedCache = isCached,
    };

    /// <summary>
    /// Returns the page only after WaitForPages, so callers can check or close it at once. Tests
    /// that need a half-opened page call Pages.OpenUI directly.
    /// </summary>
    private static PageBase OpenPage(string name, object? param = null)
    {
        var page = Pages.OpenUI(name, param)!;
        WaitForPages();
        return page;
    }

    /// <summary>Names of the full page and the popups above it.</summary>
    private static string[] ShownPages => [.. Pages.GetPagesAbove(Pages.GetCurrentFullPage()!)
        .Select(static page => page.pageConfig.Name).Reverse().Prepend(Pages.GetCurrentFullPage()!.pageConfig.Name)];

    [Fact]
    public void ClosingAFullPageRestoresThePagesBefore()
    {
        // The numbers identify the pages: they show below that each page comes back with its own
        // parameter.
        OpenPage(FullPage, 1);
        OpenPage(Popup, 2);
        OpenPage(PopupWithoutReturn, 3);
        OpenPage(SecondPopup, 4);
        var other = OpenPage(OtherFullPage);
        Assert.Equal([OtherFullPage], ShownPages);
        // Drops the entries of the first openings, so that the check sees only the return.
        events.Clear();
        other.Close();
        WaitForPages();
        // The popup with parameter 3 is missing because it was registered with canReturn false.
        // The other pages keep their order, from back to front.
        Assert.Equal([FullPage, Popup, SecondPopup], ShownPages);
        Assert.Equal(["TestFull back 1", "TestLow back 2", "TestHigh back 4"], events.Where(static line => line.Contains("back")));
        Assert.False(Stage.Input.IsLocked);
    }

    [Fact]
    public void OpeningAnOpenPageBringsItToTheFront()
    {
        OpenPage(FullPage, 1);
        OpenPage(Popup);
        OpenPage(SecondPopup);
        // The popup already lies under the second one. It is moved to the front and told through
        // OnReopen, with the new parameter.
        OpenPage(Popup, "anew");
        Assert.Equal([FullPage, SecondPopup, Popup], ShownPages);
        Assert.Contains("TestLow again anew", events);
        OpenPage(FullPage, 2);
        Assert.Equal([FullPage], ShownPages);
        // Opening the full page again closed the popups above it, but the page keeps its first
        // parameter 1 and not the 2 passed here.
        Assert.Equal(1, Pages.Current!.pageParam);
    }

    [Fact]
    public void PopupOpenedByAPageLiesInFrontOfIt()
    {
        var page = OpenPage(FullPage, "opens a popup");
        // The last child of the common parent is the one in front. The popup must keep this place
        // although its opener finished opening after requesting it.
        Assert.Same(Pages.Current!.Node, page.Node.Parent!.Children[^1]);
    }

    /// <summary>The second click was meant for the button that opened the page.</summary>
    [Fact]
    public void DoubleClickDoesntEndTheTutorialOfANewPage()
    {
        var page = Pages.OpenUI(FullPage, "starts a tutorial")!;
        // Waits no longer than until the page is open, so that the first tap still falls into the
        // time of the double click guard.
        PlayUntil(() => page.isOpened);
        Tap(page.Node);
        Assert.NotNull(Pages.Guide);
        // Once this time is over, the same tap on the same node ends the only step, and with it
        // the tutorial.
        PlayFor(DoubleClickGuard.Duration);
        Tap(page.Node);
        Assert.Null(Pages.Guide);
    }

    [Fact]
    public void ClosingAPageClosesThoseAboveIt()
    {
        OpenPage(FullPage);
        var low = OpenPage(Popup);
        OpenPage(SecondPopup);
        // The lower popup is closed, and the one above must not stay behind without it.
        low.Close();
        WaitForPages();
        Assert.Equal([FullPage], ShownPages);
        Assert.True(low.IsDestroyed);
    }

    [Fact]
    public void ClosingTheLastPageLeadsToTheStartPage()
    {
        OpenPage(FullPage).Close();
        WaitForPages();
        Assert.Equal([PageManager.DEFAULT_PAGE_NAME], ShownPages);
        Assert.Empty(Errors);
        // The start page has nothing to return to. It is shown again, and exactly one error is
        // logged.
        Pages.Current!.Close();
        WaitForPages();
        Assert.Equal([PageManager.DEFAULT_PAGE_NAME], ShownPages);
        Assert.Contains("History wrong", Assert.Single(Errors));
        Errors.Clear();
    }

    [Fact]
    public void PopupsAreShownOneAfterTheOtherByPriority()
    {
        OpenPage(FullPage);
        // Added with the priorities 2, 0 and 1 but expected as 0, 1, 2: the smallest number comes
        // first.
        Pages.EnqueuePopup(SecondPopup, priority: 2);
        Pages.EnqueuePopup(Popup, priority: 0);
        Pages.EnqueuePopup(PopupWithoutReturn, priority: 1);
        Pages.EnqueuePopup(Popup, "a second one");
        foreach (var name in new[] { Popup, PopupWithoutReturn, SecondPopup })
        {
            WaitForPages();
            Assert.Equal([FullPage, name], ShownPages);
            // The popup queued a second time carries a parameter, so null proves that the first
            // entry is shown, not that one.
            Assert.Null(Pages.Current!.pageParam);
            Pages.Current.Close();
        }

        var other = OpenPage(OtherFullPage);
        // Bound to a full page that is covered at the moment, so the popup has to wait until that
        // page is back.
        Pages.EnqueuePopup(Popup, fullPageName: FullPage);
        WaitForPages();
        Assert.Equal([OtherFullPage], ShownPages);

        other.Close();
        WaitForPages();
        Assert.Equal([FullPage, Popup], ShownPages);
        // The queue takes only popups. A full page is refused with an error.
        Pages.EnqueuePopup(OtherFullPage);
        Assert.Contains("Should Add level 2 UI", Assert.Single(Errors));
        Errors.Clear();
    }

    [Fact]
    public void CachedPageIsReused()
    {
        OpenPage(FullPage);
        var page = OpenPage(CachedPopup);
        page.Close();
        WaitForPages();
        // A page with NeedCache survives its closing, so the same object is opened again, unlike
        // the destroyed popup in ClosingAPageClosesThoseAboveIt.
        Assert.Same(page, OpenPage(CachedPopup));
        Assert.True(page.Node.ActiveInHierarchy);
        // Opens the page again while it is still closing.
        page.Close();
        // A single frame starts the closing without finishing it. The rest of it must not hide the
        // page that has been opened again.
        PlayFrame();
        OpenPage(CachedPopup);
        Assert.True(page is { isOpened: true, Node.ActiveInHierarchy: true });
    }

    [Fact]
    public void InputIsUnlockedAfterErrorsAndSceneChanges()
    {
        OpenPage(FullPage);
        // The exception from OnBeginOpen is logged. The page still counts as shown, and the lock
        // set for its opening must be lifted.
        OpenPage(Popup, "faulty");
        Assert.False(Stage.Input.IsLocked);
        Assert.Equal([FullPage, Popup], ShownPages);
        Assert.Contains("as ordered", Assert.Single(Errors));
        Errors.Clear();

        // Doesn't wait for the page, and locks the input as well, so the scene changes while a
        // lock is held.
        Pages.OpenUI(OtherFullPage);
        Pages.SetPointerLocked(true);
        Assert.True(Stage.Input.IsLocked);
        Stage.Scenes.Load(SceneNames.Map);
        PlayFor(0.5f);
        Assert.False(Stage.Input.IsLocked);
    }

    /// <summary>The banner is shown in levels, on the map and on the page after a win.</summary>
    [Theory]
    [InlineData(Tiles)]
    [InlineData(Bowl)]
    [InlineData(Blocks)]
    public void BannerIsShownOnEachPage(int playMode)
    {
        TestAdLibrary.HasBanner = true;
        AppFacade.Instance.ActivityManager.OpenTestWeek(playMode);
        Hub.OpenGameStartPage(new());
        WaitForPages();
        foreach (var end in new Action[] { () => CurrentRun.Leave(), () => CurrentRun.Win() })
        {
            EnterLevel(1);
            Assert.NotNull(Stage.Persistent.Find("Banner"));
            end();
            PlayFor(3);
            // Makes sure that the level page is really gone. Otherwise the next check would only
            // repeat the one made inside the level.
            Assert.False(Pages.Current is LevelPage);
            Assert.NotNull(Stage.Persistent.Find("Banner"));
        }
    }

    /// <summary>After hours of absence a level is left without closing its page. Such pages must not stay in memory.</summary>
    [Fact]
    public void PagesOfLeftLevelsAreReleased()
    {
        // ToList plays all games before the collection starts. A lazy query would open the levels
        // only while counting.
        var pages = SideGame.All.Select(OpenAndLeave).ToList();
        GC.Collect();
        // The last page stays in memory until the next one is opened.
        Assert.InRange(pages.Count(static page => page.IsAlive), 0, 1);

        // Only a weak reference leaves this function. In the test method itself, a local variable
        // could keep the page alive during the collection.
        static WeakReference OpenAndLeave(SideGame game)
        {
            TestLevel.Open($"{game.Name}-3");
            PlayUntil(static () => PageManager.Instance?.Current is LevelPage { isOpened: true });
            var page = new WeakReference(Pages.Current);
            AppFacade.Instance.GetSceneLoadManager.ReturnToTitle();
            PlayUntilScene(SceneNames.Login);
            PlayFor(3);
            return page;
        }
    }

    /// <summary>The hand and the text also follow when the window is resized.</summary>
    [Fact]
    public void SpotlightOfATutorialFollowsItsTarget()
    {
        var page = OpenPage(FullPage);
        var taps = 0;
        var guide = new UITileGameGuide();
        // Anchored to a corner, so resizing the screen moves it, and scaled to half, so its size
        // on the screen differs from Size.
        var target = page.Node.Add(new Panel
        {
            Picture = "ui/box-20", Size = (100, 100), Anchor = Anchor.BottomLeft, Position = (120, 300), Scale = (0.5f, 0.5f),
        });
        page.Node.Add(guide).AddGuideStep(new("Look!") { Target = target, IsNeedArrow = true, IsNeedAnimation = true, OnClickMaskAction = () => taps++ });
        guide.AddFullScreenGuideStep("That was it.");
        guide.StartGuide();
        PlayFor(1);
        Stage.Screen.Resize((1280, 800));
        // The target moves on its own as well, after the resize, and the guide gets no call about
        // either change.
        target.X += 60;
        PlayFor(0.1f);
        var spotlight = guide.FindDeep("Mask")!;
        var hand = guide.FindDeep("Hand")!;
        var board = guide.FindDeep<GuideBoard>()!;
        Assert.Equal(0, Vec2.Distance(target.WorldPosition, spotlight.WorldPosition), 0.01f);

        var positions = (hand.WorldPosition, board.WorldPosition);
        // Places hand and board afresh. If they had not followed the target by themselves, their
        // positions would change now.
        board.PointAt(spotlight);
        ((GuideHand)hand).TapOn(target);
        Assert.Equal(positions, (hand.WorldPosition, board.WorldPosition));

        // The target plays its own sound, so the spotlight plays none.
        var clicks = 0;
        Stage.Audio.Played += (_, _) => clicks++;
        Tap(target);
        Assert.Equal(1, taps);
        Assert.Equal(0, clicks);

        // The second step covers the whole screen, so a tap far from the target ends the tutorial,
        // this time with a sound.
        Tap((5, 5));
        Assert.Null(Pages.Guide);
        Assert.Equal(1, clicks);
    }

    /// <summary>When a page opens, its layout isn't calculated yet. The tutorial must point to the final position all the same.</summary>
    [Fact]
    public void TutorialPointsToTheFinalPositionAtOnce()
    {
        var page = OpenPage(FullPage);
        var guide = new UITileGameGuide();
        var target = new Panel { Size = (100, 100) };
        // The second child is added after the target and changes the layout of the column, which
        // no frame has calculated yet.
        page.Node.Add(new Column { Children = [target] }).Add(new Node { Size = (100, 400) });
        page.Node.Add(guide).AddGuideStep(new("Look!") { Target = target });
        guide.StartGuide();
        var board = guide.FindDeep<GuideBoard>()!;
        // Read before any frame is played. It must equal the position after the layout, or the
        // board would visibly jump.
        var firstPosition = board.WorldPosition;
        PlayFor(0.1f);
        Assert.Equal(0, Vec2.Distance(firstPosition, board.WorldPosition), 0.01f);
    }

    [Fact]
    public void PageIsInactiveWhileItIsCovered()
    {
        var page = OpenPage(FullPage);
        Assert.True(page.IsInForeground);
        var popup = OpenPage(Popup);
        Assert.False(page.IsInForeground);

        popup.Close();
        WaitForPages();
        Assert.True(page.IsInForeground);
        var guide = page.Node.Add(new UITileGameGuide());
        guide.AddFullScreenGuideStep("Look!");
        guide.StartGuide();
        // A tutorial takes the foreground from its own page, although no other page lies above it.
        Assert.False(page.IsInForeground);

        Tap(page.Node);
        Assert.True(page.IsInForeground);
        // Dialogs are opened apart from Pages, but they count as covering the page too.
        Dialogs.Open(new QuitDialog());
        Assert.False(page.IsInForeground);
    }
}
