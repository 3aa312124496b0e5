namespace Quillet.Engine;

/// <summary>A node or a component that answers the pointer. The front-most touchable node gets it first.</summary>
public interface IPointerTarget
{
    void OnPress(Vec2 screen) { }
    /// <summary>The pointer was let go; inside tells whether it is still over the node, which makes it a click.</summary>
    void OnRelease(Vec2 screen, bool inside) { }
    /// <summary>The press ended without a release: something in front took the pointer, or the node went.</summary>
    void OnCancel() { }
    void OnEnter() { }
    void OnExit() { }
}

/// <summary>A node or a component that can be dragged, also when the press began on something that lies on it.</summary>
public interface IDragTarget
{
    /// <summary>Whether it wants a drag that begins in this direction.</summary>
    bool WantsDrag(Vec2 direction);
    void OnDragStart(Vec2 screen) { }
    void OnDrag(Vec2 screen);
    void OnDragEnd(Vec2 screen) { }
}

/// <summary>A node or a component that turns with the mouse wheel.</summary>
public interface IWheelTarget
{
    void OnWheel(float steps);
}
