namespace Quillet.Engine;

/// <summary>
/// The pointer and the keys, and the one authority on who gets them: locks first, then the nodes from front to
/// back. Code that reads the pointer itself asks <see cref="Reaches"/> or <see cref="Owns"/>.
/// </summary>
public sealed class Input
{
    /// <summary>How far a press may wander, in canvas units, before it is a drag.</summary>
    private const float DragStart = 12;
    /// <summary>In seconds, the longest double click.</summary>
    public const float DoubleClick = 0.4f;

    private enum Kind { Move, Pass, Down, Up, Wheel, KeyDown, KeyUp, Text }

    private readonly Queue<(Kind Kind, Vec2 At, Key Key, string Text)> events = new();
    private readonly List<Vec2> trail = [];
    private readonly HashSet<Key> keysDown = [];
    private readonly HashSet<Key> keysPressed = [];
    private readonly List<Lock> locks = [];
    private Vec2 pressedAt;
    /// <summary>The same place on the owner, which may move below the pointer.</summary>
    private Vec2 pressedOn;
    /// <summary>Whether the owner was told of the press and still waits for its end.</summary>
    private bool told;
    private IDragTarget? dragging;
    private IKeyTarget? typing;
    private Node? clicked;
    private Vec2 clickedAt;
    private double clickedTime;
    /// <summary>Whether what was clicked last could not be clicked again at once.</summary>
    private bool gone;
    /// <summary>Whether the press that is held now is the second one of a double click on what has gone.</summary>
    private bool skipped;

    /// <summary>Where the pointer is on the screen.</summary>
    public Vec2 Pointer { get; private set; }
    /// <summary>
    /// Where it has been since the last frame, as far as the system remembers, the present place last. A press in this
    /// frame is the first place, a release the last.
    /// </summary>
    public IReadOnlyList<Vec2> Trail => trail;
    public bool Down { get; private set; }
    public bool Held { get; private set; }
    public bool Up { get; private set; }
    /// <summary>What was typed in this frame.</summary>
    public string Typed { get; private set; } = "";

    /// <summary>The front-most touchable node under the pointer.</summary>
    public Node? Over { get; private set; }
    /// <summary>The node on which the present press began.</summary>
    public Node? Owner { get; private set; }
    public bool Dragging => dragging is not null;

    /// <summary>Gets the keys and what is typed before anyone else; null if nobody does.</summary>
    public IKeyTarget? Focus
    {
        get => typing;
        set
        {
            if (typing == value) return;
            var old = typing;
            typing = value;
            if (old is not null) Tell(old, false, static (target, on) => target.OnFocus(on));
            if (value is not null) Tell(value, true, static (target, on) => target.OnFocus(on));
        }
    }

    /// <summary>What was copied; the window puts the computer's own in its place.</summary>
    public IClipboard Clipboard { get; set; } = new OwnClipboard();

    /// <summary>Whether a step of the wheel is ten points of a swipe that rolls out by itself, as a Mac tells it, and not a notch.</summary>
    public bool TellsSwipes { get; set; }

    // ---- what the host tells ----

    public void Move(Vec2 screen) => Hear(Kind.Move, screen);
    /// <summary>A place on the way to the next one that is told. Only the trail knows of it.</summary>
    public void Pass(Vec2 screen) => Hear(Kind.Pass, screen);
    public void Press(Vec2 screen) => Hear(Kind.Down, screen);
    public void Release(Vec2 screen) => Hear(Kind.Up, screen);
    public void Wheel(float steps, float aside = 0) => Hear(Kind.Wheel, (aside, steps));
    public void KeyDown(Key key) => Hear(Kind.KeyDown, key: key);
    public void KeyUp(Key key) => Hear(Kind.KeyUp, key: key);
    public void Type(string text) => Hear(Kind.Text, text: text);

    // ---- what the game asks ----

    /// <summary>Whether the key went down in this frame, or repeats while it is held.</summary>
    public bool Pressed(Key key) => keysPressed.Contains(key);
    /// <summary>Whether the pointer or any key went down in this frame.</summary>
    public bool AnyPressed => Down || keysPressed.Count > 0;
    public bool IsHeld(Key key) => keysDown.Contains(key);
    public bool Shift => IsHeld(Key.LeftShift) || IsHeld(Key.RightShift);
    /// <summary>The key of commands such as copy and paste: Control, or Command on a Mac.</summary>
    public bool Command => IsHeld(Key.LeftControl) || IsHeld(Key.RightControl) || IsHeld(Key.LeftSuper) || IsHeld(Key.RightSuper);

    /// <summary>Whether the pointer is over this node or something on it, and nothing in front takes it.</summary>
    public bool Reaches(Node node) => !Locked && IsIn(Over, node);

    /// <summary>Whether the press that is held now began on this node or something on it.</summary>
    public bool Owns(Node node) => Held && !Locked && IsIn(Owner, node);

    /// <summary>Gives a press that nobody answers to any more, since what it began on has gone, to a node under the pointer.</summary>
    public bool Inherit(Node node)
    {
        if (!Held || skipped || Owner is not null || !Reaches(node)) return false;
        Owner = node;
        return true;
    }

    /// <summary>
    /// To be told by what has just answered a click. If it goes by that, or is covered, the second click of a double click is meant
    /// for nobody else.
    /// </summary>
    internal void Remember(Node click) =>
        (clicked, clickedAt, clickedTime, gone) = (click, Pointer, Stage.Clock.RealTime, !Usable(click) || !IsIn(Picking.FrontMost(Pointer), click));

    /// <summary>The same for what has flown off by a click, or was no node of its own.</summary>
    public void RememberGone(Vec2 at) => (clicked, clickedAt, clickedTime, gone) = (null, at, Stage.Clock.RealTime, true);

    /// <summary>Whether a press there would be such a second click.</summary>
    public bool Skips(Vec2 screen) =>
        (gone || clicked is { Alive: false }) && Stage.Clock.RealTime - clickedTime < DoubleClick
            && Vec2.Distance(screen, clickedAt) < PixelsPerUnit * DragStart;

    public bool Locked => locks.Count > 0;
    /// <summary>What the standing locks are for.</summary>
    public IEnumerable<string> Locks => locks.Select(held => held.Why);

    /// <summary>No pointer reaches any node until the token is disposed. Doing so twice does no harm.</summary>
    public IDisposable LockPointer(string why)
    {
        var held = new Lock(this, why);
        locks.Add(held);
        return held;
    }

    // ---- frames ----

    /// <summary>Whether the player has done anything since the last frame.</summary>
    public bool Stirs { get; private set; }

    internal void Step()
    {
        if (typing is Thing { Alive: false }) Focus = null;
        if (Held && Covered()) Cancel();
        while (events.TryPeek(out var e))
        {
            // Whoever reads the pointer frame by frame must see even the shortest press begin and end.
            if (e.Kind is Kind.Down or Kind.Up && (Down || Up)) break;
            events.Dequeue();
            if (Held) CheckOwner();
            Handle(e.Kind, e.At, e.Key, e.Text);
        }
        if (Held) CheckOwner();
        if (trail.Count == 0) trail.Add(Pointer);
        Hover(Locked ? null : Picking.FrontMost(Pointer));
    }

    internal void EndFrame()
    {
        Down = Up = false;
        Stirs = false;
        Typed = "";
        trail.Clear();
        keysPressed.Clear();
    }

    private void Hear(Kind kind, Vec2 at = default, Key key = Key.None, string text = "")
    {
        // The window tells in each frame where the pointer is.
        Stirs |= kind != Kind.Move || at != Pointer;
        events.Enqueue((kind, at, key, text));
    }

    private void Handle(Kind kind, Vec2 at, Key key, string text)
    {
        switch (kind)
        {
            case Kind.Move:
                MoveTo(at);
                break;
            case Kind.Pass:
                if (!Up) trail.Add(at);
                break;
            case Kind.Down:
                MoveTo(at);
                trail.RemoveRange(0, trail.Count - 1);
                Begin();
                break;
            case Kind.Up:
                MoveTo(at);
                End();
                break;
            case Kind.Wheel:
                Turn(at);
                break;
            case Kind.KeyDown:
                keysDown.Add(key);
                if (typing is null || !Takes(typing, key)) keysPressed.Add(key);
                break;
            case Kind.KeyUp:
                keysDown.Remove(key);
                break;
            case Kind.Text:
                if (typing is null) Typed += text;
                else Tell(typing, text, static (target, text) => target.OnType(text));
                break;
        }
    }

    private void MoveTo(Vec2 at)
    {
        if (at == Pointer && trail.Count > 0) return;
        Pointer = at;
        if (!Up) trail.Add(at);
        if (dragging is not null) Tell(dragging, at, static (target, at) => target.OnDrag(at));
        else if (Held && Vec2.Distance(at, pressedAt) > PixelsPerUnit * DragStart)
        {
            // A double click stays where it is.
            skipped = false;
            if (Owner is not null) TakeDrag(at);
        }
    }

    private void Begin()
    {
        Down = Held = true;
        (pressedAt, skipped) = (Pointer, Skips(Pointer));
        if (Locked || skipped) return;
        Hover(Picking.FrontMost(Pointer));
        Owner = Over;
        if (typing is not null && !IsIn(Owner, NodeOf(typing))) Focus = null;
        if (Owner is null) return;
        pressedOn = Picking.OnNode(Owner, Pointer);
        if (Catcher(Owner) is { } target) StartDrag(target, pressedAt);
        else if (told = Usable(Owner)) Each(Owner, Pointer, static (pressed, at) => pressed.OnPress(at));
    }

    private void End()
    {
        Up = true;
        Held = false;
        var (owner, drag, waits) = (Owner, dragging, told);
        (Owner, dragging, told) = (null, null, false);
        if (drag is not null) Tell(drag, Pointer, static (target, at) => target.OnDragEnd(at));
        else if (!waits) return;
        else if (IsIn(Picking.FrontMost(Pointer), owner)) Each(owner, Pointer, static (target, at) => target.OnRelease(at, inside: true));
        else Each(owner, Pointer, static (target, at) => target.OnRelease(at, inside: false));
    }

    private void Turn(Vec2 steps)
    {
        if (Locked) return;
        for (var node = Picking.FrontMost(Pointer); node is not null; node = node.Parent)
        {
            if (Part<IWheelTarget>(node) is not { } target || !Usable(node)) continue;
            try { if (target.OnWheel(steps)) return; }
            catch (Exception error) { Fault(error); }
        }
    }

    // ---- drags ----

    /// <summary>The press becomes a drag of the nearest node that wants it.</summary>
    private void TakeDrag(Vec2 at)
    {
        for (var node = Owner; node is not null; node = node.Parent)
        {
            if (Part<IDragTarget>(node) is not { } target || !Usable(node) || !target.WantsDrag(at - pressedAt)) continue;
            // The way that it took to become a drag doesn't count, or what is dragged would jump.
            StartDrag(target, pressedAt + (at - pressedAt) * (PixelsPerUnit * DragStart / Vec2.Distance(at, pressedAt)));
            Tell(target, at, static (target, at) => target.OnDrag(at));
            return;
        }
    }

    private void StartDrag(IDragTarget target, Vec2 from)
    {
        if (NodeOf(target) != Owner) LetGo();
        dragging = target;
        Tell(target, from, static (target, at) => target.OnDragStart(at));
    }

    /// <summary>What below a press is in motion and wants to be stopped by it.</summary>
    private static IDragTarget? Catcher(Node? node)
    {
        for (; node is not null; node = node.Parent)
            if (Part<IDragTarget>(node) is { Catches: true } target && Usable(node)) return target;
        return null;
    }

    // ---- the end of a press without a release ----

    /// <summary>What is pressed may have gone, or may be used no longer.</summary>
    private void CheckOwner()
    {
        if (Locked) Cancel();
        else if (dragging is not null)
        {
            // The node on which a list was grabbed may scroll away; the list goes on.
            if (!((Thing)dragging).Alive) Cancel();
        }
        else if (Owner is { Alive: false }) Cancel();
        else if (told && !Usable(Owner)) LetGo();
    }

    /// <summary>Whether something has come in front of what is pressed.</summary>
    private bool Covered()
    {
        var node = dragging is null ? Owner : NodeOf(dragging);
        if (node is not { Alive: true }) return false;
        var place = dragging is null ? Picking.OnScreen(node, pressedOn) : pressedAt;
        return Picking.FrontMost(place) is { } front && !IsIn(front, node) && !IsIn(node, front);
    }

    internal void Cancel()
    {
        var drag = dragging;
        LetGo();
        (Owner, dragging) = (null, null);
        if (drag is not null) Tell(drag, Pointer, static (target, _) => target.OnDragCancel());
    }

    /// <summary>Tells what was pressed that no click will come of it.</summary>
    private void LetGo()
    {
        if (!told) return;
        told = false;
        Each(Owner, Pointer, static (pressed, _) => pressed.OnCancel());
    }

    // ---- ways to nodes ----

    private void Hover(Node? node)
    {
        if (node == Over) return;
        var old = Over;
        Over = node;
        Each(old, Pointer, static (target, _) => target.OnExit());
        Each(node, Pointer, static (target, _) => target.OnEnter());
    }

    private static void Each(Node? node, Vec2 at, Action<IPointerTarget, Vec2> call)
    {
        if (!node.Exists()) return;
        if (node is IPointerTarget self) Tell(self, at, call);
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is IPointerTarget target && node.Components[i].Enabled) Tell(target, at, call);
    }

    private static void Tell<TTarget, TValue>(TTarget target, TValue value, Action<TTarget, TValue> call)
    {
        try { call(target, value); }
        catch (Exception error) { Fault(error); }
    }

    private static Node? NodeOf(object target) => target as Node ?? (target as Component)?.Node;

    private static bool Takes(IKeyTarget target, Key key)
    {
        try { return target.OnKey(key); }
        catch (Exception error)
        {
            Fault(error);
            return false;
        }
    }

    private static void Fault(Exception error) => Log.Error($"An answer to the pointer or a key failed: {error.Message}", error);

    /// <summary>The node itself or a switched-on component of it that can answer.</summary>
    private static T? Part<T>(Node node) where T : class
    {
        if (node is T self) return self;
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is T found && node.Components[i].Enabled) return found;
        return null;
    }

    private static float PixelsPerUnit => Stage.Screen.Size.Y / Stage.UiCamera.RealView / Canvas.WordGameUnits;

    private static bool IsIn(Node? node, Node? root)
    {
        for (; node is not null && root is not null; node = node.Parent)
            if (node == root) return true;
        return false;
    }

    /// <summary>Whether neither the node nor anything above it is switched off.</summary>
    internal static bool Usable(Node? node)
    {
        for (; node is not null; node = node.Parent)
            if (!node.Interactable) return false;
        return true;
    }

    private sealed class Lock(Input input, string why) : IDisposable
    {
        public string Why => why;
        public void Dispose() => input.locks.Remove(this);
    }
}
