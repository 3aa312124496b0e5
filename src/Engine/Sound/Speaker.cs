using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using Raylib_cs;
using Effect = Raylib_cs.Sound;

namespace Quillet.Engine;

/// <summary>
/// The sound device and all that is loaded into it, on a thread of their own: no frame waits for them, and a slow frame
/// doesn't make the music stutter. Everything but <see cref="Enqueue"/> runs there.
/// </summary>
/// <param name="found">Called there when a device has come after the start. What was ordered before is forgotten.</param>
internal sealed unsafe class Speaker(Action found) : IDisposable
{
    private const int MostAtOnce = 8;
    /// <summary>A track has this many frames in store, a fifth of a second, twice.</summary>
    private const int TrackBuffer = 8192;

    /// <summary>In milliseconds.</summary>
    private const int FirstPause = 10_000;
    /// <summary>On Linux each look costs some memory and an open file for good, where the system's sound service doesn't run.</summary>
    private static readonly int longestPause = OperatingSystem.IsLinux() ? 300_000 : FirstPause;

    /// <summary>Once is enough for a process that opens its window again.</summary>
    private static volatile bool told;

    private readonly ConcurrentQueue<Action> orders = new();
    private readonly AutoResetEvent ordered = new(false);
    private readonly Dictionary<string, List<Effect>> effects = [];
    private readonly List<Voice> voices = [];
    private Thread? thread;
    private volatile bool silent, closing;

    /// <summary>There is no device.</summary>
    public bool Silent => silent;

    public void Start()
    {
        thread = new Thread(Run) { IsBackground = true, Name = "Sound" };
        thread.Start();
    }

    /// <summary>Has the thread do something; at once, as a rule. May be called from any thread.</summary>
    public void Enqueue(Action order)
    {
        if (silent || closing) return;
        orders.Enqueue(order);
        ordered.Set();
    }

    public void Dispose()
    {
        closing = true;
        ordered.Set();
        // The system's sound service may not answer.
        thread?.Join(TimeSpan.FromSeconds(2));
    }

    public void Play(string path, float volume, float pitch)
    {
        if (!effects.TryGetValue(path, out var same)) Keep(path, Decode(path));
        same = effects[path];
        if (same.Count == 0) return;

        var free = same.FindIndex(effect => !Raylib.IsSoundPlaying(effect));
        if (free < 0 && same.Count < MostAtOnce)
        {
            free = same.Count;
            same.Add(Raylib.LoadSoundAlias(same[0]));
        }
        var effect = same[Math.Max(free, 0)];
        Raylib.SetSoundVolume(effect, volume);
        Raylib.SetSoundPitch(effect, pitch);
        Raylib.PlaySound(effect);
    }

    public void StopEffects()
    {
        foreach (var effect in effects.Values.SelectMany(same => same)) Raylib.StopSound(effect);
    }

    public void PauseEffects(bool paused)
    {
        foreach (var effect in effects.Values.SelectMany(same => same))
            if (paused) Raylib.PauseSound(effect);
            else Raylib.ResumeSound(effect);
    }

    public void Preload(string[] paths) => Task.Run(() =>
    {
        foreach (var path in paths)
        {
            var wave = Decode(path);
            Enqueue(() => Keep(path, wave));
        }
    });

    public void ReleaseUnused()
    {
        foreach (var (path, same) in effects)
        {
            if (same.Exists(effect => Raylib.IsSoundPlaying(effect))) continue;
            Unload(same);
            effects.Remove(path);
        }
    }

    public void Play(Voice voice, string path)
    {
        Stop(voice);
        if (Read(path) is not { } file) return;
        fixed (byte* bytes = file)
        fixed (byte* type = ".ogg\0"u8)
            voice.Music = Raylib.LoadMusicStreamFromMemory((sbyte*)type, bytes, file.Length);
        if (!Raylib.IsMusicValid(voice.Music))
        {
            Log.Error($"{path} is no sound");
            return;
        }
        voice.File = file;
        voices.Add(voice);
        Raylib.SetMusicVolume(voice.Music, voice.Volume);
        Raylib.PlayMusicStream(voice.Music);
    }

    public void Stop(Voice voice)
    {
        if (!voices.Remove(voice)) return;
        Raylib.UnloadMusicStream(voice.Music);
        voice.File = null;
    }

    public void Pause(Voice voice, bool paused)
    {
        if (!voices.Contains(voice)) return;
        if (paused) Raylib.PauseMusicStream(voice.Music);
        else Raylib.ResumeMusicStream(voice.Music);
    }

    private void Run()
    {
        if (OperatingSystem.IsLinux()) HushAlsa();
        if (!Open()) return;
        Raylib.SetAudioStreamBufferSizeDefault(TrackBuffer);
        while (!closing)
        {
            ordered.WaitOne(voices.Count > 0 ? 10 : Timeout.Infinite);
            do Refill();
            while (!closing && DoNext());
        }
        foreach (var voice in voices.ToArray()) Stop(voice);
        foreach (var same in effects.Values) Unload(same);
        Raylib.CloseAudioDevice();
    }

    /// <summary>Waits until there is a device, such as a headset that is plugged in later; false when the game ends before.</summary>
    private bool Open()
    {
        Raylib.InitAudioDevice();
        for (var pause = FirstPause; !Raylib.IsAudioDeviceReady(); pause = Math.Min(pause * 2, longestPause))
        {
            silent = true;
            orders.Clear();
            if (!told) Log.Warn("There is no sound device, so the game is silent.");
            told = true;
            ordered.WaitOne(pause);
            if (closing) return false;
            Raylib.InitAudioDevice();
        }
        if (!silent) return true;
        silent = false;
        found();
        return true;
    }

    private bool DoNext()
    {
        if (!orders.TryDequeue(out var order)) return false;
        try { order(); }
        catch (Exception error) { Log.Error($"A sound failed: {error.Message}", error); }
        return true;
    }

    private void Refill()
    {
        foreach (var voice in voices)
        {
            Raylib.SetMusicVolume(voice.Music, voice.Volume);
            Raylib.UpdateMusicStream(voice.Music);
        }
    }

    private void Keep(string path, Wave wave)
    {
        if (!effects.ContainsKey(path)) effects[path] = Raylib.IsWaveValid(wave) ? [Raylib.LoadSoundFromWave(wave)] : [];
        Raylib.UnloadWave(wave);
    }

    private static void Unload(List<Effect> same)
    {
        foreach (var alias in same.Skip(1)) Raylib.UnloadSoundAlias(alias);
        if (same.Count > 0) Raylib.UnloadSound(same[0]);
    }

    /// <summary>Needs no device, so it may run on any thread.</summary>
    private static Wave Decode(string path)
    {
        if (Read(path) is not { } file) return default;
        var wave = Raylib.LoadWaveFromMemory(".ogg", file);
        if (!Raylib.IsWaveValid(wave)) Log.Error($"{path} is no sound");
        return wave;
    }

    // Read here, since Raylib can't open every path on Windows. Pinned, since a track reads on while it plays.
    private static byte[]? Read(string path)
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

    /// <summary>Where there is no device, this library of the system would write a page about it.</summary>
    private static void HushAlsa()
    {
        if (!NativeLibrary.TryLoad("libasound.so.2", out var alsa)) return;
        if (!NativeLibrary.TryGetExport(alsa, "snd_lib_error_set_handler", out var setHandler)) return;
        ((delegate* unmanaged<delegate* unmanaged<byte*, int, byte*, int, byte*, void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly]
    private static void Ignore(byte* file, int line, byte* function, int error, byte* format) { }

    /// <summary>What a track has in the device.</summary>
    internal sealed class Voice
    {
        public volatile float Volume = 1;
        public Music Music;
        /// <summary>Kept, because the music reads from it.</summary>
        public byte[]? File;
    }
}
