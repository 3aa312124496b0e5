using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// The input of a robot (a scripted player) in a window. It goes through Raylib, so that the game receives it in the same way as real input.
/// </summary>
public sealed class SimulatedInput
{
    /// <summary>Events of buttons and keys for the next frame.</summary>
    private readonly List<AutomationEvent> events = [];

    /// <summary>The position to which the robot has moved the pointer; null if the real pointer is used.</summary>
    private AutomationEvent? pointer;

    internal bool MovesPointer => pointer is not null;

    public void MovePointer(Vec2 screenPosition)
    {
        var point = new Vec2(screenPosition.X, Stage.Screen.Size.Y - screenPosition.Y) / Mouse.PixelsPerPoint;
        pointer = AutomationEventKind.Pointer.Create((int)point.X, (int)point.Y);
    }

    public void SetButton(bool isDown)
    {
        var kind = isDown ? AutomationEventKind.ButtonDown : AutomationEventKind.ButtonUp;
        events.Add(kind.Create((int)MouseButton.Left));
    }

    public void SetKey(Key key, bool isDown)
    {
        var kind = isDown ? AutomationEventKind.KeyDown : AutomationEventKind.KeyUp;
        events.Add(kind.Create((int)Keyboard.ToRaylib(key)));
    }

    /// <summary>Passes the events to Raylib, at the start of a frame.</summary>
    internal void Play()
    {
        // The position is simulated again in each frame, because the real pointer may have moved.
        if (pointer is { } position) Raylib.PlayAutomationEvent(position);
        foreach (var simulated in events) Raylib.PlayAutomationEvent(simulated);
        events.Clear();
    }
}
