namespace Quillet.Engine;

/// <summary>
/// Animates a value over time. A tween starts by itself and runs until it reaches its end, is killed or its target is destroyed. It also runs while its
/// target is inactive. Created by the methods of <see cref="TweenExtensions"/> and
/// <see cref="PunchExtensions"/>.
/// </summary>
public class Tween : IWaitable
{
    private readonly Action? readStartValue;
    private readonly Action<float> apply;
    private Easing easing = Engine.Ease.QuadOut;
    private Action? onStart, onUpdate, onEnd;
    private float delay;

    /// <summary>How often the animation is played; -1 for endless.</summary>
    private int passCount = 1;

    private bool isMirrored;
    private bool hasStarted;

    /// <summary>Seconds since the tween's start, including the delay.</summary>
    private double time;

    /// <param name="target">The tween ends when this object is destroyed.</param>
    /// <param name="readStartValue">Called once after the delay, to read the value from which the animation starts.</param>
    /// <param name="apply">Sets the value. The argument is the share of the distance that is covered, usually from 0 to 1.</param>
    internal Tween(EngineObject? target, float duration, Action? readStartValue, Action<float> apply)
    {
        Target = target;
        Duration = Math.Max(duration, 0);
        this.readStartValue = readStartValue;
        this.apply = apply;
        Stage.Tweens.Add(this);
    }

    public EngineObject? Target { get; }
    public bool IsDone { get; private set; }

    /// <summary>How long one pass of the animation takes in seconds, without the delay.</summary>
    public float Duration { get; protected set; }

    /// <summary>The duration of the delay and of all passes together, in seconds. An endless tween counts as if it had a single pass.</summary>
    public float TotalDuration => delay + Duration * Math.Max(passCount, 1);

    internal bool IsTargetDestroyed => Target is { IsDestroyed: true };

    internal bool UsesRealTime { get; private set; }

    public Tween Delay(float seconds)
    {
        delay = seconds;
        return this;
    }

    public Tween Ease(Easing easing)
    {
        this.easing = easing;
        return this;
    }

    /// <summary>Repeats the tween.</summary>
    /// <param name="times">The number of passes in total; -1 for endless.</param>
    /// <param name="mirror">Whether every second pass goes backwards.</param>
    public Tween Loop(int times = -1, bool mirror = false)
    {
        passCount = times;
        isMirrored = mirror;
        return this;
    }

    /// <summary>Makes the tween independent of <see cref="Clock.Scale"/>.</summary>
    public Tween InRealTime()
    {
        UsesRealTime = true;
        return this;
    }

    public Tween OnStart(Action callback)
    {
        onStart += callback;
        return this;
    }

    public Tween OnUpdate(Action callback)
    {
        onUpdate += callback;
        return this;
    }

    /// <summary>Adds a callback for the end of the last pass. It isn't called if the tween is killed or its target is destroyed before.</summary>
    public Tween Then(Action callback)
    {
        onEnd += callback;
        return this;
    }

    /// <summary>Ends the tween.</summary>
    /// <param name="finish">Whether to jump to the end, which also calls the callbacks. Otherwise the value stays as it is.</param>
    public void Kill(bool finish = false)
    {
        if (IsDone) return;
        // Advances beyond the end, so that a rounding error can't stop the tween just before it.
        if (finish && !IsTargetDestroyed) Advance(TotalDuration + 1 - time);
        IsDone = true;
    }

    /// <summary>Moves the tween on by some seconds. Returns whether it still runs.</summary>
    internal bool Advance(double seconds)
    {
        if (IsDone) return false;
        if (IsTargetDestroyed)
        {
            IsDone = true;
            return false;
        }
        Seek(time + seconds);
        return !IsDone;
    }

    /// <summary>
    /// Moves the tween to a time and sets the value for it. The time is in seconds since the start, including the delay. Does nothing if the tween is
    /// done.
    /// </summary>
    internal void Seek(double newTime)
    {
        time = newTime;
        if (newTime < delay || IsDone) return;
        if (!hasStarted)
        {
            hasStarted = true;
            readStartValue?.Invoke();
            onStart?.Invoke();
        }
        // The whole part of this value is the number of finished passes. The fraction is the progress of the current one.
        var passesPlayed = Duration > 0 ? (newTime - delay) / Duration : Math.Max(passCount, 0);
        var isAtEnd = passCount >= 0 && passesPlayed >= passCount;
        var pass = isAtEnd ? passCount - 1 : (int)passesPlayed;
        var share = isAtEnd ? 1 : (float)(passesPlayed - pass);
        Apply(pass, share);
        onUpdate?.Invoke();
        // A callback may have killed the tween.
        if (!isAtEnd || IsDone) return;
        IsDone = true;
        onEnd?.Invoke();
    }

    /// <param name="pass">The index of the pass, from 0.</param>
    /// <param name="share">How much of the pass is over, from 0 to 1.</param>
    protected virtual void Apply(int pass, float share)
    {
        var isBackwards = isMirrored && pass % 2 == 1;
        apply(easing(isBackwards ? 1 - share : share));
    }

    /// <summary>Makes the tween ready to be played again. Its start value stays the one that was read the first time.</summary>
    internal virtual void Rewind()
    {
        IsDone = false;
        time = 0;
    }
}
