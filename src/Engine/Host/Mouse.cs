using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Reads the mouse, touchpad or touchscreen once per frame and reports it to <see cref="Input"/>.</summary>
internal sealed class Mouse : IDisposable
{
    /// <summary>A pointer that moves further than this between two frames counts as moving. In pixels.</summary>
    private const float RestDistance = 12;

    private readonly PointerHistory history = new();
    private FrameState lastFrame;

    /// <summary>The pointer's position in the last frame, or at the latest press or release after that frame.</summary>
    private Vec2 lastPosition;

    /// <summary>The window lost focus while the button was down, and a release was already reported. The real release must not count as a click.</summary>
    private bool isReleasedByFocusLoss;

    /// <summary>Must be called before the window polls its events for the first time.</summary>
    public Mouse()
    {
        // Raylib's own scale for high-density screens is wrong as soon as the window is resized.
        Raylib.SetMouseScale(1, 1);
        MouseButtonEvents.Reset(isDown: false);
    }

    /// <summary>Pixels per unit of Raylib's mouse position. That position is in points on macOS and in pixels on other systems.</summary>
    public static float PixelsPerPoint => OperatingSystem.IsMacOS() ? Raylib.GetWindowScaleDPI().X : 1;

    /// <summary>Whether a robot (a scripted player) moves the pointer. The system's pointer history only has the real mouse's positions.</summary>
    public bool IsAutomated { get; set; }

    /// <summary>Reports everything that happened since the last frame.</summary>
    public void ReportTo(Input input)
    {
        var position = ToScreen(Raylib.GetMousePosition());
        var hasButtonEvent = MouseButtonEvents.HasAny;
        var isDown = hasButtonEvent ? (bool)Raylib.IsMouseButtonDown(MouseButton.Left) : lastFrame.IsDown;
        var isFocused = (bool)Raylib.IsWindowFocused();
        if (isDown != lastFrame.IsDown)
        {
            ReportButton(input, position, isDown);
            isReleasedByFocusLoss = lastFrame.IsFocused && !isFocused;
        }
        else if (hasButtonEvent) ReportShortClick(input, position);
        if (isDown) ReportPath(input, position);
        input.Move(position);

        var isMoving = Vec2.Distance(lastPosition, position) > RestDistance;
        lastFrame = new FrameState(isDown, isMoving, isFocused);
        lastPosition = position;
        if (!isDown) history.MarkButtonUp();
        MouseButtonEvents.Reset(isDown);
        ReportWheel(input);
    }

    public void Dispose() => history.Dispose();

    /// <summary>Converts a position in the window, with y pointing down, to pixels of the screen, with y pointing up.</summary>
    public static Vec2 ToScreen(Vec2 point) => (point.X * PixelsPerPoint, Stage.Screen.Size.Y - point.Y * PixelsPerPoint);

    /// <summary>Reports that the button changed twice within the frame: by a tap on a touchpad, or by a click during a slow frame.</summary>
    private void ReportShortClick(Input input, Vec2 position)
    {
        var isLateRelease = isReleasedByFocusLoss && !MouseButtonEvents.HasPress;
        isReleasedByFocusLoss = false;
        if (isLateRelease) return;
        ReportButton(input, position, !lastFrame.IsDown);
        ReportButton(input, position, lastFrame.IsDown);
    }

    private void ReportButton(Input input, Vec2 currentPosition, bool isPress)
    {
        var position = FindEventPosition(currentPosition, isPress);
        if (isPress) input.Press(position);
        else
        {
            ReportPath(input, position);
            input.Release(position);
        }
        lastPosition = position;
    }

    /// <summary>Reports the positions that the pointer has passed since its last known position.</summary>
    private void ReportPath(Input input, Vec2 position)
    {
        if (!IsAutomated) history.ReportPath(input, lastPosition, position);
    }

    private static void ReportWheel(Input input)
    {
        var steps = (Vec2)Raylib.GetMouseWheelMoveV();
        if (steps != Vec2.Zero) input.Wheel(steps.Y, steps.X);
    }

    /// <summary>Returns where the button was pressed or released. After a slow frame, the pointer may already be somewhere else.</summary>
    private Vec2 FindEventPosition(Vec2 currentPosition, bool isPress)
    {
        if (!MouseButtonEvents.HasGesture) return currentPosition;
        if (MouseButtonEvents.FindPressPosition() is { } pressPosition)
            return isPress && !lastFrame.IsDown ? ToScreen(pressPosition) : currentPosition;
        // A click usually happens where the pointer rested in the last frame. During a swipe or a drag, the pointer doesn't rest.
        var isStroke = MouseButtonEvents.IsSwipe || (lastFrame.IsDown && lastFrame.IsMoving);
        return isStroke ? currentPosition : lastPosition;
    }

    /// <summary>The state at the end of a frame.</summary>
    /// <param name="IsDown">Whether the button was down.</param>
    /// <param name="IsMoving">Whether the pointer moved further than <see cref="RestDistance"/> in that frame.</param>
    /// <param name="IsFocused">Whether the window had the focus.</param>
    private readonly record struct FrameState(bool IsDown, bool IsMoving, bool IsFocused);
}
