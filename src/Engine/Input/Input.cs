namespace Quillet.Engine;

/// <summary>
/// The state of the pointer and the keyboard. Also sends their events to the right node: pointer events to the front-most node under the pointer,
/// unless the pointer is locked, and keys to <see cref="Focus"/> first. Code that reads the pointer itself must check <see cref="IsPointerOver"/> or
/// <see cref="IsPressing"/>. Otherwise, it reacts to clicks on something in front.
/// </summary>
public sealed class Input
{
    /// <summary>The longest time between the two clicks of a double click, in seconds.</summary>
    public const float MaxDoubleClickPause = 0.4f;

    /// <summary>Events that the host has reported since the last frame.</summary>
    private readonly Queue<InputEvent> events = new();

    private readonly List<Vec2> trail = [];
    private readonly HashSet<Key> heldKeys = [];

    /// <summary>The keys that went down or repeated in this frame, except those that the object with the <see cref="Focus"/> has used.</summary>
    private readonly HashSet<Key> pressedKeys = [];

    private readonly List<Lock> locks = [];
    private readonly PointerPress press;
    private readonly DoubleClickFilter doubleClickFilter = new();

    /// <summary>Whether the current press is ignored; see <see cref="ShouldIgnorePress"/>.</summary>
    private bool isPressIgnored;

    private IKeyTarget? focus;

    public Input() => press = new PointerPress(this);

    /// <summary>The pointer's position in pixels, counted from the lower left corner of the screen.</summary>
    public Vec2 PointerPosition { get; private set; }

    /// <summary>
    /// The positions that the pointer has passed since the last frame, up to the current one. Positions between two frames are only included on systems
    /// that record them. If the button was pressed or released in this frame, the trail starts or ends there.
    /// </summary>
    public IReadOnlyList<Vec2> Trail => trail;

    /// <summary>Whether the player has done anything since the last frame.</summary>
    public bool HasNewInput { get; private set; }

    public bool WasPointerPressed { get; private set; }
    public bool IsPointerHeld { get; private set; }
    public bool WasPointerReleased { get; private set; }

    /// <summary>The text that was typed in this frame while nothing had the <see cref="Focus"/>.</summary>
    public string TypedText { get; private set; } = "";

    /// <summary>The front-most touchable node under the pointer.</summary>
    public Node? HoveredNode { get; private set; }

    /// <summary>The node on which the current press began.</summary>
    public Node? PressedNode => press.Node;

    public bool IsDragging => press.IsDragging;

    /// <summary>The object that receives typed text and keys before all others; null for none.</summary>
    public IKeyTarget? Focus
    {
        get => focus;
        set
        {
            if (focus == value) return;
            var oldFocus = focus;
            focus = value;
            if (oldFocus is not null) InputTargets.Notify(oldFocus, false, static (target, isFocused) => target.OnFocus(isFocused));
            if (value is not null) InputTargets.Notify(value, true, static (target, isFocused) => target.OnFocus(isFocused));
        }
    }

    /// <summary>The window sets this to the system's clipboard. Without a window, text can only be copied within the game.</summary>
    public IClipboard Clipboard { get; set; } = new MemoryClipboard();

    /// <summary>
    /// Whether the wheel scrolls smoothly, like the touchpad of a Mac. One step then stands for ten points of finger movement, and the system lets
    /// the scrolling fade out after a swipe. On other systems, a step is one notch of a mouse wheel.
    /// </summary>
    public bool HasPreciseScrolling { get; set; }

    // ---- events from the host ----

    public void Move(Vec2 screenPosition) => Enqueue(EventKind.Move, screenPosition);

    /// <summary>Adds a position that the pointer passed between two frames. Only <see cref="Trail"/> contains it.</summary>
    public void AddTrailPoint(Vec2 screenPosition) => Enqueue(EventKind.TrailPoint, screenPosition);

    public void Press(Vec2 screenPosition) => Enqueue(EventKind.Press, screenPosition);
    public void Release(Vec2 screenPosition) => Enqueue(EventKind.Release, screenPosition);

    /// <param name="steps">Positive when scrolling up.</param>
    /// <param name="horizontalSteps">Positive when scrolling to the left.</param>
    public void Wheel(float steps, float horizontalSteps = 0) => Enqueue(EventKind.Wheel, (horizontalSteps, steps));

    public void KeyDown(Key key) => Enqueue(EventKind.KeyDown, key: key);
    public void KeyUp(Key key) => Enqueue(EventKind.KeyUp, key: key);
    public void Type(string text) => Enqueue(EventKind.Text, text: text);

    // ---- state for the game ----

    /// <summary>Whether the key went down in this frame, or repeats while it is held.</summary>
    public bool WasPressed(Key key) => pressedKeys.Contains(key);

    /// <summary>Whether the pointer's button or any key went down in this frame.</summary>
    public bool WasAnythingPressed => WasPointerPressed || pressedKeys.Count > 0;

    public bool IsHeld(Key key) => heldKeys.Contains(key);
    public bool IsShiftHeld => IsHeld(Key.LeftShift) || IsHeld(Key.RightShift);

    /// <summary>Whether the key for shortcuts such as copy and paste is held: Control, or Command on a Mac.</summary>
    public bool IsCommandHeld => IsHeld(Key.LeftControl) || IsHeld(Key.RightControl) || IsHeld(Key.LeftSuper) || IsHeld(Key.RightSuper);

    /// <summary>Whether the pointer is over the node, or over a node below it in the tree, and nothing else is in front.</summary>
    public bool IsPointerOver(Node node) => !IsLocked && InputTargets.IsSameOrBelow(HoveredNode, node);

    /// <summary>Whether the button was pressed on the node, or on a node below it in the tree, and is still held.</summary>
    public bool IsPressing(Node node) => IsPointerHeld && !IsLocked && InputTargets.IsSameOrBelow(PressedNode, node);

    /// <summary>
    /// Makes a node under the pointer the <see cref="PressedNode"/>. This only works if the button is held and no other node is pressed.
    /// </summary>
    public bool TryTakeOverPress(Node node)
    {
        if (!IsPointerHeld || isPressIgnored || PressedNode is not null || !IsPointerOver(node)) return false;
        press.Node = node;
        return true;
    }

    /// <summary>
    /// Must be called by a node after it has handled a click. If the click closed, covered or disabled the node, the second click of a double click is
    /// ignored. Otherwise, it would hit what is now in the same place.
    /// </summary>
    internal void RegisterClick(Node node)
    {
        var isOutOfReach = !InputTargets.IsInteractable(node) || !InputTargets.IsSameOrBelow(Picking.FindFrontMost(PointerPosition), node);
        doubleClickFilter.RegisterClick(node, PointerPosition, isOutOfReach);
    }

    /// <summary>Like <see cref="RegisterClick"/>, for something that isn't a node, or that moves away when it is clicked.</summary>
    public void IgnoreSecondClick(Vec2 screenPosition) => doubleClickFilter.RegisterClick(node: null, screenPosition, hasRemovedTarget: true);

    /// <summary>
    /// Whether a press at this position is the second click of a double click whose first click removed the target. Such a press must be ignored.
    /// </summary>
    public bool ShouldIgnorePress(Vec2 screenPosition) => doubleClickFilter.ShouldIgnore(screenPosition);

    public bool IsLocked => locks.Count > 0;

    /// <summary>The reasons given to <see cref="LockPointer"/>, for logs.</summary>
    public IEnumerable<string> LockReasons => locks.Select(pointerLock => pointerLock.Reason);

    /// <summary>Blocks the pointer for all nodes until the returned object is disposed. There may be several locks at the same time.</summary>
    public IDisposable LockPointer(string reason)
    {
        var newLock = new Lock(this, reason);
        locks.Add(newLock);
        return newLock;
    }

    // ---- frames ----

    internal void Update()
    {
        if (focus is EngineObject { ActiveInHierarchy: false }) Focus = null;
        if (IsPointerHeld) press.CancelIfCovered();
        while (events.TryPeek(out var next))
        {
            // A frame handles only one press or release, so that code that reads the pointer once per frame sees even the shortest click.
            if (next.Kind is EventKind.Press or EventKind.Release && (WasPointerPressed || WasPointerReleased)) break;
            events.Dequeue();
            if (IsPointerHeld) press.CancelIfBlocked();
            Handle(next);
        }
        if (IsPointerHeld) press.CancelIfBlocked();
        if (trail.Count == 0) trail.Add(PointerPosition);
        SetHoveredNode(IsLocked ? null : Picking.FindFrontMost(PointerPosition));
    }

    internal void CancelPress() => press.Cancel();

    internal void EndFrame()
    {
        WasPointerPressed = false;
        WasPointerReleased = false;
        HasNewInput = false;
        TypedText = "";
        trail.Clear();
        pressedKeys.Clear();
    }

    private void Enqueue(EventKind kind, Vec2 position = default, Key key = Key.None, string text = "")
    {
        // The window reports the pointer's position in every frame. It only counts as input if it has changed.
        HasNewInput |= kind != EventKind.Move || position != PointerPosition;
        events.Enqueue(new InputEvent(kind, position, key, text));
    }

    private void Handle(in InputEvent inputEvent)
    {
        var (kind, position, key, text) = inputEvent;
        switch (kind)
        {
            case EventKind.Move:
                MoveTo(position);
                break;
            case EventKind.TrailPoint:
                if (!WasPointerReleased) trail.Add(position);
                break;
            case EventKind.Press:
                MoveTo(position);
                // The trail of a press starts at the pressed position, so earlier positions are removed.
                trail.RemoveRange(0, trail.Count - 1);
                StartPress();
                break;
            case EventKind.Release:
                MoveTo(position);
                EndPress();
                break;
            case EventKind.Wheel:
                SendWheel(steps: position);
                break;
            case EventKind.KeyDown:
                heldKeys.Add(key);
                if (!TrySendToFocus(key)) pressedKeys.Add(key);
                break;
            case EventKind.KeyUp:
                heldKeys.Remove(key);
                break;
            case EventKind.Text:
                if (focus is null) TypedText += text;
                else InputTargets.Notify(focus, text, static (target, text) => target.OnType(text));
                break;
        }
    }

    private void MoveTo(Vec2 position)
    {
        if (position == PointerPosition && trail.Count > 0) return;
        PointerPosition = position;
        if (!WasPointerReleased) trail.Add(position);
        if (press.IsDragging) press.Drag(position);
        else if (IsPointerHeld && press.IsFarFromStart(position))
        {
            // The pointer moves while the button is held, so this is a drag and not the second click of a double click. It isn't ignored any more.
            isPressIgnored = false;
            press.TryStartDrag(position);
        }
    }

    private void StartPress()
    {
        WasPointerPressed = true;
        IsPointerHeld = true;
        press.Start(PointerPosition);
        isPressIgnored = ShouldIgnorePress(PointerPosition);
        if (IsLocked || isPressIgnored) return;
        SetHoveredNode(Picking.FindFrontMost(PointerPosition));
        press.Node = HoveredNode;
        // A click outside the text field ends typing.
        if (focus is not null && !InputTargets.IsSameOrBelow(PressedNode, InputTargets.GetNode(focus))) Focus = null;
        press.NotifyNode();
    }

    private void EndPress()
    {
        WasPointerReleased = true;
        IsPointerHeld = false;
        press.End();
    }

    /// <summary>Sends the steps of the mouse wheel to the node under the pointer. If the node doesn't use them, its parents receive them.</summary>
    private void SendWheel(Vec2 steps)
    {
        if (IsLocked) return;
        for (var node = Picking.FindFrontMost(PointerPosition); node is not null; node = node.Parent)
        {
            if (InputTargets.Find<IWheelTarget>(node) is not { } target || !InputTargets.IsInteractable(node)) continue;
            if (InputTargets.TrySend(target, steps, static (target, steps) => target.OnWheel(steps))) return;
        }
    }

    /// <summary>Sends a key to the object that has the focus, and returns whether that object has used it.</summary>
    private bool TrySendToFocus(Key key) => focus is not null && InputTargets.TrySend(focus, key, static (target, key) => target.OnKey(key));

    private void SetHoveredNode(Node? node)
    {
        if (node == HoveredNode) return;
        var oldNode = HoveredNode;
        HoveredNode = node;
        InputTargets.NotifyAll(oldNode, PointerPosition, static (target, _) => target.OnExit());
        InputTargets.NotifyAll(node, PointerPosition, static (target, _) => target.OnEnter());
    }

    private enum EventKind { Move, TrailPoint, Press, Release, Wheel, KeyDown, KeyUp, Text }

    /// <param name="Position">The pointer's position. In wheel events, these are the steps of the wheel.</param>
    private readonly record struct InputEvent(EventKind Kind, Vec2 Position, Key Key, string Text);

    private sealed class Lock(Input input, string reason) : IDisposable
    {
        public string Reason => reason;
        public void Dispose() => input.locks.Remove(this);
    }
}
