/*
 * Sends presses, moves and releases to a canvas and checks which node is hovered, pressed, dragged
 * or clicked. The constructor adds one button of 200 x 100 that counts its clicks. The tests then
 * put other nodes in front of it or elsewhere, act through the inherited Press, Move, Release and
 * Tap, and read the result right after. CancelListener and DragRecorder note the callbacks that a
 * count of clicks doesn't show.
 */
namespace Quillet.Tests;

/// <summary>Which node receives pointer events, and when a press counts as a click.</summary>
public class PointerTests : StageTest
{
    private readonly Canvas canvas;
    private readonly Button button;
    /// <summary>
    /// Shared by the button and by some of the nodes that tests add, so a click on the wrong one
    /// shows in the count too.
    /// </summary>
    private int clicks;

    public PointerTests()
    {
        canvas = Stage.World.Add(new Canvas());
        button = canvas.Add(new Button { Size = (200, 100), Click = () => clicks++ });
    }

    private static Input Input => Stage.Input;

    [Fact]
    public void ATapWithinOneFrameIsReportedAsPressAndRelease()
    {
        // Both calls come before the frame. Input spreads them over two frames, so that code which
        // looks once per frame sees the press as well as the release.
        Input.Press(GetScreenPosition(button));
        Input.Release(GetScreenPosition(button));
        CheckFrame(() => Assert.True(Input is { WasPointerPressed: true, IsPointerHeld: true, WasPointerReleased: false } && Input.IsPressing(button)));
        CheckFrame(() => Assert.True(Input is { WasPointerPressed: false, IsPointerHeld: false, WasPointerReleased: true }));
        Assert.Equal(1, clicks);
        CheckFrame(() => Assert.False(Input.WasPointerReleased));
    }

    [Fact]
    public void OnlyAReleaseOnThePressedNodeIsAClick()
    {
        var other = canvas.Add(new Button { Size = (200, 100), Y = 300, Click = () => Assert.Fail("the press began elsewhere") });
        Press(GetScreenPosition(button));
        Move(GetScreenPosition(other));
        Release();
        Assert.Equal(0, clicks);

        Press(GetScreenPosition(button));
        // Leaving the button and coming back before the release doesn't spoil the click.
        Move(GetScreenPosition(other));
        Move(GetScreenPosition(button));
        Release();
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void APressAtTheEdgeIsAClickAlthoughThePressedButtonShrinks()
    {
        // Half the button is 100 x 50, so this is one unit inside the corner. While it is held,
        // the button shrinks away from under the pointer.
        Press(GetScreenPosition(button) + (99, 49));
        PlayFor(0.3f);
        Release();
        Assert.Equal(1, clicks);
    }

    /// <summary>
    /// When a click removes or covers its button, the second click of a double click must not hit what appears there. Clicks at another place, or
    /// a little later, count.
    /// </summary>
    [Theory]
    [InlineData("hidden"), InlineData("destroyed"), InlineData("switched off"), InlineData("covered"), InlineData("a frame later")]
    public void TheSecondClickOfADoubleClickDoesntHitTheNodeBehind(string how)
    {
        // Added later and at the same place, so it lies in front of the large button until its
        // click takes it away.
        var close = canvas.Add(new Button { Size = (60, 60) });
        // In the "covered" case the new button counts into clicks as well, so the second click may
        // reach neither button.
        close.Click = how switch
        {
            "hidden" => () => close.Active = false,
            "destroyed" => close.Destroy,
            "switched off" => () => (close.Interactable, close.Touchable) = (false, false),
            "covered" => () => canvas.Add(new Button { Size = (200, 100), Click = () => clicks++ }),
            _ => () => close.After(0.01f, close.Destroy),
        };
        Tap(close);
        PlayFor(0.1f);
        Press(GetScreenPosition(button));
        // The ignored press can't be turned into a drag either.
        Assert.False(Input.TryTakeOverPress(button));
        Release();
        Assert.Equal(0, clicks);
        // 80 units aside is still on the button, whose half width is 100, but far enough from the
        // first click to count at once.
        Tap(GetScreenPosition(button) + (80, 0));
        Assert.Equal(1, clicks);
        // After this wait the first place accepts clicks again.
        PlayFor(0.4f);
        Tap(button);
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void ADragRightAfterAClickIsNoDoubleClick()
    {
        var close = canvas.Add(new Button { Size = (60, 60) });
        close.Click = close.Destroy;
        Tap(close);
        Press(GetScreenPosition(button));
        // The press begins like the second click of a double click, but 40 units of movement make
        // it a drag, which the button may take over.
        Move(GetScreenPosition(button) + (40, 0));
        Assert.True(Input.TryTakeOverPress(button));
    }

    [Theory]
    [InlineData("lock"), InlineData("cover"), InlineData("group"), InlineData("hidden"), InlineData("destroyed")]
    public void APressIsCancelledWhenItsNodeCantBeTouchedAnyMore(string how)
    {
        var cancelled = 0;
        // Counts the calls of OnCancel, since a missing click alone wouldn't show that the node
        // was told.
        button.AddComponent(new CancelListener { Cancelled = () => cancelled++ });
        Press(GetScreenPosition(button));
        var token = default(IDisposable);
        var cover = new Panel { Anchor = Anchor.Fill, Touchable = true };
        if (how == "lock") token = Input.LockPointer("test");
        else if (how == "cover") canvas.Add(cover);
        else if (how == "group") canvas.Interactable = false;
        else if (how == "hidden") button.Active = false;
        else button.Destroy();
        PlayFrame();
        PlayFrame();
        // The "group" case is left out here and only checked by its cancel and its missing click.
        Assert.False(how != "group" && Input.IsPressing(button));

        // The node can be touched again, but the cancelled press must not click it.
        token?.Dispose();
        cover.DestroyNow();
        canvas.Interactable = true;
        if (how != "destroyed") button.Active = true;
        Release();
        Assert.Equal(0, clicks);
        // A destroyed button takes its listener with it and hears nothing. Otherwise the cancel
        // comes exactly once, although two frames were played.
        Assert.Equal(how is "destroyed" ? 0 : 1, cancelled);
    }

    [Theory]
    [InlineData("let go", "end")]
    [InlineData("lock", "cancel"), InlineData("cover", "cancel"), InlineData("hidden", "cancel"), InlineData("another window", "cancel")]
    public void InterruptedDragIsCancelled(string how, string expected)
    {
        var dragged = canvas.Add(new DragRecorder { Size = (200, 100), Y = 300, Touchable = true });
        Press(GetScreenPosition(dragged));
        // 60 units are enough to turn the press into a drag.
        Move(GetScreenPosition(dragged) + (60, 0));
        var token = default(IDisposable);
        if (how == "lock") token = Input.LockPointer("test");
        else if (how == "cover") canvas.Add(new Panel { Anchor = Anchor.Fill, Touchable = true });
        else if (how == "hidden") dragged.Active = false;
        else if (how == "another window") Stage.SetFocused(false);
        // The interruption has to be noticed in a frame of its own, before the release arrives.
        if (how != "let go") PlayFrame();
        Release();
        token?.Dispose();
        // Exactly one event: a cancelled drag must not get an "end" from the later release.
        Assert.Equal([expected], dragged.Events);
    }

    [Fact]
    public void ThePointerIsLockedUntilAllLocksAreDisposed()
    {
        var (first, second) = (Input.LockPointer("flight"), Input.LockPointer("dialog"));
        first.Dispose();
        // Disposing a lock twice must not count twice, or it would release the lock of the dialog.
        first.Dispose();
        Assert.Equal(["dialog"], Input.LockReasons);
        // This tap is lost for good: the count at the end is 1, from the tap after the last lock
        // is gone.
        Tap(button);
        Assert.False(Input.IsPointerOver(button));
        second.Dispose();
        Tap(button);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void TheFrontMostNodeGetsThePointer()
    {
        Node FindHoveredNode()
        {
            // Goes aside and back, so that the pointer moves even if it already rests on the
            // button.
            Move(GetScreenPosition(button) + (1, 0));
            Move(GetScreenPosition(button));
            return Input.HoveredNode!;
        }
        var later = canvas.Add(new Panel { Size = (200, 100), Touchable = true });
        // With equal draw orders, the node added later is in front.
        Assert.Equal(later, FindHoveredNode());
        button.DrawOrder = 1;
        Assert.Equal(button, FindHoveredNode());
        later.DrawOrder = 2;
        Assert.Equal(later, FindHoveredNode());
        later.IgnoresPointer = true;
        Assert.Equal(button, FindHoveredNode());
        later.IgnoresPointer = false;
        // No camera draws layer 5 yet, and what isn't drawn can't be hit.
        later.Layer = 5;
        Assert.Equal(button, FindHoveredNode());
        // Draws layer 5, but before the button's camera, so the button remains in front. The next
        // camera draws it afterwards and brings the panel to the front.
        Stage.Persistent.Add(new Camera("Map") { LayerMask = 1 << 5, DrawOrder = -1 });
        Assert.Equal(button, FindHoveredNode());
        Stage.Persistent.Add(new Camera("Guide") { LayerMask = 1 << 5, DrawOrder = 1 });
        Assert.Equal(later, FindHoveredNode());
    }

    [Fact]
    public void ADisabledButtonStillCoversNodesBehindIt()
    {
        // Lies in front of the counting button at the same place, so the tap must reach neither of
        // them.
        canvas.Add(new Button { Size = (200, 100), Interactable = false, Click = () => Assert.Fail("it is switched off") });
        Tap(button);
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void ClippedPartsCantBeTouched()
    {
        var window = canvas.Add(new Node { Size = (100, 100), Y = 300, ClipsChildren = true });
        var inner = window.Add(new Panel { Size = (300, 100), Touchable = true });
        Move(GetScreenPosition(inner));
        Assert.Equal(inner, Input.HoveredNode);
        // 80 units from the centre is within the panel, which reaches to 150, but outside the
        // window, which ends at 50.
        Move(GetScreenPosition(inner) + (80, 0));
        Assert.Null(Input.HoveredNode);
    }

    [Fact]
    public void AnExceptionInAClickHandlerIsLogged()
    {
        button.Click = () => throw new InvalidOperationException("broken");
        var other = canvas.Add(new Button { Size = (200, 100), Y = 300, Click = () => clicks++ });
        Tap(button);
        // The second button still has to work after the exception in the first one's handler.
        Tap(other);
        Assert.Equal(1, clicks);
        Assert.Contains("broken", Assert.Single(Errors));
        Errors.Clear();
    }

    [Fact]
    public void FramesWithoutChangesAllocateNothing()
    {
        // Puts controls of several kinds and a long list in the tree, so that the measured frames
        // have to pass through them while only the pointer moves.
        canvas.Add(new Column
        {
            Spacing = 4,
            Children = [new Label { Text = "one" }, new Toggle(), new Slider(), new TextField { Text = "two" }, new Badge("3")],
        });
        canvas.Add(new ScrollList { Size = (300, 300), Count = 100 });
        Allocations.AssertNone(static () =>
        {
            for (var i = 0; i < 100; i++) Move((i, i));
        });
    }

    /// <summary>
    /// Runs the check between Update and EndFrame, while the press and release flags of this frame
    /// still apply.
    /// </summary>
    private static void CheckFrame(Action check)
    {
        Stage.Update(FrameTime);
        check();
        Stage.EndFrame();
    }

    private sealed class DragRecorder : Node, IDragTarget
    {
        public List<string> Events { get; } = [];

        /// <summary>
        /// Accepts each direction, so the test doesn't depend on which way the pointer goes.
        /// </summary>
        bool IDragTarget.WantsDrag(Vec2 direction) => true;
        void IDragTarget.OnDrag(Vec2 screenPosition) { }
        void IDragTarget.OnDragEnd(Vec2 screenPosition) => Events.Add("end");
        void IDragTarget.OnDragCancel() => Events.Add("cancel");
    }

    private sealed class CancelListener : Component, IPointerTarget
    {
        public required Action Cancelled { get; init; }

        /// <summary>
        /// Called through the interface by the pointer handling, not by the tests themselves.
        /// </summary>
        void IPointerTarget.OnCancel() => Cancelled();
    }
}
