/*
 * Checks the page manager with six made-up pages that share the class TestPage and differ in their
 * config rows. The constructor enters a puzzle game, adds the rows and empties the static list in
 * which the pages note what happens to them. Open waits until the pages have settled, and tests
 * that need a state in between call Pages.OpenUI or play single frames. Results are read from
 * Shown, which lists the visible pages from bottom to top, and from the notes. The later tests use
 * the same pages for guides, dialogs and the banner, or play levels.
 */
using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>How pages take each other's place, lie over each other and come back.</summary>
public class PageTests : SideGameTest
{
    /// <summary>
    /// Full and Other push the other pages away. Low, High, Once and Kept lie over a full page.
    /// Once and Kept don't come back after being pushed away, and Kept is cached when it closes.
    /// </summary>
    private const string Full = "TestFull", Other = "TestOther", Low = "TestLow", High = "TestHigh", Once = "TestOnce", Kept = "TestKept";

    /// <summary>
    /// Static because the manager creates the pages from a type name, so they hold no reference to
    /// the test.
    /// </summary>
    private static readonly List<string> heard = [];

    public PageTests()
    {
        EnterPuzzleGame();
        Add(Full, full: true, back: true);
        Add(Other, full: true, back: true);
        Add(Low, full: false, back: true);
        Add(High, full: false, back: true);
        Add(Once, full: false, back: false);
        Add(Kept, full: false, back: false, kept: true);
        // The list outlives a single test, while this constructor runs before each one. Without
        // clearing, notes of the previous test would be compared too.
        heard.Clear();
    }

    /// <summary>
    /// The parameter steers the page: "faulty" makes it throw while opening, and "greets" makes it
    /// open another page in the middle of its own opening.
    /// </summary>
    public sealed class TestPage : PageBase
    {
        public bool Faulty => pageParam is "faulty";
        protected override Node CreateView() => new Panel { Anchor = Anchor.Fill };
        protected override void OnBeginOpen(bool pIsBack)
        {
            if (Faulty) throw new InvalidOperationException("as ordered");
            // A full page that returns with parameter 1 notes "TestFull back 1". Without a
            // parameter the trailing space is trimmed.
            heard.Add($"{pageConfig.Name}{(pIsBack ? " back" : "")} {pageParam}".TrimEnd());
            // Opened without waiting, because this runs inside the opening of the page itself.
            if (pageParam is "greets") Pages.OpenUI(Low);
        }
        protected override void OnReopen() => heard.Add($"{pageConfig.Name} again {pageParam}");
        protected override void OnClosed() => heard.Add($"{pageConfig.Name} gone");
    }

    /// <summary>
    /// Path names the same class for each row, so one class serves all names. Setting by key
    /// replaces an existing row, where adding it twice would throw.
    /// </summary>
    private static void Add(string name, bool full, bool back, bool kept = false) => AppFacade.Instance.ConfigManager.Pages[name] = new()
    {
        Name = name, Path = typeof(TestPage).AssemblyQualifiedName!, CloseOtherPage = full, CanBack = back, MaskAlpha = full ? -1 : 0.5f, NeedCache = kept,
    };

    private static PageBase Open(string name, object? param = null)
    {
        var page = Pages.OpenUI(name, param)!;
        WaitForPages();
        return page;
    }

    /// <summary>
    /// GetCoverPage returns the topmost page first. With Low and then High opened over Full it
    /// gives High, Low, which is reversed and put behind Full.
    /// </summary>
    private static string[] Shown => [.. Pages.GetCoverPage(Pages.GetCurrentFullPage()!)
        .Select(static page => page.pageConfig.Name).Reverse().Prepend(Pages.GetCurrentFullPage()!.pageConfig.Name)];

    [Fact]
    public void AFullPageGivesBackWhatItPushedAway()
    {
        Open(Full, 1);
        Open(Low, 2);
        Open(Once, 3);
        Open(High, 4);
        var other = Open(Other);
        Assert.Equal([Other], Shown);
        // Forgets the first openings, so that the notes below come from the return alone.
        heard.Clear();
        other.Close();
        WaitForPages();
        Assert.Equal([Full, Low, High], Shown);
        // Parameters 1, 2 and 4 return with their pages. The 3 is missing because Once has CanBack
        // set to false.
        Assert.Equal(["TestFull back 1", "TestLow back 2", "TestHigh back 4"], heard.Where(static line => line.Contains("back")));
        Assert.False(Stage.Input.IsLocked);
    }

    [Fact]
    public void AnOpenPageComesToTheFront()
    {
        Open(Full, 1);
        Open(Low);
        Open(High);
        // Low is open already, so it moves above High and takes the new parameter. A second Low
        // would show up in the list.
        Open(Low, "anew");
        Assert.Equal([Full, High, Low], Shown);
        Assert.Contains("TestLow again anew", heard);
        Open(Full, 2);
        Assert.Equal([Full], Shown);
        // Opening Full again removes the pages over it but keeps its parameter 1. The 2 is not
        // taken over.
        Assert.Equal(1, Pages.Current!.pageParam);
    }

    [Fact]
    public void WhatAPageOpensAsItComesLiesOverIt()
    {
        var page = Open(Full, "greets");
        // Low is opened before Full has finished opening, and still has to be the last child,
        // which lies on top.
        Assert.Same(Pages.Current!.Node, page.Node.Parent!.Children[^1]);
    }

    [Fact]
    public void AClosedPageTakesThoseAboveItAlong()
    {
        Open(Full);
        var low = Open(Low);
        Open(High);
        // High lies above Low and has to go with it, although it isn't closed itself.
        low.Close();
        WaitForPages();
        Assert.Equal([Full], Shown);
        Assert.True(low.Destroyed);
    }

    [Fact]
    public void WithoutAWayBackThePlayerComesHome()
    {
        Open(Full).Close();
        WaitForPages();
        Assert.Equal([PageManager.DEFAULT_PAGE_NAME], Shown);
        Assert.Empty(Errors);
        // Home has nothing behind it. Closing it reports an error, and the page is there again
        // instead of an empty screen.
        Pages.Current!.Close();
        WaitForPages();
        Assert.Equal([PageManager.DEFAULT_PAGE_NAME], Shown);
        Assert.Contains("History wrong", Assert.Single(Errors));
        Errors.Clear();
    }

    [Fact]
    public void PopUpsWaitForTheirTurn()
    {
        Open(Full);
        Pages.AddOpenTask(High, priority: 2);
        Pages.AddOpenTask(Low, priority: 0);
        Pages.AddOpenTask(Once, priority: 1);
        // Low is queued already, so this task is dropped. The loop below would otherwise meet the
        // parameter "a second one".
        Pages.AddOpenTask(Low, "a second one");
        // A lower number comes first: Low with 0, Once with 1, High with 2. The next one appears
        // when the one before it is closed.
        foreach (var name in new[] { Low, Once, High })
        {
            WaitForPages();
            Assert.Equal([Full, name], Shown);
            Assert.Null(Pages.Current!.pageParam);
            Pages.Current.Close();
        }
        var other = Open(Other);
        // The task is bound to Full, so it waits while Other is the full page and opens once Full
        // is back.
        Pages.AddOpenTask(Low, wantOpenInFullPage: Full);
        WaitForPages();
        Assert.Equal([Other], Shown);
        other.Close();
        WaitForPages();
        Assert.Equal([Full, Low], Shown);
        // A page that closes others can't be queued as a pop-up. It is reported as an error.
        Pages.AddOpenTask(Other);
        Assert.Contains("Should Add level 2 UI", Assert.Single(Errors));
        Errors.Clear();
    }

    [Fact]
    public void AKeptPageIsTheSameOneAgain()
    {
        Open(Full);
        var kept = Open(Kept);
        kept.Close();
        WaitForPages();
        Assert.Same(kept, Open(Kept));
        Assert.True(kept.Node.ActiveInHierarchy);
        // Opened again while it is still on its way out.
        kept.Close();
        // One frame in place of WaitForPages keeps the page in the middle of closing. Opening it
        // now has to undo that, or the end of the closing would hide it.
        PlayFrame();
        Open(Kept);
        Assert.True(kept is { isOpened: true, Node.ActiveInHierarchy: true });
    }

    [Fact]
    public void ThePointerIsFreeAgainWhateverHappens()
    {
        Open(Full);
        // The page throws in OnBeginOpen. It is shown nevertheless, the error is reported once,
        // and the lock on the input is released.
        Open(Low, "faulty");
        Assert.False(Stage.Input.IsLocked);
        Assert.Equal([Full, Low], Shown);
        Assert.Contains("as ordered", Assert.Single(Errors));
        Errors.Clear();

        // Not awaited, so the scene changes while the page is opening and the input is locked. The
        // lock has to go although the pages leave with their scene.
        Pages.OpenUI(Other);
        Pages.SetTransparentShadowActive(true);
        Assert.True(Stage.Input.IsLocked);
        Stage.Scenes.Load(SceneNames.Map);
        PlayFor(0.5f);
        Assert.False(Stage.Input.IsLocked);
    }

    /// <summary>In a level, on the islands and on the page of a win.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(4)]
    public void TheBannerIsThereOnEachPage(int playMode)
    {
        TestAdLibrary.HasBanner = true;
        AppFacade.Instance.ActivityManager.OpenTestWeek(playMode);
        Hub.OpenGameStartPage(new());
        WaitForPages();
        // Level 1 is entered twice and ended differently, first by leaving and then by winning.
        // The banner is checked in the level and on the page that follows.
        foreach (var end in new Action[] { () => CurrentRun.Leave(), () => CurrentRun.Win() })
        {
            EnterLevel(1);
            Assert.NotNull(Stage.Persistent.Find("Banner"));
            end();
            PlayFor(3);
            Assert.False(Pages.Current is LevelPage);
            Assert.NotNull(Stage.Persistent.Find("Banner"));
        }
    }

    /// <summary>Hours away lead out of a level without closing its page. In a game that is never closed they would pile up.</summary>
    [Fact]
    public void NobodyRemembersALevelThatWasLeft()
    {
        // ToList runs through the games now. Without it no level would be opened before the
        // collection, and counting would do so too late.
        var pages = SideGame.All.Select(Leave).ToList();
        GC.Collect();
        // The last one stays until the next comes.
        Assert.InRange(pages.Count(static page => page.IsAlive), 0, 1);

        // A separate method, so that no local variable of the test keeps a page alive. What leaves
        // it is a weak reference, which doesn't prevent collection.
        static WeakReference Leave(SideGame game)
        {
            TestLevel.Open($"{game.Name}-3");
            PlayUntil(static () => PageManager.Instance?.Current is LevelPage { isOpened: true });
            var page = new WeakReference(Pages.Current);
            AppFacade.Instance.GetSceneLoadManager.ReturnToTitle();
            PlayUntil(static () => Stage.Scenes.Active == SceneNames.Login);
            PlayFor(3);
            return page;
        }
    }

    /// <summary>Also on a screen of another shape, with the hand and the words.</summary>
    [Fact]
    public void GuideSpotlightFollowsItsTarget()
    {
        var page = Open(Full);
        var (tapped, guide) = (0, new UITileGameGuide());
        var target = page.Node.Add(new Panel
        {
            Picture = "ui/box-20", Size = (100, 100), Anchor = Anchor.BottomLeft, Position = (120, 300), Scale = (0.5f, 0.5f),
        });
        page.Node.Add(guide).AddGuideStep(new("Look!") { Target = target, IsNeedArrow = true, IsNeedAnimation = true, OnClickMaskAction = () => tapped++ });
        guide.AddFullScreenGuideStep("That was it.");
        guide.StartGuide();
        PlayFor(1);
        // The screen changes its shape and the target moves while the guide is open. The light has
        // to follow both.
        Stage.Screen.Resize((1280, 800));
        target.X += 60;
        PlayFor(0.1f);
        var (light, hand, board) = (guide.FindDeep("Mask")!, guide.FindDeep("Hand")!, guide.FindDeep<GuideBoard>()!);
        Assert.Equal(0, Vec2.Distance(target.WorldPosition, light.WorldPosition), 0.01f);
        // Hand and board are placed once more by explicit calls. If they had followed the target
        // already, their positions stay the same.
        var beside = (hand.WorldPosition, board.WorldPosition);
        board.PointAt(light);
        ((GuideHand)hand).TapOn(target);
        Assert.Equal(beside, (hand.WorldPosition, board.WorldPosition));
        // What lies in the light is heard by itself.
        var clicks = 0;
        // Counts the sounds played. The tap on the target runs its action once and adds no sound,
        // while the tap in the corner ends the second step with one.
        Stage.Audio.Played += (_, _) => clicks++;
        Tap(target);
        Assert.Equal((1, 0), (tapped, clicks));
        Tap((5, 5));
        Assert.Null(Pages.Guide);
        Assert.Equal(1, clicks);
    }

    /// <summary>A page that is just opening hasn't laid out its parts yet.</summary>
    [Fact]
    public void AGuidePointsAtOnceWhereItsTargetWillStand()
    {
        var (page, guide, target) = (Open(Full), new UITileGameGuide(), new Panel { Size = (100, 100) });
        // The tall node joins the column after the target, so the layout still has to settle where
        // the target stands.
        page.Node.Add(new Column { Children = [target] }).Add(new Node { Size = (100, 400) });
        page.Node.Add(guide).AddGuideStep(new("Look!") { Target = target });
        guide.StartGuide();
        var board = guide.FindDeep<GuideBoard>()!;
        // Read before any frame is played. If the guide had pointed at a target not yet laid out,
        // the board would move in the next frames.
        var first = board.WorldPosition;
        PlayFor(0.1f);
        Assert.Equal(0, Vec2.Distance(first, board.WorldPosition), 0.01f);
    }

    [Fact]
    public void NobodyPlaysWhileSomethingLiesOverThePage()
    {
        var page = Open(Full);
        Assert.True(page.IsInForeground);
        var over = Open(Low);
        Assert.False(page.IsInForeground);
        over.Close();
        WaitForPages();
        Assert.True(page.IsInForeground);
        var guide = page.Node.Add(new UITileGameGuide());
        guide.AddFullScreenGuideStep("Look!");
        guide.StartGuide();
        Assert.False(page.IsInForeground);
        // The tap ends the only step of the guide, so the page is in front again.
        Tap(page.Node);
        Assert.True(page.IsInForeground);
        // A dialog is no page of the manager, but it has to count as lying over the page too.
        DialogController.instance!.Open(new QuitDialog());
        Assert.False(page.IsInForeground);
    }
}
