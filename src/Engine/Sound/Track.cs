namespace Quillet.Engine;

/// <summary>Plays one sound file in an endless loop. The file is decoded while it plays.</summary>
public sealed class Track
{
    /// <summary>Makes up for rounding errors. Otherwise, a step of a fade could be one frame late.</summary>
    private const float RoundingTolerance = 0.001f;

    private readonly Audio audio;
    private readonly SoundThread? soundThread;
    private readonly SoundThread.MusicStream stream = new();
    private State state;
    private float volume = 1;

    /// <summary>The change of the volume that is in progress, or the last one.</summary>
    private Fade fade;

    /// <summary>Seconds since the current <see cref="fade"/> began.</summary>
    private float fadeTime;

    internal Track(Audio audio, SoundThread? soundThread)
    {
        this.audio = audio;
        this.soundThread = soundThread;
    }

    /// <summary>The path of the file that was started last.</summary>
    public string? Path { get; private set; }

    public bool IsPlaying => state == State.Playing;
    public bool IsFading => fadeTime < fade.Duration;

    public bool IsMuted
    {
        get;
        set
        {
            field = value;
            stream.Volume = value ? 0 : volume;
        }
    }

    /// <summary>The current volume, from 0 to 1. Fades change it. Setting it ends a fade.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            fade = default;
            ApplyVolume(value);
        }
    }

    /// <summary>Plays a file from its start. A file that is already playing stops.</summary>
    public void Play(string path)
    {
        Path = path;
        state = State.Playing;
        audio.NotifyPlayed(path, volume);
        Restart();
    }

    public void Stop()
    {
        state = State.Stopped;
        soundThread?.Enqueue(() => soundThread.Stop(stream));
    }

    public void Pause()
    {
        if (!IsPlaying) return;
        state = State.Paused;
        soundThread?.Enqueue(() => soundThread.Pause(stream));
    }

    /// <summary>Continues the sound after <see cref="Pause"/>.</summary>
    public void Resume()
    {
        if (state != State.Paused) return;
        state = State.Playing;
        soundThread?.Enqueue(() => soundThread.Resume(stream));
    }

    /// <summary>Changes the volume over some seconds.</summary>
    /// <param name="steps">In how many equal steps the volume changes; 0 for a continuous change.</param>
    public void FadeTo(float to, float seconds, int steps = 0)
    {
        fade = new Fade(volume, to, seconds, steps);
        fadeTime = 0;
        if (!IsFading) Volume = to;
    }

    internal void Restart()
    {
        if (IsPlaying && Path is { } path) soundThread?.Enqueue(() => soundThread.Play(stream, path));
    }

    internal void Update(float seconds)
    {
        if (!IsFading) return;
        fadeTime = Math.Min(fadeTime + seconds, fade.Duration);
        var share = fadeTime / fade.Duration;
        if (fade.Steps > 0) share = MathF.Floor(share * fade.Steps + RoundingTolerance) / fade.Steps;
        ApplyVolume(fade.From + (fade.To - fade.From) * share);
    }

    private void ApplyVolume(float newVolume)
    {
        volume = newVolume;
        if (!IsMuted) stream.Volume = newVolume;
    }

    private enum State { Stopped, Playing, Paused }

    /// <param name="Duration">In seconds.</param>
    /// <param name="Steps">In how many equal steps the volume changes; 0 for a continuous change.</param>
    private readonly record struct Fade(float From, float To, float Duration, int Steps);
}
