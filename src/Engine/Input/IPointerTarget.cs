namespace Quillet.Engine;

/// <summary>
/// Implemented by nodes and components that react to the pointer. Only the front-most touchable node under the pointer is called. Positions are in
/// pixels on the screen.
/// </summary>
public interface IPointerTarget
{
    void OnPress(Vec2 screenPosition) { }

    /// <summary>Called when the button is released after <see cref="OnPress"/>.</summary>
    /// <param name="isInside">Whether the pointer is still over the node, which makes this a click.</param>
    void OnRelease(Vec2 screenPosition, bool isInside) { }

    /// <summary>
    /// Called instead of <see cref="OnRelease"/> if the press can't become a click any more, because something else is dragged or the node was covered,
    /// disabled or deactivated.
    /// </summary>
    void OnCancel() { }

    void OnEnter() { }
    void OnExit() { }
}

/// <summary>Implemented by nodes and components that can be dragged. The player can start the drag on any node below them in the tree.</summary>
public interface IDragTarget
{
    /// <summary>
    /// Whether a press starts a drag before the pointer moves. A list uses this while it is still rolling, so that a press stops the list.
    /// </summary>
    bool StartsDragOnPress => false;

    /// <summary>Whether this object can be dragged in a direction. If not, one of its parents may be dragged instead.</summary>
    bool WantsDrag(Vec2 direction);

    void OnDragStart(Vec2 screenPosition) { }
    void OnDrag(Vec2 screenPosition);

    /// <summary>Called when the player ends the drag by releasing the button.</summary>
    void OnDragEnd(Vec2 screenPosition) { }

    /// <summary>
    /// Called instead of <see cref="OnDragEnd"/> if the drag was interrupted, because the node was covered or deactivated, the pointer was locked, or
    /// the window lost the focus. The drag must then have no effect.
    /// </summary>
    void OnDragCancel() { }
}

/// <summary>Implemented by nodes and components that react to the mouse wheel.</summary>
public interface IWheelTarget
{
    /// <summary>Called when the player turns the mouse wheel. Returns whether the steps were used. If not, the parent receives them.</summary>
    /// <param name="steps">Positive Y is up, positive X is left. Only touchpads report horizontal steps.</param>
    bool OnWheel(Vec2 steps);
}

/// <summary>Implemented by nodes and components that receive the keyboard's input while they have the <see cref="Input.Focus"/>.</summary>
public interface IKeyTarget
{
    void OnFocus(bool focused) { }
    void OnType(string text);

    /// <summary>
    /// Called when a key goes down or repeats. Returns whether the key was used. If not, other code can read the key with
    /// <see cref="Input.WasPressed"/>.
    /// </summary>
    bool OnKey(Key key);
}
