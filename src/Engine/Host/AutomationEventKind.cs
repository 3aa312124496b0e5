using Raylib_cs;

namespace Quillet.Engine;

/// <summary>The kinds of events that Raylib can be made to meet as if they came from outside, by its own numbers.</summary>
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
    public static unsafe AutomationEvent Create(this AutomationEventKind kind, int a, int b = 0)
    {
        var e = new AutomationEvent { Type = (uint)kind };
        e.Params[0] = a;
        e.Params[1] = b;
        return e;
    }
}
