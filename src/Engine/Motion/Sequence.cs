namespace Quillet.Engine;

/// <summary>Tweens and calls on one time line. What is put in no longer runs by itself.</summary>
public sealed class Sequence : Tween
{
    private readonly List<(float At, Tween? Tween, Action? Call)> items = [];
    private int pass;
    private float shown = -1;

    public Sequence(EngineObject? target = null) : base(target, 0, null, static _ => { }) => Ease(Engine.Ease.Linear);

    /// <summary>After all that is there.</summary>
    public Sequence Append(Tween tween) => Insert(Duration, tween);
    public Sequence Append(Action call) => Insert(Duration, call);
    public Sequence AppendInterval(float seconds) { Duration += seconds; return this; }

    public Sequence Insert(float at, Tween tween)
    {
        Stage.Tweens.Remove(tween);
        items.Add((at, tween, null));
        Duration = Math.Max(Duration, at + tween.TotalDuration);
        return this;
    }

    public Sequence Insert(float at, Action call)
    {
        items.Add((at, null, call));
        Duration = Math.Max(Duration, at);
        return this;
    }

    protected override void Apply(int pass, float share)
    {
        if (pass != this.pass)
        {
            // What the last pass still owed, then everything from the start again.
            Play(Duration);
            this.pass = pass;
            shown = -1;
            foreach (var item in items) item.Tween?.Rewind();
        }
        Play(share * Duration);
    }

    private void Play(float now)
    {
        for (var i = 0; i < items.Count; i++)
        {
            var (at, tween, call) = items[i];
            if (at > now) continue;
            if (tween is null)
            {
                if (at > shown) call!();
            }
            else if (!tween.IsDone && tween.Target is not { Destroyed: true }) tween.Seek(now - at);
        }
        shown = now;
    }

    internal override void Rewind()
    {
        base.Rewind();
        pass = 0;
        shown = -1;
        foreach (var item in items) item.Tween?.Rewind();
    }
}
