namespace Quillet.Engine;

/// <summary>What a <see cref="Coroutine"/> waits for: <c>yield return Wait.Seconds(1);</c></summary>
public readonly record struct Wait
{
    internal WaitKind Kind { get; private init; }

    /// <summary>In seconds, for the kinds that wait for a time.</summary>
    internal float Time { get; private init; }

    /// <summary>The inner coroutine's steps, the <see cref="IWaitable"/> or the condition, depending on <see cref="Kind"/>.</summary>
    internal object? Awaited { get; private init; }

    /// <summary>Doesn't wait.</summary>
    internal static readonly Wait Nothing = new() { Kind = WaitKind.Steps };

    /// <summary>Waits until the next frame.</summary>
    public static readonly Wait Frame = default;

    /// <summary>Waits until the current frame has been drawn.</summary>
    public static readonly Wait FrameEnd = new() { Kind = WaitKind.FrameEnd };

    /// <summary>Waits for some seconds of game time, but at least until the next frame.</summary>
    public static Wait Seconds(float seconds) => new() { Kind = WaitKind.Seconds, Time = seconds };

    /// <summary>Like <see cref="Seconds"/>, but regardless of <see cref="Clock.Scale"/>.</summary>
    public static Wait RealSeconds(float seconds) => new() { Kind = WaitKind.RealSeconds, Time = seconds };

    /// <summary>Runs the steps of another coroutine as part of this one.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new() { Kind = WaitKind.Steps, Awaited = steps };

    /// <summary>Waits until another coroutine, a tween, a request or the loading of a scene is done.</summary>
    public static Wait For(IWaitable other) => new() { Kind = WaitKind.Done, Awaited = other };

    /// <summary>Waits until the condition is true. It may be checked more than once per frame.</summary>
    public static Wait Until(Func<bool> condition) => new() { Kind = WaitKind.Condition, Awaited = condition };
}

internal enum WaitKind { Frame, FrameEnd, Seconds, RealSeconds, Steps, Done, Condition }
