namespace Quillet.Engine;

/// <summary>
/// Plays named animations of a node, which are called clips. A clip is a method that creates a <see cref="Sequence"/>. It is played by its name, or
/// when a flag changes.
/// </summary>
public sealed class Animator : Component
{
    private readonly Dictionary<string, Func<Sequence>> clips = [];
    private readonly Dictionary<string, float> durations = [];
    private readonly Dictionary<(string Flag, bool Value), string> flagClips = [];
    private readonly Dictionary<string, bool> flags = [];
    private Sequence? sequence;

    /// <summary>Raised by <see cref="RaiseEvent"/>, which clips call: <c>sequence.Insert(0.5f, () => animator.RaiseEvent("landed"))</c>.</summary>
    public event Action<string>? EventRaised;

    /// <summary>The name of the clip that was started last, whether it still plays or not.</summary>
    public string CurrentClip { get; private set; } = "";

    public bool IsPlaying => sequence is { IsDone: false };

    /// <summary>Adds a clip.</summary>
    public Animator Add(string name, Func<Sequence> createSequence)
    {
        clips[name] = createSequence;
        return this;
    }

    /// <summary>Makes the animator play a clip whenever a flag changes to the given value.</summary>
    public Animator PlayOnFlag(string flag, bool value, string clip)
    {
        flagClips[(flag, value)] = clip;
        return this;
    }

    public bool Has(string name) => clips.ContainsKey(name);

    /// <summary>Returns the duration of a clip in seconds; 0 if there is no such clip.</summary>
    public float GetDuration(string name)
    {
        if (durations.TryGetValue(name, out var duration)) return duration;
        if (!clips.TryGetValue(name, out var createSequence)) return 0;
        // The duration is only known once the sequence was created. This sequence isn't played.
        var measured = createSequence();
        measured.Kill();
        durations[name] = measured.TotalDuration;
        return measured.TotalDuration;
    }

    /// <summary>Stops the current clip and plays another from its start. Returns null if there is no such clip or the component is disabled.</summary>
    public Tween? Play(string name)
    {
        if (!Enabled || !clips.TryGetValue(name, out var createSequence)) return null;
        sequence?.Kill();
        CurrentClip = name;
        sequence = createSequence();
        // Shows the start of the clip in this frame, even if the tweens of this frame were already updated.
        if (sequence.Duration > 0) sequence.Seek(0);
        return sequence;
    }

    public bool IsFlagSet(string flag) => flags.GetValueOrDefault(flag);

    /// <summary>
    /// Sets or clears a flag, and plays the clip that <see cref="PlayOnFlag"/> has chosen for that. Does nothing if the flag was already set to this
    /// value.
    /// </summary>
    public void SetFlag(string flag, bool value)
    {
        if (flags.TryGetValue(flag, out var oldValue) && oldValue == value) return;
        flags[flag] = value;
        if (flagClips.TryGetValue((flag, value), out var clip)) Play(clip);
    }

    /// <summary>Jumps to the end of the current clip.</summary>
    public void Finish() => sequence?.Kill(finish: true);

    public void RaiseEvent(string name) => EventInvoker.Notify(EventRaised, listener => listener(name));
}
