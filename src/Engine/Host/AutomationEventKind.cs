using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Kinds of input events that Raylib can simulate. The values are Raylib's own.</summary>
internal enum AutomationEventKind : uint
{
    KeyUp = 1,
    KeyDown = 2,
    ButtonUp = 5,
    ButtonDown = 6,
    Pointer = 7,
    TouchUp = 14,
    TouchDown = 15,
    Gesture = 17,
}

internal static class AutomationEvents
{
    /// <summary>Creates an event with its parameters: the X and Y of the pointer, or the number of a key, button, touch or gesture.</summary>
    public static unsafe AutomationEvent Create(this AutomationEventKind kind, int first, int second = 0)
    {
        var automationEvent = new AutomationEvent { Type = (uint)kind };
        automationEvent.Params[0] = first;
        automationEvent.Params[1] = second;
        return automationEvent;
    }
}
