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
        LoopingEffect = new Track(this, speaker);
        Music = new Track(this, speaker);
    }

    /// <summary>Nothing can be heard on this computer.</summary>
    public bool IsSilent => speaker?.Silent ?? true;

    /// <summary>A lasting effect, such as a turning wheel.</summary>
    public Track LoopingEffect { get; }
    public Track Music { get; }

    /// <summary>The path and volume of each sound, effect or track, at its start, muted or not. No volume: it has just begun already.</summary>
    public event Action<string, float>? Played;

    /// <summary>Whether an effect has begun in this frame.</summary>
    public bool HasPlayedThisFrame => began.ContainsValue(now);

    /// <summary>Silences the effects of <see cref="Play"/>; those that sound now end.</summary>
    public bool Muted
    {
        get;
        set
        {
            field = value;
            if (value) speaker?.Enqueue(speaker.StopEffects);
        }
    }

    /// <summary>Plays an effect once; many can sound together, also of one file.</summary>
    public void Play(string path, float volume = 1, float pitch = 1)
    {
        if (now - began.GetValueOrDefault(path, double.MinValue) < Once) volume = 0;
        else began[path] = now;
        NotifyPlayed(path, volume);
        if (!Muted && volume > 0) speaker?.Enqueue(() => speaker.Play(path, volume, pitch));
    }

    /// <summary>Holds all that sounds now, or lets it go on.</summary>
    public void SetPaused(bool paused)
    {
        speaker?.Enqueue(() => speaker.PauseEffects(paused));
        foreach (var track in (Track[])[LoopingEffect, Music])
            if (paused) track.Pause();
            else track.Resume();
    }

    /// <summary>Decodes effects in the background, so that they sound without delay when they are first played.</summary>
    public void Preload(IEnumerable<string> paths)
    {
        string[] wanted = [.. paths];
        speaker?.Enqueue(() => speaker.Preload(wanted));
    }

    /// <summary>Forgets the decoded effects that don't sound now.</summary>
    public void ReleaseUnused() => speaker?.Enqueue(speaker.ReleaseUnused);

    /// <summary>In seconds; 0 if there is no such sound.</summary>
    public float GetDuration(string path)
    {
        if (!lengths.TryGetValue(path, out var length)) lengths[path] = length = OggFile.GetDuration(path);
        return length;
    }

    public void Update(float seconds)
    {
        // Opening the device may take long, and must not hold up the first picture.
        if (frames < 2 && ++frames == 2) speaker?.Start();
        now += seconds;
        LoopingEffect.Update(seconds);
        Music.Update(seconds);
    }

    public void Dispose() => speaker?.Dispose();

    /// <summary>What would play if there had been a device all along.</summary>
    private void Resume()
    {
        LoopingEffect.Restart();
        Music.Restart();
    }

    internal void NotifyPlayed(string path, float volume) => Listeners.Notify(Played, listener => listener(path, volume));
}
