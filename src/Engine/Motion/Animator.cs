namespace Quillet.Engine;

/// <summary>
/// Named animations of a node. Each is a method that makes a <see cref="Sequence"/>; code plays it by name
/// or by flag, reads its length and hears its events.
/// </summary>
public sealed class Animator : Component
{
    private readonly Dictionary<string, Func<Sequence>> clips = [];
    private readonly Dictionary<string, float> lengths = [];
    private readonly Dictionary<(string, bool), string> flagClips = [];
    private readonly Dictionary<string, bool> flags = [];
    private Sequence? playing;

    /// <summary>Raised by clips: <c>sequence.Insert(0.5f, () => clips.Raise("landed"))</c>.</summary>
    public event Action<string>? EventRaised;

    /// <summary>The clip that plays or was played last.</summary>
    public string Current { get; private set; } = "";
    public bool IsPlaying => playing is { IsDone: false };

    /// <summary>Adds a clip.</summary>
    public Animator Add(string name, Func<Sequence> make)
    {
        clips[name] = make;
        return this;
    }

    /// <summary>The clip that plays when the flag becomes this value.</summary>
    public Animator PlayOnFlag(string flag, bool value, string clip)
    {
        flagClips[(flag, value)] = clip;
        return this;
    }

    public bool Has(string name) => clips.ContainsKey(name);

    /// <summary>In seconds; 0 for a clip that isn't there.</summary>
    public float GetDuration(string name)
    {
        if (lengths.TryGetValue(name, out var length)) return length;
        if (!clips.TryGetValue(name, out var make)) return 0;
        var sequence = make();
        sequence.Kill();
        return lengths[name] = sequence.TotalDuration;
    }

    /// <summary>Plays from the start, in place of what plays. Nothing happens for a clip that isn't there.</summary>
    public Tween? Play(string name)
    {
        if (!Enabled || !clips.TryGetValue(name, out var make)) return null;
        playing?.Kill();
        Current = name;
        playing = make();
        // Its start is seen at once, also when it is played late in a frame.
        if (playing.Duration > 0) playing.Seek(0);
        return playing;
    }

    public bool this[string flag]
    {
        get => flags.GetValueOrDefault(flag);
        set
        {
            if (flags.TryGetValue(flag, out var old) && old == value) return;
            flags[flag] = value;
            if (flagClips.TryGetValue((flag, value), out var clip)) Play(clip);
        }
    }

    /// <summary>Jumps to the end of what plays.</summary>
    public void Finish() => playing?.Kill(finish: true);

    public void RaiseEvent(string name) => Listeners.Notify(EventRaised, listener => listener(name));
}
