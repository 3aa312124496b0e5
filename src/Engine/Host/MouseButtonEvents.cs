using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// Finds out whether the left mouse button was pressed or released since the last frame. Raylib only keeps the button's latest state, so it misses
/// clicks that begin and end within one frame. But it stores this state twice, as a mouse button and as a touch. <see cref="Reset"/> makes the two
/// differ, and only a press or release makes them equal again.
/// </summary>
internal static class MouseButtonEvents
{
    /// <summary>Whether the button was pressed or released, even if it is back in its old state.</summary>
    public static bool HasAny
    {
        get
        {
            // Raylib reports the button as both down and up as long as the mouse button and the touch differ.
            var isUnchanged = Raylib.IsMouseButtonDown(MouseButton.Left) && Raylib.IsMouseButtonUp(MouseButton.Left);
            return !isUnchanged;
        }
    }

    /// <summary>Whether one of the events was a press. Only a press resets Raylib's drag vector.</summary>
    public static bool HasPress => (Vec2)Raylib.GetGestureDragVector() == Vec2.Zero;

    /// <summary>
    /// Whether a real button caused an event. Until then, Raylib reports the gesture that <see cref="Reset"/> has set, or a drag. Clicks of a robot (a
    /// scripted player) don't trigger gestures.
    /// </summary>
    public static bool HasGesture => Raylib.GetGestureDetected() is not (Gesture.Hold or Gesture.Drag);

    public static bool IsSwipe => Raylib.GetGestureDetected() is >= Gesture.SwipeRight and <= Gesture.SwipeDown;

    /// <summary>
    /// Returns where the button was last pressed, in Raylib's coordinates. Returns null if the pointer has moved since the button was released, because
    /// Raylib then no longer knows the position.
    /// </summary>
    public static Vec2? FindPressPosition()
    {
        // The drag vector leads from the press to the pointer, and is given in shares of the window. If the position is lost, it starts at (0, 0).
        var position = (Vec2)Raylib.GetMousePosition() - (Vec2)Raylib.GetGestureDragVector() * Window.Size;
        return position.Length < 1 ? null : position;
    }

    /// <summary>Sets Raylib's touch and gesture state to values that the next real press or release changes.</summary>
    public static void Reset(bool isDown)
    {
        var oppositeTouch = isDown ? AutomationEventKind.TouchUp : AutomationEventKind.TouchDown;
        Raylib.PlayAutomationEvent(AutomationEventKind.Gesture.Create((int)Gesture.Hold));
        Raylib.PlayAutomationEvent(oppositeTouch.Create((int)MouseButton.Left));
    }
}
