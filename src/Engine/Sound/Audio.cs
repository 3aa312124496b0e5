namespace Quillet.Engine;

/// <summary>
/// Plays sound files in the OGG format. Without a sound device, or if sound is disabled, everything works in the same way, including events and states,
/// but nothing is heard.
/// </summary>
public sealed class Audio : IDisposable
{
    /// <summary>An effect that starts again sooner than this isn't played, because it would only sound louder. In seconds.</summary>
    private const float MinRepeatInterval = 0.06f;

    private readonly Dictionary<string, float> durations = [];

    /// <summary>When each effect was last started, by the effect's path.</summary>
    private readonly Dictionary<string, double> lastStartTimes = [];

    private readonly SoundThread? soundThread;
    private long frameCount;

    /// <summary>Seconds since the start of the game.</summary>
    private double time;

    public Audio(bool enabled)
    {
        if (enabled) soundThread = new SoundThread(() => Stage.Post(RestartTracks));
        LoopingEffect = new Track(this, soundThread);
        Music = new Track(this, soundThread);
    }

    /// <summary>Whether there is no sound device, or sound is disabled.</summary>
    public bool IsSilent => soundThread?.IsSilent ?? true;

    /// <summary>A sound that is repeated for as long as something lasts, such as the turning of a wheel.</summary>
    public Track LoopingEffect { get; }

    public Track Music { get; }

    /// <summary>
    /// Raised when a sound starts, with its path and volume, even if it is muted. The volume is 0 if the same effect had only just started and isn't
    /// played again.
    /// </summary>
    public event Action<string, float>? Played;

    /// <summary>Whether an effect has started in this frame.</summary>
    public bool HasPlayedThisFrame => lastStartTimes.ContainsValue(time);

    /// <summary>Mutes the effects of <see cref="Play"/>. Setting this to true also stops those that are playing.</summary>
    public bool IsMuted
    {
        get;
        set
        {
            field = value;
            if (value) soundThread?.Enqueue(soundThread.Effects.StopAll);
        }
    }

    /// <summary>Plays an effect once. Several effects can play at the same time, even from the same file.</summary>
    public void Play(string path, float volume = 1, float pitch = 1)
    {
        var timeSinceLastStart = time - lastStartTimes.GetValueOrDefault(path, double.MinValue);
        if (timeSinceLastStart < MinRepeatInterval) volume = 0;
        else lastStartTimes[path] = time;
        NotifyPlayed(path, volume);
        if (!IsMuted && volume > 0) soundThread?.Enqueue(() => soundThread.Effects.Play(path, volume, pitch));
    }

    /// <summary>Pauses or resumes all effects and tracks.</summary>
    public void SetPaused(bool paused)
    {
        soundThread?.Enqueue(() => soundThread.Effects.SetPaused(paused));
        Track[] tracks = [LoopingEffect, Music];
        foreach (var track in tracks)
        {
            if (paused) track.Pause();
            else track.Resume();
        }
    }

    /// <summary>Decodes effects in the background, so that they start without delay when they are played for the first time.</summary>
    public void Preload(IEnumerable<string> paths)
    {
        string[] effects = [.. paths];
        soundThread?.Enqueue(() => soundThread.Preload(effects));
    }

    /// <summary>Frees the memory of all effects that aren't playing.</summary>
    public void ReleaseUnused() => soundThread?.Enqueue(soundThread.Effects.ReleaseUnused);

    /// <summary>Returns the duration of a sound in seconds; 0 if the file is missing or can't be read.</summary>
    public float GetDuration(string path)
    {
        if (!durations.TryGetValue(path, out var duration))
        {
            duration = OggFile.GetDuration(path);
            durations[path] = duration;
        }
        return duration;
    }

    public void Update(float seconds)
    {
        // Opening the sound device may take long. It starts with the second frame, so that it doesn't delay the first picture.
        if (frameCount == 1) soundThread?.Start();
        frameCount++;
        time += seconds;
        LoopingEffect.Update(seconds);
        Music.Update(seconds);
    }

    public void Dispose() => soundThread?.Dispose();

    /// <summary>
    /// Called when a sound device was found after the start of the game. Starts the music and the looping effect that should already be playing.
    /// </summary>
    private void RestartTracks()
    {
        LoopingEffect.Restart();
        Music.Restart();
    }

    internal void NotifyPlayed(string path, float volume) => EventInvoker.Notify(Played, handler => handler(path, volume));
}
