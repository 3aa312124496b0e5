namespace Quillet.Engine;

/// <summary>All coroutines that aren't done.</summary>
internal sealed class Coroutines
{
    private readonly List<Coroutine> running = [];

    /// <summary>Starts a coroutine and runs it up to its first wait. Does nothing if the owner isn't active.</summary>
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
        // Coroutines that are started during the loop are updated too.
        for (var i = 0; i < running.Count; i++) running[i].Update(isFrameEnd);
        running.RemoveAll(static coroutine => coroutine.IsDone);
    }

    public void StopAll()
    {
        for (var i = 0; i < running.Count; i++) running[i].Stop();
        running.Clear();
    }
}
