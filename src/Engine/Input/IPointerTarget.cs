namespace Quillet.Engine;

/// <summary>A node or a component that answers the pointer. The front-most touchable node gets it first.</summary>
public interface IPointerTarget
{
    void OnPress(Vec2 screen) { }
    /// <summary>The pointer was let go; inside tells whether it is still over the node, which makes it a click.</summary>
    void OnRelease(Vec2 screen, bool inside) { }
    /// <summary>No click will come of the press: it became a drag of something else, something came in front, or the node went.</summary>
    void OnCancel() { }
    void OnEnter() { }
    void OnExit() { }
}

/// <summary>A node or a component that can be dragged, also when the press began on something that lies on it.</summary>
public interface IDragTarget
{
    /// <summary>Whether a press anywhere on it is a drag from the start: a list that still rolls is stopped so.</summary>
    bool StartsDragOnPress => false;
    /// <summary>Whether it wants a drag that begins in this direction.</summary>
    bool WantsDrag(Vec2 direction);
    void OnDragStart(Vec2 screen) { }
    void OnDrag(Vec2 screen);
    /// <summary>It was let go here.</summary>
    void OnDragEnd(Vec2 screen) { }
    /// <summary>Nobody let it go: something came in front, the pointer was locked, or the node went. What the drag would have done stays undone.</summary>
    void OnDragCancel() { }
}

/// <summary>A node or a component that turns with the mouse wheel.</summary>
public interface IWheelTarget
{
    /// <summary>Steps are up or, over a touchpad, also to the left. False passes them on to what this lies on.</summary>
    bool OnWheel(Vec2 steps);
}

/// <summary>A node or a component that is typed into while it has the <see cref="Input.Focus"/>.</summary>
public interface IKeyTarget
{
    void OnFocus(bool focused) { }
    void OnType(string text);
    /// <summary>A key went down or repeats. Where this returns true, nobody else hears of it.</summary>
    bool OnKey(Key key);
}
