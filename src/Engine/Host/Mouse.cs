using Raylib_cs;

namespace Quillet.Engine;

/// <summary>The mouse, the touchpad or the finger, as the window tells them.</summary>
internal sealed class Mouse
{
    /// <summary>A gesture that one pointer can't make.</summary>
    private const Gesture Untouched = Gesture.PinchOut;

    private bool held;

    /// <summary>To be made before the window looks for events for the first time.</summary>
    public Mouse()
    {
        // What Raylib sets here for high-density screens is wrong as soon as the window changes its size.
        Raylib.SetMouseScale(1, 1);
        Watch();
    }

    /// <summary>How many pixels the system's measure of places takes.</summary>
    public static float Step => OperatingSystem.IsMacOS() ? Raylib.GetWindowScaleDPI().X : 1;

    public void Tell(Input input)
    {
        var at = (Vec2)Raylib.GetMousePosition() * Step;
        var screen = new Vec2(at.X, Stage.Screen.Size.Y - at.Y);
        var now = (bool)Raylib.IsMouseButtonDown(MouseButton.Left);
        if (now != held) Turn(input, screen, now);
        else if (Clicked())
        {
            Turn(input, screen, !now);
            Turn(input, screen, now);
        }
        else input.Move(screen);
        held = now;
        Watch();

        if (Raylib.GetMouseWheelMove() is var steps && steps != 0) input.Wheel(steps);
    }

    private static void Turn(Input input, Vec2 screen, bool down)
    {
        if (down) input.Press(screen);
        else input.Release(screen);
    }

    /// <summary>
    /// Whether the button went down and up again since the last look, as it does when a touchpad is tapped, or in a slow frame.
    /// Raylib keeps only the last state of each button, but every press and release, of any of them, changes the gesture too.
    /// </summary>
    private static bool Clicked()
    {
        if (Raylib.GetGestureDetected() == Untouched) return false;
        for (var other = MouseButton.Right; other <= MouseButton.Back; other++)
            if (Raylib.IsMouseButtonPressed(other) || Raylib.IsMouseButtonReleased(other)) return false;
        return true;
    }

    private static void Watch() => Raylib.PlayAutomationEvent(Recorded.Gesture.Make((int)Untouched));
}
