namespace Quillet.Engine;

/// <summary>
/// Work that is spread over several frames. It is written as an iterator that yields what it waits for. It runs up to its first wait as soon as it is
/// started. It is stopped early by <see cref="Stop"/>, or when its owner is deactivated or destroyed. Its <c>finally</c> blocks run even then.
/// </summary>
public sealed class Coroutine : IWaitable
{
    /// <summary>
    /// The iterator that runs at the moment is on top. The iterators below it wait for it; see <see cref="Wait.For(IEnumerator{Wait})"/>.
    /// </summary>
    private readonly Stack<IEnumerator<Wait>> iterators = new();

    private Wait wait = Wait.Nothing;
    private long waitStartFrame;

    /// <summary>When the current wait for some seconds ends, in game time or real time.</summary>
    private double waitEndTime;

    /// <summary>Whether <see cref="Resume"/> is running. The code that it runs may stop this coroutine.</summary>
    private bool isExecuting;

    internal Coroutine(EngineObject owner, IEnumerator<Wait> steps)
    {
        Owner = owner;
        iterators.Push(steps);
    }

    internal EngineObject Owner { get; }
    public bool IsDone { get; private set; }

    private bool IsLaterFrame => Stage.Clock.Frame > waitStartFrame;

    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        // An iterator can't be disposed while it runs. In that case, Resume disposes it afterwards.
        if (!isExecuting) DisposeIterators();
    }

    internal static IEnumerator<Wait> Delayed(float seconds, Action callback)
    {
        yield return Wait.Seconds(seconds);
        callback();
    }

    /// <summary>Resumes the coroutine if its wait is over.</summary>
    /// <param name="isFrameEnd">Whether the frame has been drawn.</param>
    internal void Update(bool isFrameEnd)
    {
        if (!IsDone && !isExecuting) Resume(isFrameEnd);
    }

    /// <summary>Runs the coroutine until it has to wait.</summary>
    internal void Resume(bool isFrameEnd = false)
    {
        isExecuting = true;
        try
        {
            while (!IsDone && IsWaitOver(isFrameEnd))
            {
                // The end of the frame only ends one wait. A second Wait.FrameEnd waits for the end of the next frame.
                isFrameEnd = false;
                ExecuteStep();
            }
        }
        catch (Exception error)
        {
            IsDone = true;
            Log.Error($"A coroutine of {Owner} failed: {error.Message}", error);
        }
        isExecuting = false;
        if (IsDone) DisposeIterators();
    }

    private void ExecuteStep()
    {
        var iterator = iterators.Peek();
        if (iterator.MoveNext())
        {
            StartWait(iterator.Current);
            return;
        }
        iterators.Pop().Dispose();
        // When an inner iterator has ended, the outer one continues in the same frame.
        wait = Wait.Nothing;
        if (iterators.Count == 0) IsDone = true;
    }

    private void StartWait(Wait newWait)
    {
        wait = newWait;
        waitStartFrame = Stage.Clock.Frame;
        if (wait.Kind == WaitKind.Seconds) waitEndTime = Stage.Clock.Time + wait.Time;
        else if (wait.Kind == WaitKind.RealSeconds) waitEndTime = Stage.Clock.RealTime + wait.Time;
        else if (wait.Kind == WaitKind.Steps) iterators.Push(wait.Steps!);
    }

    /// <param name="isFrameEnd">Whether the frame has been drawn.</param>
    private bool IsWaitOver(bool isFrameEnd) => wait.Kind switch
    {
        WaitKind.Frame => !isFrameEnd && IsLaterFrame,
        WaitKind.FrameEnd => isFrameEnd,
        // Even a wait for 0 seconds lasts until the next frame. So the code after it never runs before StartCoroutine returns.
        WaitKind.Seconds => IsLaterFrame && Stage.Clock.Time >= waitEndTime,
        WaitKind.RealSeconds => IsLaterFrame && Stage.Clock.RealTime >= waitEndTime,
        WaitKind.Waitable => wait.Waitable!.IsDone,
        WaitKind.Condition => wait.Condition!(),
        _ => true,
    };

    /// <summary>Runs the <c>finally</c> blocks of a coroutine that was stopped before its end.</summary>
    private void DisposeIterators()
    {
        while (iterators.TryPop(out var iterator))
        {
            try { iterator.Dispose(); }
            catch (Exception error) { Log.Error($"A coroutine of {Owner} failed in a finally block: {error.Message}", error); }
        }
    }
}
