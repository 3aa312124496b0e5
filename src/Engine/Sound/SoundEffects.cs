using Raylib_cs;
using Effect = Raylib_cs.Sound;

namespace Quillet.Engine;

/// <summary>Loads and plays short sounds. Must only be used on the sound thread; see <see cref="SoundThread"/>.</summary>
internal sealed class SoundEffects
{
    /// <summary>How many times the same effect can play at once.</summary>
    private const int MaxInstances = 8;

    /// <summary>
    /// The loaded effects by path. An effect is in the list several times, so that it can play several times at once. The first one owns the samples,
    /// and the others are aliases of it. The list is empty if the file can't be played.
    /// </summary>
    private readonly Dictionary<string, List<Effect>> effects = [];

    private IEnumerable<Effect> AllInstances => effects.Values.SelectMany(static instances => instances);

    /// <summary>Decodes a whole sound file. May be called on any thread, because it doesn't use the sound device.</summary>
    public static Wave Decode(string path)
    {
        if (SoundFile.Read(path) is not { } file) return default;
        var wave = Raylib.LoadWaveFromMemory(".ogg", file);
        if (!Raylib.IsWaveValid(wave)) SoundFile.LogInvalid(path);
        return wave;
    }

    /// <summary>Adds a decoded effect, unless it was added before. Frees the memory of the decoded file.</summary>
    public void Add(string path, Wave wave)
    {
        if (!effects.ContainsKey(path)) effects[path] = Raylib.IsWaveValid(wave) ? [Raylib.LoadSoundFromWave(wave)] : [];
        Raylib.UnloadWave(wave);
    }

    public void Play(string path, float volume, float pitch)
    {
        if (!effects.ContainsKey(path)) Add(path, Decode(path));
        var instances = effects[path];
        if (instances.Count == 0) return;

        var index = instances.FindIndex(static effect => !Raylib.IsSoundPlaying(effect));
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

    public void StopAll()
    {
        foreach (var effect in AllInstances) Raylib.StopSound(effect);
    }

    public void SetPaused(bool paused)
    {
        foreach (var effect in AllInstances)
        {
            if (paused) Raylib.PauseSound(effect);
            else Raylib.ResumeSound(effect);
        }
    }

    /// <summary>Frees the memory of all effects that aren't playing.</summary>
    public void ReleaseUnused()
    {
        foreach (var (path, instances) in effects)
        {
            if (instances.Exists(static effect => Raylib.IsSoundPlaying(effect))) continue;
            Unload(instances);
            effects.Remove(path);
        }
    }

    /// <summary>Frees the memory of all effects, before the sound device is closed.</summary>
    public void UnloadAll()
    {
        foreach (var instances in effects.Values) Unload(instances);
    }

    private static void Unload(List<Effect> instances)
    {
        foreach (var alias in instances.Skip(1)) Raylib.UnloadSoundAlias(alias);
        if (instances.Count > 0) Raylib.UnloadSound(instances[0]);
    }
}
