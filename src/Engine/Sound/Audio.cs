namespace Quillet.Engine;

/// <summary>
/// All that can be heard. Sounds are OGG files, named by their paths. Where sound is switched off or there is no device,
/// everything goes on as if it were heard.
/// </summary>
public sealed class Audio : IDisposable
{
    /// <summary>The same effect twice within so many seconds is only louder.</summary>
    private const float Once = 0.06f;

    private readonly Dictionary<string, float> lengths = [];
    private readonly Dictionary<string, double> began = [];
    private readonly Speaker? speaker;
    private int frames;
    private double now;

    public Audio(bool enabled)
    {
        if (enabled) speaker = new Speaker(() => Stage.Post(Resume));
        Loop = new Track(this, speaker);
        Music = new Track(this, speaker);
    }

    /// <summary>Nothing can be heard on this computer.</summary>
    public bool Silent => speaker?.Silent ?? true;

    /// <summary>A lasting effect, such as a turning wheel.</summary>
    public Track Loop { get; }
    public Track Music { get; }

    /// <summary>The path and volume of each sound, effect or track, at its start, muted or not. No volume: it has just begun already.</summary>
    public event Action<string, float>? Played;

    /// <summary>Whether an effect has begun in this frame.</summary>
    public bool HeardNow => began.ContainsValue(now);

    /// <summary>Silences the effects of <see cref="Play"/>; those that sound now end.</summary>
    public bool Muted
    {
        get;
        set
        {
            field = value;
            if (value) speaker?.Order(speaker.StopEffects);
        }
    }

    /// <summary>Plays an effect once; many can sound together, also of one file.</summary>
    public void Play(string path, float volume = 1, float pitch = 1)
    {
        if (now - began.GetValueOrDefault(path, double.MinValue) < Once) volume = 0;
        else began[path] = now;
        Tell(path, volume);
        if (!Muted && volume > 0) speaker?.Order(() => speaker.Play(path, volume, pitch));
    }

    /// <summary>Holds all that sounds now, or lets it go on.</summary>
    public void Pause(bool paused)
    {
        speaker?.Order(() => speaker.PauseEffects(paused));
        foreach (var track in (Track[])[Loop, Music])
            if (paused) track.Pause();
            else track.Resume();
    }

    /// <summary>Decodes effects in the background, so that they sound without delay when they are first played.</summary>
    public void Preload(IEnumerable<string> paths)
    {
        string[] wanted = [.. paths];
        speaker?.Order(() => speaker.Preload(wanted));
    }

    /// <summary>Forgets the decoded effects that don't sound now.</summary>
    public void Release() => speaker?.Order(speaker.Release);

    /// <summary>In seconds; 0 if there is no such sound.</summary>
    public float Length(string path)
    {
        if (!lengths.TryGetValue(path, out var length)) lengths[path] = length = OggFile.Length(path);
        return length;
    }

    public void Step(float seconds)
    {
        // Opening the device may take long, and must not hold up the first picture.
        if (frames < 2 && ++frames == 2) speaker?.Start();
        now += seconds;
        Loop.Step(seconds);
        Music.Step(seconds);
    }

    public void Dispose() => speaker?.Dispose();

    /// <summary>What would play if there had been a device all along.</summary>
    private void Resume()
    {
        Loop.Restart();
        Music.Restart();
    }

    internal void Tell(string path, float volume) => Listeners.Tell(Played, listener => listener(path, volume));
}
