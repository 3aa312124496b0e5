using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using Raylib_cs;
using Effect = Raylib_cs.Sound;

namespace Quillet.Engine;

/// <summary>
/// Plays sounds on a thread of its own, so that frames don't wait for sounds, and music doesn't stutter during a slow frame. Methods that play or
/// change sounds must only be called on that thread, through <see cref="Enqueue"/>.
/// </summary>
/// <param name="onDeviceFound">
/// Called on the sound thread when a sound device was found after the start of the game. Sounds that were requested before that are lost.
/// </param>
internal sealed unsafe class Speaker(Action onDeviceFound) : IDisposable
{
    /// <summary>How many times the same effect can play at once.</summary>
    private const int MaxInstances = 8;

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

    /// <summary>
    /// The loaded effects by path. An effect is in the list several times, so that it can play several times at once. The first one owns the samples,
    /// and the others are aliases of it. The list is empty if the file can't be played.
    /// </summary>
    private readonly Dictionary<string, List<Effect>> effects = [];

    /// <summary>The tracks that are playing or paused.</summary>
    private readonly List<MusicStream> streams = [];

    private Thread? thread;
    private volatile bool isSilent, isClosing;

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

    public void Play(string path, float volume, float pitch)
    {
        if (!effects.ContainsKey(path)) AddEffect(path, Decode(path));
        var instances = effects[path];
        if (instances.Count == 0) return;

        var index = instances.FindIndex(effect => !Raylib.IsSoundPlaying(effect));
        if (index < 0 && instances.Count < MaxInstances)
        {
            index = instances.Count;
            instances.Add(Raylib.LoadSoundAlias(instances[0]));
        }
        // If the effect is already playing as often as possible, the first one starts again.
        var effect = instances[Math.Max(index, 0)];
        Raylib.SetSoundVolume(effect, volume);
        Raylib.SetSoundPitch(effect, pitch);
        Raylib.PlaySound(effect);
    }

    public void StopEffects()
    {
        foreach (var effect in effects.Values.SelectMany(instances => instances)) Raylib.StopSound(effect);
    }

    public void PauseEffects(bool paused)
    {
        foreach (var effect in effects.Values.SelectMany(instances => instances))
        {
            if (paused) Raylib.PauseSound(effect);
            else Raylib.ResumeSound(effect);
        }
    }

    public void Preload(string[] paths) => Task.Run(() =>
    {
        foreach (var path in paths)
        {
            var wave = Decode(path);
            Enqueue(() => AddEffect(path, wave));
        }
    });

    public void ReleaseUnused()
    {
        foreach (var (path, instances) in effects)
        {
            if (instances.Exists(effect => Raylib.IsSoundPlaying(effect))) continue;
            Unload(instances);
            effects.Remove(path);
        }
    }

    public void Play(MusicStream stream, string path)
    {
        Stop(stream);
        if (ReadFile(path) is not { } file) return;
        fixed (byte* bytes = file)
        fixed (byte* type = ".ogg\0"u8)
            stream.Music = Raylib.LoadMusicStreamFromMemory((sbyte*)type, bytes, file.Length);
        if (!Raylib.IsMusicValid(stream.Music))
        {
            LogInvalidFile(path);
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
        if (OperatingSystem.IsLinux()) SuppressAlsaErrors();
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
        foreach (var instances in effects.Values) Unload(instances);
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

    private void AddEffect(string path, Wave wave)
    {
        if (!effects.ContainsKey(path)) effects[path] = Raylib.IsWaveValid(wave) ? [Raylib.LoadSoundFromWave(wave)] : [];
        Raylib.UnloadWave(wave);
    }

    private static void Unload(List<Effect> instances)
    {
        foreach (var alias in instances.Skip(1)) Raylib.UnloadSoundAlias(alias);
        if (instances.Count > 0) Raylib.UnloadSound(instances[0]);
    }

    /// <summary>Decodes a whole sound file. May be called on any thread, because it doesn't use the sound device.</summary>
    private static Wave Decode(string path)
    {
        if (ReadFile(path) is not { } file) return default;
        var wave = Raylib.LoadWaveFromMemory(".ogg", file);
        if (!Raylib.IsWaveValid(wave)) LogInvalidFile(path);
        return wave;
    }

    private static void LogInvalidFile(string path) => Log.Error($"{path} is not a valid OGG file");

    /// <summary>
    /// Reads a file into memory, because Raylib can't open every path on Windows. The garbage collector must not move the array, because Raylib reads
    /// from it as long as the track plays.
    /// </summary>
    private static byte[]? ReadFile(string path)
    {
        try
        {
            using var file = File.OpenRead(path);
            var bytes = GC.AllocateUninitializedArray<byte>((int)file.Length, pinned: true);
            file.ReadExactly(bytes);
            return bytes;
        }
        catch (IOException error)
        {
            Log.Error($"The sound {path} can't be read: {error.Message}");
            return null;
        }
    }

    /// <summary>Keeps ALSA, the system's sound library, from printing many lines if there is no device.</summary>
    private static void SuppressAlsaErrors()
    {
        if (!NativeLibrary.TryLoad("libasound.so.2", out var alsa)) return;
        if (!NativeLibrary.TryGetExport(alsa, "snd_lib_error_set_handler", out var setErrorHandler)) return;
        ((delegate* unmanaged<delegate* unmanaged<byte*, int, byte*, int, byte*, void>, int>)setErrorHandler)(&IgnoreAlsaError);
    }

    [UnmanagedCallersOnly]
    private static void IgnoreAlsaError(byte* file, int line, byte* function, int error, byte* format) { }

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
