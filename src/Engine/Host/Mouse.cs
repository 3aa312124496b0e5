using Raylib_cs;

namespace Quillet.Engine;

/// <summary>The mouse, the touchpad or the finger, as the window tells them.</summary>
internal sealed class Mouse : IDisposable
{
    /// <summary>What moves further from one look to the next, in pixels, doesn't rest.</summary>
    private const float Rest = 12;

    private readonly PointerHistory history = new();
    private bool held;
    /// <summary>Where the pointer was at the last look, or where the button has gone down or up since.</summary>
    private Vec2 seen;
    /// <summary>Whether the pointer was on its way at the last look.</summary>
    private bool moving;
    private bool inFront;
    /// <summary>Another window came to the front while the button was down. This one has told a release then, and the true one is no click.</summary>
    private bool robbed;

    /// <summary>To be made before the window looks for events for the first time.</summary>
    public Mouse()
    {
        // What Raylib sets here for high-density screens is wrong as soon as the window changes its size.
        Raylib.SetMouseScale(1, 1);
        Watch();
    }

    /// <summary>How many pixels the system's measure of places takes.</summary>
    public static float Step => OperatingSystem.IsMacOS() ? Raylib.GetWindowScaleDPI().X : 1;

    /// <summary>Whether a robot leads the pointer. The system only remembers where hands have led it, maybe over the same letters.</summary>
    public bool IsPlayed { get; set; }

    public void Tell(Input input)
    {
        var screen = OnScreen(Raylib.GetMousePosition());
        var now = IsTurned ? (bool)Raylib.IsMouseButtonDown(MouseButton.Left) : held;
        var front = (bool)Raylib.IsWindowFocused();
        if (now != held)
        {
            Turn(input, screen, now);
            robbed = inFront && !front;
        }
        else if (IsTurned)
        {
            // It went down and up again since the last look, as it does when a touchpad is tapped, or in a slow frame.
            if (!robbed || WasPressed)
            {
                Turn(input, screen, !now);
                Turn(input, screen, now);
            }
            robbed = false;
        }
        if (now && !IsPlayed) history.Tell(input, seen, screen);
        input.Move(screen);
        (held, moving, seen, inFront) = (now, Vec2.Distance(seen, screen) > Rest, screen, front);
        if (!now) history.Rest();
        Watch();

        if ((Vec2)Raylib.GetMouseWheelMoveV() is var steps && steps != Vec2.Zero) input.Wheel(steps.Y, steps.X);
    }

    public void Dispose() => history.Dispose();

    public static Vec2 OnScreen(Vec2 point) => (point.X * Step, Stage.Screen.Size.Y - point.Y * Step);

    private void Turn(Input input, Vec2 screen, bool down)
    {
        var at = Turned(screen, down);
        if (down) input.Press(at);
        else
        {
            if (!IsPlayed) history.Tell(input, seen, at);
            input.Release(at);
        }
        seen = at;
    }

    /// <summary>Where the button went down or up: by the time that a slow frame looks, the pointer has left that place.</summary>
    private Vec2 Turned(Vec2 screen, bool down)
    {
        // A robot's press is no gesture.
        if (!IsTouched) return screen;
        // Raylib tells, in shares of the window, how far the pointer has come from the press, or from the corner if it has moved on after a release.
        var from = (Vec2)Raylib.GetMousePosition() - (Vec2)Raylib.GetGestureDragVector() * Window.Size;
        // Whoever clicks and moves on has rested there before; a swipe never rests, nor does a stroke that was still on its way.
        if (from.Length < 1) return IsSwiped || (held && moving) ? screen : seen;
        return down && !held ? OnScreen(from) : screen;
    }

    /// <summary>
    /// Whether the button went down or up since the last look. Raylib keeps only its last state, but twice: one of them is set to the opposite here,
    /// and as long as they differ, it is both down and up. Other buttons, which change the gesture too, leave them alone.
    /// </summary>
    private static bool IsTurned => !(Raylib.IsMouseButtonDown(MouseButton.Left) && Raylib.IsMouseButtonUp(MouseButton.Left));

    /// <summary>Only a press makes Raylib forget how far the pointer had come; a release alone doesn't.</summary>
    private static bool WasPressed => (Vec2)Raylib.GetGestureDragVector() == Vec2.Zero;

    /// <summary>As long as no button goes down or up, Raylib keeps the gesture that was set, or makes a drag of it.</summary>
    private static bool IsTouched => Raylib.GetGestureDetected() is not (Gesture.Hold or Gesture.Drag);
    private static bool IsSwiped => Raylib.GetGestureDetected() is >= Gesture.SwipeRight and <= Gesture.SwipeDown;

    private void Watch()
    {
        Raylib.PlayAutomationEvent(Recorded.Gesture.Make((int)Gesture.Hold));
        Raylib.PlayAutomationEvent((held ? Recorded.TouchUp : Recorded.TouchDown).Make((int)MouseButton.Left));
    }
}
