namespace Quillet.Engine;

/// <summary>All tweens that run by themselves.</summary>
internal sealed class Tweens
{
    private readonly List<Tween> running = [];
    private int fresh;

    public void Add(Tween tween) => running.Add(tween);
    public void Remove(Tween tween) => running.Remove(tween);

    public void Update()
    {
        // Those made since the last step show their start now and move from the next frame on.
        var count = running.Count;
        for (var i = 0; i < count && i < running.Count; i++)
        {
            var tween = running[i];
            try { tween.Advance(i >= fresh ? 0 : tween.UsesRealTime ? Stage.Clock.RealDelta : Stage.Clock.Delta); }
            catch (Exception error)
            {
                tween.Kill();
                Log.Error($"A tween of {tween.Target} failed: {error.Message}", error);
            }
        }
        running.RemoveAll(static tween => tween.IsDone);
        fresh = running.Count;
    }

    public void Kill(EngineObject target, bool finish)
    {
        // Without those that begin where another one ends.
        var count = running.Count;
        for (var i = 0; i < count && i < running.Count; i++)
            if (running[i].Target == target) running[i].Kill(finish);
    }
}
