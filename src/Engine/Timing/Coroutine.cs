namespace Quillet.Engine;

/// <summary>
/// Work spread over frames, written as an iterator. It runs at once up to its first wait. It ends with its last
/// step, by <see cref="Stop"/>, or when its owner is deactivated or destroyed; its <c>finally</c> blocks always run.
/// </summary>
public sealed class Coroutine : IWaitable
{
    private readonly Stack<IEnumerator<Wait>> steps = new();
    private Wait wait = Wait.Nothing;
    private double until;
    private long sinceFrame;
    private bool running;

    internal Coroutine(EngineObject owner, IEnumerator<Wait> first)
    {
        Owner = owner;
        steps.Push(first);
    }

    internal EngineObject Owner { get; }
    public bool IsDone { get; private set; }

    private bool NextFrame => Stage.Clock.Frame > sinceFrame;

    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        if (!running) Unwind();
    }

    internal static IEnumerator<Wait> Delayed(float seconds, Action call)
    {
        yield return Wait.Seconds(seconds);
        call();
    }

    /// <summary>Goes on if what it waits for has come.</summary>
    internal void Update(bool frameEnd)
    {
        if (!IsDone && !running) Resume(frameEnd);
    }

    /// <summary>Begins, or goes on if what it waits for has come.</summary>
    internal void Resume(bool frameEnd = false)
    {
        running = true;
        try
        {
            while (!IsDone && Ready(frameEnd))
            {
                frameEnd = false;
                if (steps.Peek().MoveNext()) Begin(steps.Peek().Current);
                else
                {
                    steps.Pop().Dispose();
                    // An inner routine has ended: the outer one goes on in the same frame.
                    wait = Wait.Nothing;
                    if (steps.Count == 0) IsDone = true;
                }
            }
        }
        catch (Exception error)
        {
            IsDone = true;
            Log.Error($"A routine of {Owner} failed: {error.Message}", error);
        }
        running = false;
        if (IsDone) Unwind();
    }

    private void Begin(Wait next)
    {
        wait = next;
        sinceFrame = Stage.Clock.Frame;
        if (next.Kind == Wait.Kinds.Seconds) until = Stage.Clock.Time + next.Time;
        else if (next.Kind == Wait.Kinds.RealSeconds) until = Stage.Clock.RealTime + next.Time;
        else if (next.Kind == Wait.Kinds.Steps) steps.Push((IEnumerator<Wait>)next.Awaited!);
    }

    private bool Ready(bool frameEnd) => wait.Kind switch
    {
        Wait.Kinds.Frame => !frameEnd && NextFrame,
        Wait.Kinds.FrameEnd => frameEnd,
        // No seconds at all still end in the next frame, so that what follows never runs inside the call that waits.
        Wait.Kinds.Seconds => NextFrame && Stage.Clock.Time >= until,
        Wait.Kinds.RealSeconds => NextFrame && Stage.Clock.RealTime >= until,
        Wait.Kinds.Steps => true,
        Wait.Kinds.Done => ((IWaitable)wait.Awaited!).IsDone,
        _ => ((Func<bool>)wait.Awaited!)(),
    };

    private void Unwind()
    {
        while (steps.TryPop(out var step))
        {
            try { step.Dispose(); }
            catch (Exception error) { Log.Error($"A routine of {Owner} failed while ending: {error.Message}", error); }
        }
    }
}

/// <summary>Something with an end that a routine can wait for.</summary>
public interface IWaitable
{
    bool IsDone { get; }
}

internal sealed class Coroutines
{
    private readonly List<Coroutine> running = [];

    public Coroutine Start(EngineObject owner, IEnumerator<Wait> steps)
    {
        var routine = new Coroutine(owner, steps);
        if (!owner.ActiveInHierarchy)
        {
            Log.Warn($"A routine was not started: {owner} is not active");
            routine.Stop();
            return routine;
        }
        running.Add(routine);
        routine.Resume();
        return routine;
    }

    public void StopAll(EngineObject owner)
    {
        for (var i = 0; i < running.Count; i++)
            if (running[i].Owner == owner) running[i].Stop();
    }

    public void Update(bool frameEnd = false)
    {
        for (var i = 0; i < running.Count; i++) running[i].Update(frameEnd);
        running.RemoveAll(static routine => routine.IsDone);
    }

    public void StopAll()
    {
        for (var i = 0; i < running.Count; i++) running[i].Stop();
        running.Clear();
    }
}
