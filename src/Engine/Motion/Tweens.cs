namespace Quillet.Engine;

/// <summary>All tweens that run by themselves. The tweens of a <see cref="Sequence"/> aren't included, because the sequence plays them.</summary>
internal sealed class Tweens
{
    private readonly List<Tween> running = [];

    /// <summary>The index of the first tween that was added since the last update.</summary>
    private int firstNewIndex;

    public void Add(Tween tween) => running.Add(tween);
    public void Remove(Tween tween) => running.Remove(tween);

    public void Update()
    {
        // Callbacks may add tweens during the loop. Those start in the next update.
        var count = running.Count;
        for (var i = 0; i < count && i < running.Count; i++)
        {
            var tween = running[i];
            // A new tween only shows its start value in this frame. It begins to move in the next one.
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
        // Finishing a tween may start new tweens for the same target. Those must keep running.
        var count = running.Count;
        for (var i = 0; i < count && i < running.Count; i++)
            if (running[i].Target == target) running[i].Kill(finish);
    }

    private static float GetDelta(Tween tween) => tween.UsesRealTime ? Stage.Clock.RealDelta : Stage.Clock.Delta;
}
