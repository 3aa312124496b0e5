namespace Quillet.Engine;

/// <summary>
/// A value on its way. It starts by itself in the frame that made it, goes on while its target exists, active or
/// not, and ends when it arrives or is killed. Made by the methods of <see cref="Tweening"/>.
/// </summary>
public class Tween : IWaitable
{
    private readonly Action<float> apply;
    private readonly Action? begin;
    private Easing ease = Engine.Ease.QuadOut;
    private Action? onStart, onStep, onDone;
    private float delay;
    private int loops = 1;
    private bool mirrored;
    private bool begun;
    private double time;

    /// <param name="target">What it belongs to; when that is gone, so is the tween.</param>
    /// <param name="begin">Reads where the way starts, when it starts.</param>
    /// <param name="apply">Sets the value for a share of the way.</param>
    internal Tween(EngineObject? target, float duration, Action? begin, Action<float> apply)
    {
        Target = target;
        Duration = Math.Max(duration, 0);
        this.begin = begin;
        this.apply = apply;
        Stage.Tweens.Add(this);
    }

    public EngineObject? Target { get; }
    public bool IsDone { get; private set; }
    /// <summary>One pass, without the delay.</summary>
    public float Duration { get; protected set; }
    /// <summary>Delay and all passes; endless ones count once.</summary>
    public float TotalDuration => delay + Duration * Math.Max(loops, 1);
    internal bool UsesRealTime { get; private set; }

    public Tween Delay(float seconds) { delay = seconds; return this; }
    public Tween Ease(Easing easing) { ease = easing; return this; }
    /// <summary>How often it is played, -1 for ever; mirrored goes there and back.</summary>
    public Tween Loop(int times = -1, bool mirror = false) { loops = times; mirrored = mirror; return this; }
    /// <summary>Runs by the time on the wall, whatever the time scale.</summary>
    public Tween InRealTime() { UsesRealTime = true; return this; }
    public Tween OnStart(Action call) { onStart += call; return this; }
    public Tween OnUpdate(Action call) { onStep += call; return this; }
    /// <summary>Called when it has arrived, not when it is killed or its target goes.</summary>
    public Tween Then(Action call) { onDone += call; return this; }

    /// <summary>Ends it where it stands, or at its aim.</summary>
    public void Kill(bool finish = false)
    {
        if (IsDone) return;
        if (finish && Target is not { Destroyed: true }) Advance(TotalDuration + 1 - time);
        IsDone = true;
    }

    /// <summary>Moves on; false when it has ended.</summary>
    internal bool Advance(double by)
    {
        if (IsDone) return false;
        if (Target is { Destroyed: true })
        {
            IsDone = true;
            return false;
        }
        time += by;
        Seek(time);
        return !IsDone;
    }

    /// <summary>Shows the state at a time since the start. The end is reached once.</summary>
    internal void Seek(double at)
    {
        time = at;
        if (at < delay || IsDone) return;
        if (!begun)
        {
            begun = true;
            begin?.Invoke();
            onStart?.Invoke();
        }
        var passes = Duration > 0 ? (at - delay) / Duration : loops < 0 ? 0 : loops;
        var last = loops >= 0 && passes >= loops;
        var pass = last ? loops - 1 : (int)passes;
        var share = last ? 1 : (float)(passes - pass);
        Apply(pass, share);
        onStep?.Invoke();
        if (!last || IsDone) return;
        IsDone = true;
        onDone?.Invoke();
    }

    protected virtual void Apply(int pass, float share) =>
        apply(ease(mirrored && pass % 2 == 1 ? 1 - share : share));

    /// <summary>Ready to be played again from the same start.</summary>
    internal virtual void Rewind()
    {
        IsDone = false;
        time = 0;
    }
}
