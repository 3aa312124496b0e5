namespace Quillet.Engine;

/// <summary>
/// Work that is spread over frames, written as an iterator that yields what it waits for. It runs up to its first wait as soon as it is started. It
/// ends with its last step, by <see cref="Stop"/>, or when its owner is deactivated or destroyed; its <c>finally</c> blocks always run.
/// </summary>
public sealed class Coroutine : IWaitable
{
    /// <summary>The iterator that runs now is on top. Below it are those that wait for it; see <see cref="Wait.For(IEnumerator{Wait})"/>.</summary>
    private readonly Stack<IEnumerator<Wait>> iterators = new();

    private Wait wait = Wait.Nothing;
    private long waitStartFrame;

    /// <summary>When a wait for seconds ends, in game time or real time.</summary>
    private double waitEndTime;

    /// <summary>Whether <see cref="Resume"/> is executing steps. They may stop this very coroutine.</summary>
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
        // An iterator can't be disposed while it executes; Resume does it afterwards.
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

    /// <summary>Executes steps until one has to wait.</summary>
    internal void Resume(bool isFrameEnd = false)
    {
        isExecuting = true;
        try
        {
            while (!IsDone && IsWaitOver(isFrameEnd))
            {
                // The end of a frame ends a single wait. A second Wait.FrameEnd waits for the next frame.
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
        // After an inner iterator, the outer one goes on in the same frame.
        wait = Wait.Nothing;
        if (iterators.Count == 0) IsDone = true;
    }

    private void StartWait(Wait newWait)
    {
        wait = newWait;
        waitStartFrame = Stage.Clock.Frame;
        if (wait.Kind == WaitKind.Seconds) waitEndTime = Stage.Clock.Time + wait.Time;
        else if (wait.Kind == WaitKind.RealSeconds) waitEndTime = Stage.Clock.RealTime + wait.Time;
        else if (wait.Kind == WaitKind.Steps) iterators.Push((IEnumerator<Wait>)wait.Awaited!);
    }

    /// <param name="isFrameEnd">Whether the frame has been drawn.</param>
    private bool IsWaitOver(bool isFrameEnd) => wait.Kind switch
    {
        WaitKind.Frame => !isFrameEnd && IsLaterFrame,
        WaitKind.FrameEnd => isFrameEnd,
        // Even a wait for 0 seconds lasts until the next frame, so that the code after it never runs inside the call that started the coroutine.
        WaitKind.Seconds => IsLaterFrame && Stage.Clock.Time >= waitEndTime,
        WaitKind.RealSeconds => IsLaterFrame && Stage.Clock.RealTime >= waitEndTime,
        WaitKind.Steps => true,
        WaitKind.Done => ((IWaitable)wait.Awaited!).IsDone,
        _ => ((Func<bool>)wait.Awaited!)(),
    };

    /// <summary>Runs the <c>finally</c> blocks of a coroutine that didn't get to its last step.</summary>
    private void DisposeIterators()
    {
        while (iterators.TryPop(out var iterator))
        {
            try { iterator.Dispose(); }
            catch (Exception error) { Log.Error($"A coroutine of {Owner} failed in a finally block: {error.Message}", error); }
        }
    }
}
