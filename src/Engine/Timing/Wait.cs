namespace Quillet.Engine;

/// <summary>What a routine waits for: <c>yield return Wait.Seconds(1);</c></summary>
public readonly record struct Wait
{
    internal enum Kinds { Frame, FrameEnd, Seconds, RealSeconds, Steps, Done, Condition }

    internal Kinds Kind { get; private init; }
    internal float Time { get; private init; }
    internal object? Awaited { get; private init; }

    internal static readonly Wait Nothing = new() { Kind = Kinds.Steps };

    public static readonly Wait Frame = default;
    /// <summary>When this frame is drawn.</summary>
    public static readonly Wait FrameEnd = new() { Kind = Kinds.FrameEnd };

    public static Wait Seconds(float seconds) => new() { Kind = Kinds.Seconds, Time = seconds };
    /// <summary>Seconds on the wall, whatever the time scale.</summary>
    public static Wait RealSeconds(float seconds) => new() { Kind = Kinds.RealSeconds, Time = seconds };
    /// <summary>Steps into another routine and goes on when it has ended.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new() { Kind = Kinds.Steps, Awaited = steps };
    /// <summary>Goes on when a routine, a tween, a request or a scene on its way has ended.</summary>
    public static Wait For(IWaitable other) => new() { Kind = Kinds.Done, Awaited = other };
    public static Wait Until(Func<bool> condition) => new() { Kind = Kinds.Condition, Awaited = condition };
}
