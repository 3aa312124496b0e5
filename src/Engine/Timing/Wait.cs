namespace Quillet.Engine;

/// <summary>What a <see cref="Coroutine"/> waits for: <c>yield return Wait.Seconds(1);</c></summary>
public readonly record struct Wait
{
    internal WaitKind Kind { get; private init; }

    /// <summary>How long to wait in seconds, if this is a wait for some time.</summary>
    internal float Time { get; private init; }

    /// <summary>The steps of another coroutine, which run first; null for any other wait.</summary>
    internal IEnumerator<Wait>? Steps { get; private init; }

    /// <summary>What must be done before the wait is over; null for any other wait.</summary>
    internal IWaitable? Waitable { get; private init; }

    /// <summary>What must be true before the wait is over; null for any other wait.</summary>
    internal Func<bool>? Condition { get; private init; }

    /// <summary>A wait that ends at once.</summary>
    internal static readonly Wait Nothing = new() { Kind = WaitKind.Nothing };

    /// <summary>Waits until the next frame.</summary>
    public static readonly Wait Frame = default;

    /// <summary>Waits until the current frame has been drawn.</summary>
    public static readonly Wait FrameEnd = new() { Kind = WaitKind.FrameEnd };

    /// <summary>Waits for some seconds of game time, but at least until the next frame.</summary>
    public static Wait Seconds(float seconds) => new() { Kind = WaitKind.Seconds, Time = seconds };

    /// <summary>Waits for some seconds of real time, regardless of <see cref="Clock.Scale"/>.</summary>
    public static Wait RealSeconds(float seconds) => new() { Kind = WaitKind.RealSeconds, Time = seconds };

    /// <summary>Runs another coroutine and waits until it has ended.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new() { Kind = WaitKind.Steps, Steps = steps };

    /// <summary>Waits until another coroutine, a tween, a request or the loading of a scene is done.</summary>
    public static Wait For(IWaitable other) => new() { Kind = WaitKind.Waitable, Waitable = other };

    /// <summary>Waits until the condition is true. It may be checked more than once per frame.</summary>
    public static Wait Until(Func<bool> condition) => new() { Kind = WaitKind.Condition, Condition = condition };
}

internal enum WaitKind { Frame, FrameEnd, Seconds, RealSeconds, Nothing, Steps, Waitable, Condition }
