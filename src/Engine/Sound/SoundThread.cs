using System.Collections.Concurrent;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>
/// Plays sounds on a thread of its own, so that frames don't wait for sounds, and music doesn't stutter during a slow frame. Methods that play or
/// change sounds must only be called on that thread, through <see cref="Enqueue"/>.
/// </summary>
/// <param name="onDeviceFound">
/// Called on the sound thread when a sound device was found after the start of the game. Sounds that were requested before that are lost.
/// </param>
internal sealed unsafe class SoundThread(Action onDeviceFound) : IDisposable
{
    /// <summary>The size of a music buffer in samples, which is about a fifth of a second. Each track has two such buffers.</summary>
    private const int TrackBufferSize = 8192;

    /// <summary>How long to wait before looking for a sound device again, in milliseconds. The time doubles with each attempt.</summary>
    private const int MinRetryDelay = 10_000;

    /// <summary>
    /// The longest time between two attempts to find a sound device, in milliseconds. It is longer on Linux, because each attempt leaks memory and a
    /// file handle if the system's sound service isn't running.
    /// </summary>
    private static readonly int MaxRetryDelay = OperatingSystem.IsLinux() ? 300_000 : MinRetryDelay;

    /// <summary>
    /// Whether the log already says that there is no sound device. Static, so that this is logged only once, even if the game opens another window.
    /// </summary>
    private static volatile bool hasLoggedMissingDevice;

    private readonly ConcurrentQueue<Action> commands = new();
    private readonly AutoResetEvent wakeUp = new(false);

    /// <summary>The tracks that are playing or paused.</summary>
    private readonly List<MusicStream> streams = [];

    private Thread? thread;
    private volatile bool isSilent, isClosing;

    public SoundEffects Effects { get; } = new();

    /// <summary>Whether there is no sound device.</summary>
    public bool IsSilent => isSilent;

    public void Start()
    {
        thread = new Thread(Run) { IsBackground = true, Name = "Sound" };
        thread.Start();
    }

    /// <summary>Runs a command on the sound thread as soon as possible. May be called from any thread.</summary>
    public void Enqueue(Action command)
    {
        if (isSilent || isClosing) return;
        commands.Enqueue(command);
        wakeUp.Set();
    }

    public void Dispose()
    {
        isClosing = true;
        wakeUp.Set();
        // The sound thread may hang in a call to the system, so the game doesn't wait for it any longer.
        thread?.Join(TimeSpan.FromSeconds(2));
    }

    /// <summary>Decodes effects in the background, so that they start without delay when they are played for the first time.</summary>
    public void Preload(string[] paths) => Task.Run(() =>
    {
        foreach (var path in paths)
        {
            var wave = SoundEffects.Decode(path);
            Enqueue(() => Effects.Add(path, wave));
        }
    });

    public void Play(MusicStream stream, string path)
    {
        Stop(stream);
        if (SoundFile.Read(path) is not { } file) return;
        fixed (byte* bytes = file)
        fixed (byte* type = ".ogg\0"u8)
            stream.Music = Raylib.LoadMusicStreamFromMemory((sbyte*)type, bytes, file.Length);
        if (!Raylib.IsMusicValid(stream.Music))
        {
            SoundFile.LogInvalid(path);
            return;
        }
        stream.File = file;
        streams.Add(stream);
        Raylib.SetMusicVolume(stream.Music, stream.Volume);
        Raylib.PlayMusicStream(stream.Music);
    }

    public void Stop(MusicStream stream)
    {
        if (!streams.Remove(stream)) return;
        Raylib.UnloadMusicStream(stream.Music);
        stream.File = null;
    }

    public void Pause(MusicStream stream)
    {
        if (streams.Contains(stream)) Raylib.PauseMusicStream(stream.Music);
    }

    public void Resume(MusicStream stream)
    {
        if (streams.Contains(stream)) Raylib.ResumeMusicStream(stream.Music);
    }

    /// <summary>Runs on the sound thread until the game ends: opens the sound device, refills the music's buffers and executes commands.</summary>
    private void Run()
    {
        if (OperatingSystem.IsLinux()) AlsaErrors.Suppress();
        if (!WaitForDevice()) return;
        Raylib.SetAudioStreamBufferSizeDefault(TrackBufferSize);
        while (!isClosing)
        {
            // While music is playing, its buffers must be refilled every few milliseconds.
            wakeUp.WaitOne(streams.Count > 0 ? 10 : Timeout.Infinite);
            do UpdateTracks();
            while (!isClosing && ExecuteNextCommand());
        }
        foreach (var stream in streams.ToArray()) Stop(stream);
        Effects.UnloadAll();
        Raylib.CloseAudioDevice();
    }

    /// <summary>
    /// Opens the sound device. If there is none, waits until one is connected, such as a headset. Returns false if the game ends before that.
    /// </summary>
    private bool WaitForDevice()
    {
        Raylib.InitAudioDevice();
        for (var delay = MinRetryDelay; !Raylib.IsAudioDeviceReady(); delay = Math.Min(delay * 2, MaxRetryDelay))
        {
            isSilent = true;
            commands.Clear();
            if (!hasLoggedMissingDevice) Log.Warn("There is no sound device, so the game is silent.");
            hasLoggedMissingDevice = true;
            wakeUp.WaitOne(delay);
            if (isClosing) return false;
            Raylib.InitAudioDevice();
        }
        if (!isSilent) return true;
        isSilent = false;
        onDeviceFound();
        return true;
    }

    /// <summary>Executes the next command in the queue. Returns false if there is none.</summary>
    private bool ExecuteNextCommand()
    {
        if (!commands.TryDequeue(out var command)) return false;
        try { command(); }
        catch (Exception error) { Log.Error($"A sound command failed: {error.Message}", error); }
        return true;
    }

    private void UpdateTracks()
    {
        foreach (var stream in streams)
        {
            Raylib.SetMusicVolume(stream.Music, stream.Volume);
            Raylib.UpdateMusicStream(stream.Music);
        }
    }

    /// <summary>The data of a <see cref="Track"/> that the sound thread uses.</summary>
    internal sealed class MusicStream
    {
        /// <summary>The volume, which the main thread sets.</summary>
        public volatile float Volume = 1;

        public Music Music;

        /// <summary>The content of the file. <see cref="Music"/> reads from it, so it must stay in memory.</summary>
        public byte[]? File;
    }
}
