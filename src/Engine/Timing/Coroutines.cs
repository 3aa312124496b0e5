namespace Quillet.Engine;

/// <summary>All coroutines that are still running.</summary>
internal sealed class Coroutines
{
    private readonly List<Coroutine> running = [];

    /// <summary>Starts a coroutine and runs it until it has to wait. Does nothing if its owner isn't active.</summary>
    public Coroutine Start(EngineObject owner, IEnumerator<Wait> steps)
    {
        var coroutine = new Coroutine(owner, steps);
        if (!owner.ActiveInHierarchy)
        {
            Log.Warn($"A coroutine was not started, because {owner} is not active");
            coroutine.Stop();
            return coroutine;
        }
        running.Add(coroutine);
        coroutine.Resume();
        return coroutine;
    }

    public void StopAll(EngineObject owner)
    {
        for (var i = 0; i < running.Count; i++)
            if (running[i].Owner == owner) running[i].Stop();
    }

    /// <param name="isFrameEnd">Whether the frame has been drawn.</param>
    public void Update(bool isFrameEnd = false)
    {
        // The loop also updates coroutines that are started while it runs.
        for (var i = 0; i < running.Count; i++) running[i].Update(isFrameEnd);
        running.RemoveAll(static coroutine => coroutine.IsDone);
    }

    public void StopAll()
    {
        for (var i = 0; i < running.Count; i++) running[i].Stop();
        running.Clear();
    }
}
