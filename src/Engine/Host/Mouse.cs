using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// Reads the mouse, touchpad or touchscreen once per frame and reports it to <see cref="Input"/>. Raylib only keeps the latest state of the button.
/// Clicks that begin and end within one frame are therefore found with the help of Raylib's touch and gesture state.
/// </summary>
internal sealed class Mouse : IDisposable
{
    /// <summary>A pointer that moves further than this between two frames counts as moving. In pixels.</summary>
    private const float RestDistance = 12;

    private readonly PointerHistory history = new();
    private bool wasDown;

    /// <summary>The pointer's position in the last frame, or at the latest press or release after that frame.</summary>
    private Vec2 lastPosition;

    private bool wasMoving;
    private bool wasFocused;

    /// <summary>The window lost focus while the button was down, and a release was already reported. The real release must not count as a click.</summary>
    private bool isReleasedByFocusLoss;

    /// <summary>Must be called before the window polls its events for the first time.</summary>
    public Mouse()
    {
        // Raylib's own scale for high-density screens is wrong as soon as the window is resized.
        Raylib.SetMouseScale(1, 1);
        PrepareEventDetection();
    }

    /// <summary>Pixels per unit of Raylib's mouse position. That position is in points on macOS and in pixels on other systems.</summary>
    public static float PixelsPerPoint => OperatingSystem.IsMacOS() ? Raylib.GetWindowScaleDPI().X : 1;

    /// <summary>Whether a robot (a scripted player) moves the pointer. The system's pointer history only has the real mouse's positions.</summary>
    public bool IsAutomated { get; set; }

    /// <summary>
    /// Whether the left button was pressed or released since the last frame, even if it is back in its old state. Raylib stores the button twice, as a
    /// mouse button and as a touch. <see cref="PrepareEventDetection"/> makes the two differ, so Raylib reports the button as both down and up until a
    /// real event sets both.
    /// </summary>
    private static bool HasButtonEvent => !(Raylib.IsMouseButtonDown(MouseButton.Left) && Raylib.IsMouseButtonUp(MouseButton.Left));

    /// <summary>Whether the button events since the last frame include a press. Only a press resets Raylib's drag vector.</summary>
    private static bool HasPressEvent => (Vec2)Raylib.GetGestureDragVector() == Vec2.Zero;

    /// <summary>
    /// Whether a real button was pressed or released. Until then, Raylib reports the gesture that <see cref="PrepareEventDetection"/> has set, or a
    /// drag.
    /// </summary>
    private static bool HasGesture => Raylib.GetGestureDetected() is not (Gesture.Hold or Gesture.Drag);

    private static bool IsSwipe => Raylib.GetGestureDetected() is >= Gesture.SwipeRight and <= Gesture.SwipeDown;

    /// <summary>Reports everything that happened since the last frame.</summary>
    public void ReportTo(Input input)
    {
        var position = ToScreen(Raylib.GetMousePosition());
        var isDown = HasButtonEvent ? (bool)Raylib.IsMouseButtonDown(MouseButton.Left) : wasDown;
        var isFocused = (bool)Raylib.IsWindowFocused();
        if (isDown != wasDown)
        {
            ReportButton(input, position, isDown);
            isReleasedByFocusLoss = wasFocused && !isFocused;
        }
        else if (HasButtonEvent) ReportShortClick(input, position);
        if (isDown && !IsAutomated) history.ReportPath(input, lastPosition, position);
        input.Move(position);

        wasDown = isDown;
        wasMoving = Vec2.Distance(lastPosition, position) > RestDistance;
        lastPosition = position;
        wasFocused = isFocused;
        if (!isDown) history.MarkButtonUp();
        PrepareEventDetection();

        var wheel = (Vec2)Raylib.GetMouseWheelMoveV();
        if (wheel != Vec2.Zero) input.Wheel(wheel.Y, wheel.X);
    }

    public void Dispose() => history.Dispose();

    /// <summary>Converts a position in the window, with y pointing down, to pixels of the screen, with y pointing up.</summary>
    public static Vec2 ToScreen(Vec2 point) => (point.X * PixelsPerPoint, Stage.Screen.Size.Y - point.Y * PixelsPerPoint);

    /// <summary>Reports that the button changed twice within the frame: by a tap on a touchpad, or by a click during a slow frame.</summary>
    private void ReportShortClick(Input input, Vec2 position)
    {
        var isLateRelease = isReleasedByFocusLoss && !HasPressEvent;
        isReleasedByFocusLoss = false;
        if (isLateRelease) return;
        ReportButton(input, position, !wasDown);
        ReportButton(input, position, wasDown);
    }

    private void ReportButton(Input input, Vec2 currentPosition, bool isPress)
    {
        var position = FindEventPosition(currentPosition, isPress);
        if (isPress) input.Press(position);
        else
        {
            if (!IsAutomated) history.ReportPath(input, lastPosition, position);
            input.Release(position);
        }
        lastPosition = position;
    }

    /// <summary>Returns where the button was pressed or released. After a slow frame, the pointer may already be somewhere else.</summary>
    private Vec2 FindEventPosition(Vec2 currentPosition, bool isPress)
    {
        // Clicks of a robot (a scripted player) don't trigger gestures.
        if (!HasGesture) return currentPosition;
        // The drag vector is given in shares of the window. It starts at the last press or, once the pointer has moved after a release, at (0, 0).
        var dragStart = (Vec2)Raylib.GetMousePosition() - (Vec2)Raylib.GetGestureDragVector() * Window.Size;
        var isPositionLost = dragStart.Length < 1;
        if (isPositionLost)
        {
            // A click usually happens where the pointer rested in the last frame. During a swipe or a drag, the pointer doesn't rest.
            var isStroke = IsSwipe || (wasDown && wasMoving);
            return isStroke ? currentPosition : lastPosition;
        }
        return isPress && !wasDown ? ToScreen(dragStart) : currentPosition;
    }

    /// <summary>Sets Raylib's touch and gesture state to values that the next real press or release changes.</summary>
    private void PrepareEventDetection()
    {
        var oppositeTouch = wasDown ? AutomationEventKind.TouchUp : AutomationEventKind.TouchDown;
        Raylib.PlayAutomationEvent(AutomationEventKind.Gesture.Create((int)Gesture.Hold));
        Raylib.PlayAutomationEvent(oppositeTouch.Create((int)MouseButton.Left));
    }
}
