using Raylib_cs;

namespace Quillet.Engine;

/// <summary>The mouse, the touchpad or the finger, as the window tells them.</summary>
internal sealed class Mouse
{
    /// <summary>A gesture that one pointer can't make.</summary>
    private const Gesture Untouched = Gesture.PinchOut;
    /// <summary>In pixels, how far a hand wanders that clicks.</summary>
    private const float Rest = 8;

    private bool held;
    /// <summary>Where the button went down, and where the pointer was at the last look.</summary>
    private Vec2 pressed, seen;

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
        input.Move(screen);
        (held, seen) = (now, screen);
        Watch();

        if (Raylib.GetMouseWheelMove() is var steps && steps != 0) input.Wheel(steps);
    }

    private void Turn(Input input, Vec2 screen, bool down)
    {
        // By the time that a slow frame looks, the pointer has left what was pressed.
        var way = Dragged();
        // What is pressed again at once counts its way from the time before.
        if (down) input.Press(pressed = way is { } far && !held ? screen - far : screen);
        // Whoever clicks and moves on has let go where the pointer rested.
        else input.Release(way is null && Vec2.Distance(seen, pressed) < Rest ? seen : screen);
    }

    /// <summary>How far the pointer has gone since the button went down; null if it has moved on since the button came up.</summary>
    private static Vec2? Dragged()
    {
        // A robot's press is no gesture.
        if (Raylib.GetGestureDetected() == Untouched) return Vec2.Zero;
        // In shares of the window. Once the button is up, they are counted from its corner.
        var (way, at) = ((Vec2)Raylib.GetGestureDragVector(), (Vec2)Raylib.GetMousePosition());
        var far = new Vec2(way.X * Raylib.GetScreenWidth(), way.Y * Raylib.GetScreenHeight());
        return Vec2.Distance(far, at) < 1 ? null : new Vec2(far.X, -far.Y) * Step;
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
