namespace Quillet.Engine;

/// <summary>Plays one file over and over, without a gap, reading it as it goes.</summary>
public sealed class Track
{
    private readonly Audio audio;
    private readonly Speaker? speaker;
    private readonly Speaker.Voice voice = new();
    private bool paused;
    private float volume = 1;
    private (float From, float To, float Seconds, int Steps) fade;
    private float faded;

    internal Track(Audio audio, Speaker? speaker) => (this.audio, this.speaker) = (audio, speaker);

    /// <summary>What was played last.</summary>
    public string? Path { get; private set; }
    public bool IsPlaying { get; private set; }
    public bool IsFading => faded < fade.Seconds;

    public bool Muted
    {
        get;
        set => voice.Volume = (field = value) ? 0 : volume;
    }

    /// <summary>Setting it ends a fade.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            fade = default;
            Turn(value);
        }
    }

    /// <summary>Starts a file from its beginning, in place of what played before.</summary>
    public void Play(string path)
    {
        (Path, IsPlaying, paused) = (path, true, false);
        audio.NotifyPlayed(path, volume);
        Restart();
    }

    public void Stop()
    {
        IsPlaying = paused = false;
        speaker?.Enqueue(() => speaker.Stop(voice));
    }

    public void Pause()
    {
        if (!IsPlaying) return;
        (IsPlaying, paused) = (false, true);
        speaker?.Enqueue(() => speaker.Pause(voice, true));
    }

    /// <summary>Goes on where it was paused.</summary>
    public void Resume()
    {
        if (!paused) return;
        (IsPlaying, paused) = (true, false);
        speaker?.Enqueue(() => speaker.Pause(voice, false));
    }

    /// <summary>Changes the volume over some seconds, smoothly or in equal steps.</summary>
    public void FadeTo(float to, float seconds, int steps = 0)
    {
        (fade, faded) = ((volume, to, seconds, steps), 0);
        if (!IsFading) Volume = to;
    }

    internal void Restart()
    {
        if (IsPlaying && Path is { } path) speaker?.Enqueue(() => speaker.Play(voice, path));
    }

    internal void Update(float seconds)
    {
        if (!IsFading) return;
        faded = Math.Min(faded + seconds, fade.Seconds);
        var part = faded / fade.Seconds;
        // A hair more, so that frames that add up to a step make it.
        if (fade.Steps > 0) part = MathF.Floor(part * fade.Steps + 0.001f) / fade.Steps;
        Turn(fade.From + (fade.To - fade.From) * part);
    }

    private void Turn(float to)
    {
        volume = to;
        if (!Muted) voice.Volume = to;
    }
}
