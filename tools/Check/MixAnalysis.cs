using System.Globalization;
using Quillet.Tools.Sounds;

namespace Quillet.Tools.Check;

/// <summary>
/// Mixes the sounds that were played during a robot's game again. Reports which of them are too loud together, and how long each scene had
/// which music.
/// </summary>
internal sealed class MixAnalysis
{
    /// <summary>In LUFS. A single fanfare has -16, two of them together have -13.</summary>
    private const double MaxLoudness = -13;

    /// <summary>Above this peak the audio device clips.</summary>
    private const float MaxPeak = 1;

    /// <summary>In seconds, from the start of each sound. The mix is measured over this time.</summary>
    private const double MeasuredTime = 0.3;

    private const int MaxShownMixes = 40;

    private readonly List<Sound> sounds = [];

    /// <summary>How many seconds each combination of scene and music lasted.</summary>
    private readonly SortedDictionary<string, double> musicDurations = new(StringComparer.Ordinal);

    private readonly Dictionary<string, Wave> waves = [];

    /// <param name="path">The file "sounds.txt" that a robot writes beside its screenshots.</param>
    public MixAnalysis(string path)
    {
        var silence = new Sound(0, "", 0, null);
        var scene = "";
        var music = silence;
        // When the current scene or music began.
        var since = 0.0;
        foreach (var line in File.ReadLines(path).Select(static line => line.Split('\t')))
        {
            var time = double.Parse(line[0], CultureInfo.InvariantCulture);
            var volume = line.Length > 3 ? float.Parse(line[3], CultureInfo.InvariantCulture) : 0;
            if (line[1] == "sound") sounds.Add(new(time, line[2], volume, music.Name == "" ? null : music));
            if (line[1] is not ("scene" or "music")) continue;
            var sceneWithMusic = $"{scene,-14} {(music.Name == "" ? "silence" : music.Name)}";
            if (scene != "") musicDurations[sceneWithMusic] = musicDurations.GetValueOrDefault(sceneWithMusic) + time - since;
            since = time;
            if (line[1] == "scene") scene = line[2];
            // The game ended. The times of the next one start at 0 again.
            if (scene == "") music = silence;
            // A line with the same music only changes its volume, so the music keeps its start time.
            else if (line[1] == "music") music = new(line[2] == music.Name ? music.Time : time, line[2], volume, null);
        }
    }

    /// <summary>Prints the report. Returns the exit code, which is 1 if there were sounds that are too loud together.</summary>
    public int PrintReport()
    {
        foreach (var (sceneWithMusic, seconds) in musicDurations.Where(static duration => duration.Value >= 1))
            Console.WriteLine($"{seconds,7:0} s  {sceneWithMusic}");
        var loudMixes = FindLoudMixes();
        Console.WriteLine($"{sounds.Count} sounds, {loudMixes.Values.Sum(static mix => mix.Count)} times too loud together:");
        var worst = loudMixes.OrderByDescending(static mix => mix.Value.Count).ThenByDescending(static mix => mix.Value.Loudness).Take(MaxShownMixes);
        foreach (var (names, (count, loudness, peak, time)) in worst)
            Console.WriteLine($"{count,5} x {loudness,5:0.0} LUFS, peak {peak:0.0}, at {time:0.0}  {names}");
        return loudMixes.Count == 0 ? 0 : 1;
    }

    /// <summary>Returns the sounds that were too loud together, by their names: how often, how loud at most, and when that was.</summary>
    private Dictionary<string, (int Count, double Loudness, float Peak, double Time)> FindLoudMixes()
    {
        var loudMixes = new Dictionary<string, (int Count, double Loudness, float Peak, double Time)>();
        // The first sound that may still play.
        var first = 0;
        for (var i = 0; i < sounds.Count; i++)
        {
            var now = sounds[i].Time;
            while (first < i && (sounds[first].Time > now || GetEndTime(sounds[first]) < now)) first++;
            var together = sounds[first..(i + 1)].Where(sound => GetEndTime(sound) > now).ToList();
            var wave = Wave.Mix([Cut(sounds[i].Music, now), .. together.Select(sound => Cut(sound, now))]);
            var loudness = Loudness.MeasureEffect(wave);
            if (together.Count == 1 || (loudness < MaxLoudness && wave.Peak < MaxPeak)) continue;
            var names = string.Join(" + ", together.Select(sound => DescribeSound(sound, now)));
            var (count, loudest, peak, time) = loudMixes.GetValueOrDefault(names, (0, -100, 0, 0));
            loudMixes[names] = (count + 1, Math.Max(loudest, loudness), Math.Max(peak, wave.Peak), loudness > loudest ? now : time);
        }
        return loudMixes;
    }

    /// <summary>Returns the name of a sound, and how long ago it started.</summary>
    private static string DescribeSound(Sound sound, double now)
    {
        var name = Path.GetFileName(sound.Name);
        return sound.Time < now ? $"{name} {sound.Time - now:0.0}" : name;
    }

    private double GetEndTime(Sound sound) => sound.Time + Read(sound.Name).Seconds;

    private Wave Read(string name)
    {
        if (!waves.TryGetValue(name, out var wave))
        {
            wave = SoundCheck.Read(".", name).ToMono();
            waves[name] = wave;
        }
        return wave;
    }

    /// <summary>Returns the part of a sound that plays during the measured time from now on. Without a sound, this is silence.</summary>
    private Wave Cut(Sound? sound, double now)
    {
        var part = new float[(int)(MeasuredTime * Wave.SampleRate)];
        if (sound is null) return new([part]);
        var samples = Read(sound.Name).Channels[0];
        var from = (int)((now - sound.Time) * Wave.SampleRate);
        // Music loops.
        if (sound.Music is null && sound.Name.StartsWith("music")) from %= samples.Length;
        for (var i = 0; i < part.Length && from + i < samples.Length; i++) part[i] = samples[from + i] * sound.Volume;
        return new([part]);
    }

    /// <summary>A sound or a piece of music that was played.</summary>
    /// <param name="Time">When it started, in seconds since the start of the game.</param>
    /// <param name="Music">The music that played at the same time. Null if there was none, and for music itself.</param>
    private sealed record Sound(double Time, string Name, float Volume, Sound? Music);
}
