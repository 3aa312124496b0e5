namespace Quillet.Engine;

/// <summary>All tweens that run on their own, not as part of a <see cref="Sequence"/>.</summary>
internal sealed class Tweens
{
    private readonly List<Tween> running = [];

    /// <summary>The index of the first tween that was added since the last update.</summary>
    private int firstNewIndex;

    public void Add(Tween tween) => running.Add(tween);
    public void Remove(Tween tween) => running.Remove(tween);

    public void Update()
    {
        // Tweens that callbacks add during the loop wait for the next update.
        var count = running.Count;
        for (var i = 0; i < count && i < running.Count; i++)
        {
            var tween = running[i];
            // A new tween shows its start value in this frame, and moves from the next one on.
            var isNew = i >= firstNewIndex;
            try { tween.Advance(isNew ? 0 : GetDelta(tween)); }
            catch (Exception error)
            {
                tween.Kill();
                Log.Error($"A tween of {tween.Target} failed: {error.Message}", error);
            }
        }
        running.RemoveAll(static tween => tween.IsDone);
        firstNewIndex = running.Count;
    }

    public void Kill(EngineObject target, bool finish)
    {
        // Finishing a tween may call back code that starts others for the same target. Those must go on.
        var count = running.Count;
        for (var i = 0; i < count && i < running.Count; i++)
            if (running[i].Target == target) running[i].Kill(finish);
    }

    private static float GetDelta(Tween tween) => tween.UsesRealTime ? Stage.Clock.RealDelta : Stage.Clock.Delta;
}
