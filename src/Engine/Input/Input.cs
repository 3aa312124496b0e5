namespace Quillet.Engine;

/// <summary>
/// The state of the pointer and the keyboard. Also sends their events to the right node: pointer events to the front-most node under the pointer,
/// unless the pointer is locked, and keys to <see cref="Focus"/> first. Code that reads the pointer itself must check <see cref="IsPointerOver"/> or
/// <see cref="IsPressing"/>. Otherwise, it reacts to clicks on something in front.
/// </summary>
public sealed class Input
{
    /// <summary>A press that moves further than this becomes a drag. In canvas units.</summary>
    private const float DragThreshold = 12;

    /// <summary>The longest time between the two clicks of a double click, in seconds.</summary>
    public const float MaxDoubleClickPause = 0.4f;

    private enum EventKind { Move, TrailPoint, Press, Release, Wheel, KeyDown, KeyUp, Text }

    /// <summary>Events that the host has reported since the last frame. In wheel events, Position holds the steps of the wheel.</summary>
    private readonly Queue<(EventKind Kind, Vec2 Position, Key Key, string Text)> events = new();

    private readonly List<Vec2> trail = [];
    private readonly HashSet<Key> heldKeys = [];

    /// <summary>The keys that went down or repeated in this frame, except those that the object with the <see cref="Focus"/> has used.</summary>
    private readonly HashSet<Key> pressedKeys = [];

    private readonly List<Lock> locks = [];

    private Vec2 pressPosition;

    /// <summary>The point at which the node was pressed, relative to the node's pivot. It stays the same if the node moves.</summary>
    private Vec2 pressPositionOnNode;

    /// <summary>Whether <see cref="PressedNode"/> has received OnPress, and must still receive OnRelease or OnCancel.</summary>
    private bool expectsRelease;

    /// <summary>Whether the current press is ignored; see <see cref="ShouldIgnorePress"/>.</summary>
    private bool isPressIgnored;

    private IDragTarget? dragTarget;
    private IKeyTarget? focus;

    /// <summary>The node that was clicked last; null if the last click hit no node.</summary>
    private Node? lastClickedNode;

    private Vec2 lastClickPosition;
    private double lastClickTime;

    /// <summary>Whether the last click closed, covered or disabled the node that was clicked.</summary>
    private bool hasClickRemovedTarget;

    /// <summary>The pointer's position in pixels, counted from the lower left corner of the screen.</summary>
    public Vec2 PointerPosition { get; private set; }

    /// <summary>
    /// The positions that the pointer has passed since the last frame, up to the current one. Positions between two frames are only included on systems
    /// that record them. If the button was pressed or released in this frame, the trail starts or ends there.
    /// </summary>
    public IReadOnlyList<Vec2> Trail => trail;

    public bool WasPointerPressed { get; private set; }
    public bool IsPointerHeld { get; private set; }
    public bool WasPointerReleased { get; private set; }

    /// <summary>The text that was typed in this frame while nothing had the <see cref="Focus"/>.</summary>
    public string TypedText { get; private set; } = "";

    /// <summary>The front-most touchable node under the pointer.</summary>
    public Node? HoveredNode { get; private set; }

    /// <summary>The node on which the current press began.</summary>
    public Node? PressedNode { get; private set; }

    public bool IsDragging => dragTarget is not null;

    /// <summary>The object that receives typed text and keys before all others; null for none.</summary>
    public IKeyTarget? Focus
    {
        get => focus;
        set
        {
            if (focus == value) return;
            var oldFocus = focus;
            focus = value;
            if (oldFocus is not null) Notify(oldFocus, false, static (target, isFocused) => target.OnFocus(isFocused));
            if (value is not null) Notify(value, true, static (target, isFocused) => target.OnFocus(isFocused));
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
    public bool IsPointerOver(Node node) => !IsLocked && IsSameOrBelow(HoveredNode, node);

    /// <summary>Whether the button was pressed on the node, or on a node below it in the tree, and is still held.</summary>
    public bool IsPressing(Node node) => IsPointerHeld && !IsLocked && IsSameOrBelow(PressedNode, node);

    /// <summary>
    /// Makes a node under the pointer the <see cref="PressedNode"/>. This only works if the button is held and no other node is pressed.
    /// </summary>
    public bool TryTakeOverPress(Node node)
    {
        if (!IsPointerHeld || isPressIgnored || PressedNode is not null || !IsPointerOver(node)) return false;
        PressedNode = node;
        return true;
    }

    /// <summary>
    /// Must be called by a node after it has handled a click. If the click closed, covered or disabled the node, the second click of a double click is
    /// ignored. Otherwise, it would hit what is now in the same place.
    /// </summary>
    internal void RegisterClick(Node node)
    {
        var isOutOfReach = !IsInteractable(node) || !IsSameOrBelow(Picking.FindFrontMost(PointerPosition), node);
        SetLastClick(node, PointerPosition, isOutOfReach);
    }

    /// <summary>Like <see cref="RegisterClick"/>, for something that isn't a node, or that moves away when it is clicked.</summary>
    public void IgnoreSecondClick(Vec2 screenPosition) => SetLastClick(node: null, screenPosition, hasRemovedTarget: true);

    private void SetLastClick(Node? node, Vec2 position, bool hasRemovedTarget)
    {
        lastClickedNode = node;
        lastClickPosition = position;
        lastClickTime = Stage.Clock.RealTime;
        hasClickRemovedTarget = hasRemovedTarget;
    }

    /// <summary>
    /// Whether a press at this position is the second click of a double click whose first click removed the target. Such a press must be ignored.
    /// </summary>
    public bool ShouldIgnorePress(Vec2 screenPosition)
    {
        if (!hasClickRemovedTarget && lastClickedNode is not { ActiveInHierarchy: false }) return false;
        return Stage.Clock.RealTime - lastClickTime < MaxDoubleClickPause && Vec2.Distance(screenPosition, lastClickPosition) < DragThresholdInPixels;
    }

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

    /// <summary>Whether the player has done anything since the last frame.</summary>
    public bool HasNewInput { get; private set; }

    internal void Update()
    {
        if (focus is EngineObject { ActiveInHierarchy: false }) Focus = null;
        if (IsPointerHeld && IsPressedNodeCovered()) CancelPress();
        while (events.TryPeek(out var next))
        {
            // A frame handles only one press or release, so that code that reads the pointer once per frame sees even the shortest click.
            if (next.Kind is EventKind.Press or EventKind.Release && (WasPointerPressed || WasPointerReleased)) break;
            events.Dequeue();
            if (IsPointerHeld) CheckPressedNode();
            Handle(next.Kind, next.Position, next.Key, next.Text);
        }
        if (IsPointerHeld) CheckPressedNode();
        if (trail.Count == 0) trail.Add(PointerPosition);
        SetHoveredNode(IsLocked ? null : Picking.FindFrontMost(PointerPosition));
    }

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
        events.Enqueue((kind, position, key, text));
    }

    private void Handle(EventKind kind, Vec2 position, Key key, string text)
    {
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
                if (focus is null || !TrySendKey(focus, key)) pressedKeys.Add(key);
                break;
            case EventKind.KeyUp:
                heldKeys.Remove(key);
                break;
            case EventKind.Text:
                if (focus is null) TypedText += text;
                else Notify(focus, text, static (target, text) => target.OnType(text));
                break;
        }
    }

    private void MoveTo(Vec2 position)
    {
        if (position == PointerPosition && trail.Count > 0) return;
        PointerPosition = position;
        if (!WasPointerReleased) trail.Add(position);
        if (dragTarget is not null) Notify(dragTarget, position, static (target, position) => target.OnDrag(position));
        else if (IsPointerHeld && Vec2.Distance(position, pressPosition) > DragThresholdInPixels)
        {
            // The pointer moves while the button is held, so this is a drag and not the second click of a double click. It isn't ignored any more.
            isPressIgnored = false;
            if (PressedNode is not null) TryStartDrag(position);
        }
    }

    private void StartPress()
    {
        WasPointerPressed = true;
        IsPointerHeld = true;
        pressPosition = PointerPosition;
        isPressIgnored = ShouldIgnorePress(PointerPosition);
        if (IsLocked || isPressIgnored) return;
        SetHoveredNode(Picking.FindFrontMost(PointerPosition));
        PressedNode = HoveredNode;
        // A click outside the text field ends typing.
        if (focus is not null && !IsSameOrBelow(PressedNode, GetNode(focus))) Focus = null;
        if (PressedNode is null) return;
        pressPositionOnNode = Picking.ScreenToLocal(PressedNode, PointerPosition);
        if (FindTargetDraggedByPress(PressedNode) is { } target)
        {
            StartDrag(target, pressPosition);
            return;
        }
        expectsRelease = IsInteractable(PressedNode);
        if (expectsRelease) NotifyNode(PressedNode, PointerPosition, static (target, position) => target.OnPress(position));
    }

    private void EndPress()
    {
        WasPointerReleased = true;
        IsPointerHeld = false;
        var node = PressedNode;
        var drag = dragTarget;
        var hasReceivedPress = expectsRelease;
        // These values are reset before the callbacks are called, because the callbacks may read them.
        PressedNode = null;
        dragTarget = null;
        expectsRelease = false;
        if (drag is not null) Notify(drag, PointerPosition, static (target, position) => target.OnDragEnd(position));
        else if (hasReceivedPress)
        {
            var isInside = IsSameOrBelow(Picking.FindFrontMost(PointerPosition), node);
            if (isInside) NotifyNode(node, PointerPosition, static (target, position) => target.OnRelease(position, isInside: true));
            else NotifyNode(node, PointerPosition, static (target, position) => target.OnRelease(position, isInside: false));
        }
    }

    /// <summary>Sends the steps of the mouse wheel to the node under the pointer. If the node doesn't use them, its parents receive them.</summary>
    private void SendWheel(Vec2 steps)
    {
        if (IsLocked) return;
        for (var node = Picking.FindFrontMost(PointerPosition); node is not null; node = node.Parent)
        {
            if (FindTarget<IWheelTarget>(node) is not { } target || !IsInteractable(node)) continue;
            if (TrySendWheel(target, steps)) return;
        }
    }

    // ---- drags ----

    /// <summary>Starts dragging the pressed node, or the nearest parent that can be dragged in this direction.</summary>
    private void TryStartDrag(Vec2 position)
    {
        var movement = position - pressPosition;
        for (var node = PressedNode; node is not null; node = node.Parent)
        {
            if (FindTarget<IDragTarget>(node) is not { } target || !IsInteractable(node) || !target.WantsDrag(movement)) continue;
            // The drag starts where the pointer crossed the threshold. If it started at the press, the target would jump by that distance.
            var thresholdShare = DragThresholdInPixels / Vec2.Distance(position, pressPosition);
            StartDrag(target, pressPosition + movement * thresholdShare);
            Notify(target, position, static (target, position) => target.OnDrag(position));
            return;
        }
    }

    private void StartDrag(IDragTarget target, Vec2 start)
    {
        if (GetNode(target) != PressedNode) CancelClick();
        dragTarget = target;
        Notify(target, start, static (target, position) => target.OnDragStart(position));
    }

    /// <summary>
    /// Returns the pressed node, or its nearest parent, if a press on it starts a drag at once. A list that is still rolling does this.
    /// </summary>
    private static IDragTarget? FindTargetDraggedByPress(Node? node)
    {
        for (; node is not null; node = node.Parent)
            if (FindTarget<IDragTarget>(node) is { StartsDragOnPress: true } target && IsInteractable(node)) return target;
        return null;
    }

    // ---- presses that end without a release ----

    /// <summary>Cancels the press if the pointer is locked, or if the node was destroyed, deactivated or disabled.</summary>
    private void CheckPressedNode()
    {
        if (IsLocked) CancelPress();
        else if (dragTarget is not null)
        {
            // During a drag, only the drag target matters. The pressed node may be a list entry that scrolls out of view.
            if (!((EngineObject)dragTarget).ActiveInHierarchy) CancelPress();
        }
        else if (PressedNode is { ActiveInHierarchy: false }) CancelPress();
        else if (expectsRelease && !IsInteractable(PressedNode)) CancelClick();
    }

    /// <summary>Whether something has appeared in front of the pressed or dragged node.</summary>
    private bool IsPressedNodeCovered()
    {
        var node = dragTarget is null ? PressedNode : GetNode(dragTarget);
        if (node is not { ActiveInHierarchy: true }) return false;
        var position = dragTarget is null ? Picking.LocalToScreen(node, pressPositionOnNode) : pressPosition;
        return Picking.FindFrontMost(position) is { } front && !IsSameOrBelow(front, node) && !IsSameOrBelow(node, front);
    }

    internal void CancelPress()
    {
        var drag = dragTarget;
        CancelClick();
        PressedNode = null;
        dragTarget = null;
        if (drag is not null) Notify(drag, PointerPosition, static (target, _) => target.OnDragCancel());
    }

    /// <summary>Notifies the pressed node that the press won't become a click.</summary>
    private void CancelClick()
    {
        if (!expectsRelease) return;
        expectsRelease = false;
        NotifyNode(PressedNode, PointerPosition, static (target, _) => target.OnCancel());
    }

    // ---- callbacks ----

    private void SetHoveredNode(Node? node)
    {
        if (node == HoveredNode) return;
        var oldNode = HoveredNode;
        HoveredNode = node;
        NotifyNode(oldNode, PointerPosition, static (target, _) => target.OnExit());
        NotifyNode(node, PointerPosition, static (target, _) => target.OnEnter());
    }

    /// <summary>Calls a method of the node and of its enabled components, if they react to the pointer.</summary>
    private static void NotifyNode(Node? node, Vec2 position, Action<IPointerTarget, Vec2> call)
    {
        if (!node.Exists()) return;
        if (node is IPointerTarget self) Notify(self, position, call);
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is IPointerTarget target && node.Components[i].Enabled) Notify(target, position, call);
    }

    /// <summary>
    /// Calls a method of a target, and logs an exception. The value is a separate argument, so that no closure has to be allocated.
    /// </summary>
    private static void Notify<TTarget, TValue>(TTarget target, TValue value, Action<TTarget, TValue> call)
    {
        try { call(target, value); }
        catch (Exception error) { LogError(error); }
    }

    private static bool TrySendKey(IKeyTarget target, Key key)
    {
        try { return target.OnKey(key); }
        catch (Exception error)
        {
            LogError(error);
            return false;
        }
    }

    private static bool TrySendWheel(IWheelTarget target, Vec2 steps)
    {
        try { return target.OnWheel(steps); }
        catch (Exception error)
        {
            LogError(error);
            return false;
        }
    }

    private static void LogError(Exception error) => Log.Error($"An input handler failed: {error.Message}", error);

    private static Node? GetNode(object target) => target as Node ?? (target as Component)?.Node;

    /// <summary>Returns the node itself or its first enabled component that implements an interface.</summary>
    private static T? FindTarget<T>(Node node) where T : class
    {
        if (node is T self) return self;
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is T target && node.Components[i].Enabled) return target;
        return null;
    }

    private static float DragThresholdInPixels => PixelsPerUnit * DragThreshold;
    private static float PixelsPerUnit => Stage.Screen.Size.Y / Stage.UiCamera.RealViewHeight / Canvas.WordGameUnitsPerWorldUnit;

    private static bool IsSameOrBelow(Node? node, Node? ancestor)
    {
        for (; node is not null && ancestor is not null; node = node.Parent)
            if (node == ancestor) return true;
        return false;
    }

    /// <summary>Whether <see cref="Node.Interactable"/> is set for the node and all nodes above it.</summary>
    internal static bool IsInteractable(Node? node)
    {
        for (; node is not null; node = node.Parent)
            if (!node.Interactable) return false;
        return true;
    }

    private sealed class Lock(Input input, string reason) : IDisposable
    {
        public string Reason => reason;
        public void Dispose() => input.locks.Remove(this);
    }
}
