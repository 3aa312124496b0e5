namespace Quillet.Engine;

/// <summary>Plays tweens and callbacks at set times. A tween that is added here no longer runs on its own.</summary>
public sealed class Sequence : Tween
{
    /// <summary>The tweens and callbacks of the sequence. Each item has either a tween or a callback, and the other one is null.</summary>
    private readonly List<(float StartTime, Tween? Tween, Action? Callback)> items = [];

    private int currentPass;

    /// <summary>
    /// How many seconds of the sequence have been played since the current pass began. -1 if not even the callbacks at the start were
    /// called.
    /// </summary>
    private float playedTime = -1;

    public Sequence(EngineObject? target = null) : base(target, duration: 0, readStartValue: null, apply: static _ => { }) =>
        Ease(Engine.Ease.Linear);

    /// <summary>Adds a tween that starts after everything that was added before.</summary>
    public Sequence Append(Tween tween) => Insert(Duration, tween);

    /// <summary>Adds a callback that is called after everything that was added before.</summary>
    public Sequence Append(Action callback) => Insert(Duration, callback);

    /// <summary>Adds a pause after everything that was added before.</summary>
    public Sequence AppendInterval(float seconds)
    {
        Duration += seconds;
        return this;
    }

    public Sequence Insert(float startTime, Tween tween)
    {
        Stage.Tweens.Remove(tween);
        items.Add((startTime, tween, Callback: null));
        Duration = Math.Max(Duration, startTime + tween.TotalDuration);
        return this;
    }

    public Sequence Insert(float time, Action callback)
    {
        items.Add((time, Tween: null, callback));
        Duration = Math.Max(Duration, time);
        return this;
    }

    protected override void Apply(int pass, float share)
    {
        if (pass != currentPass)
        {
            // A new pass begins, but the last frame didn't quite reach the end of the previous one. So the rest is played first.
            PlayUntil(Duration);
            currentPass = pass;
            RewindItems();
        }
        PlayUntil(share * Duration);
    }

    private void PlayUntil(float time)
    {
        // The loop uses an index, because callbacks may add items.
        for (var i = 0; i < items.Count; i++)
        {
            var (startTime, tween, callback) = items[i];
            if (startTime > time) continue;
            if (callback is not null && startTime > playedTime) callback();
            if (tween is { IsDone: false, IsTargetDestroyed: false }) tween.Seek(time - startTime);
        }
        playedTime = time;
    }

    internal override void Rewind()
    {
        base.Rewind();
        currentPass = 0;
        RewindItems();
    }

    private void RewindItems()
    {
        playedTime = -1;
        foreach (var item in items) item.Tween?.Rewind();
    }
}
