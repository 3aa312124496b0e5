using System.Globalization;
using Quillet.Tools.Sounds;

namespace Quillet.Tools.Check;

/// <summary>Plays again what a robot has heard, and tells where it is too loud together and which music belongs to which place.</summary>
internal sealed class MixAnalysis
{
    /// <summary>A fanfare alone has -16 LUFS, two of them together have this.</summary>
    private const double Loudest = -13;
    /// <summary>Above it the device cuts the tops of the waves off.</summary>
    private const float Highest = 1;
    private const double Moment = 0.3;
    private const int Shown = 40;

    private readonly List<Sound> sounds = [];
    private readonly SortedDictionary<string, double> places = new(StringComparer.Ordinal);
    private readonly Dictionary<string, Wave> waves = [];

    /// <param name="path">Of the file "sounds.txt" that a robot leaves beside its pictures.</param>
    public MixAnalysis(string path)
    {
        var (scene, music, since) = ("", new Sound(0, "", 0, null), 0.0);
        foreach (var line in File.ReadLines(path).Select(static line => line.Split('\t')))
        {
            var time = double.Parse(line[0], CultureInfo.InvariantCulture);
            var volume = line.Length > 3 ? float.Parse(line[3], CultureInfo.InvariantCulture) : 0;
            if (line[1] == "sound") sounds.Add(new(time, line[2], volume, music.Name == "" ? null : music));
            if (line[1] is not ("scene" or "music")) continue;
            var place = $"{scene,-14} {(music.Name == "" ? "silence" : music.Name)}";
            if (scene != "") places[place] = places.GetValueOrDefault(place) + time - since;
            since = time;
            if (line[1] == "scene") scene = line[2];
            // The end of the game, where its clock starts again.
            if (scene == "") music = new(0, "", 0, null);
            // It only fades.
            else if (line[1] == "music") music = new(line[2] == music.Name ? music.Time : time, line[2], volume, null);
        }
    }

    private sealed record Sound(double Time, string Name, float Volume, Sound? Music);

    public int PrintReport()
    {
        foreach (var (place, seconds) in places.Where(static place => place.Value >= 1)) Console.WriteLine($"{seconds,7:0} s  {place}");
        var found = new Dictionary<string, (int Count, double Loudness, float Peak, double Time)>();
        for (var (i, first) = (0, 0); i < sounds.Count; i++)
        {
            var now = sounds[i].Time;
            while (first < i && (sounds[first].Time > now || End(sounds[first]) < now)) first++;
            var together = sounds[first..(i + 1)].Where(sound => End(sound) > now).ToList();
            var wave = Wave.Mix([Cut(sounds[i].Music, now), .. together.Select(sound => Cut(sound, now))]);
            var loudness = Loudness.OfEffect(wave);
            if (together.Count == 1 || (loudness < Loudest && wave.Peak < Highest)) continue;
            var names = string.Join(" + ", together.Select(sound => $"{Path.GetFileName(sound.Name)}{(sound.Time < now ? $" {sound.Time - now:0.0}" : "")}"));
            var (count, loudest, peak, time) = found.GetValueOrDefault(names, (0, -100, 0, 0));
            found[names] = (count + 1, Math.Max(loudest, loudness), Math.Max(peak, wave.Peak), loudness > loudest ? now : time);
        }
        Console.WriteLine($"{sounds.Count} sounds, {found.Values.Sum(static one => one.Count)} times too loud together:");
        var worst = found.OrderByDescending(static one => one.Value.Count).ThenByDescending(static one => one.Value.Loudness).Take(Shown);
        foreach (var (names, (count, loudness, peak, time)) in worst)
            Console.WriteLine($"{count,5} x {loudness,5:0.0} LUFS, peak {peak:0.0}, at {time:0.0}  {names}");
        return found.Count == 0 ? 0 : 1;
    }

    private double End(Sound sound) => sound.Time + Read(sound.Name).Seconds;

    private Wave Read(string name) => waves.TryGetValue(name, out var known) ? known : waves[name] = SoundCheck.Read(".", name).Mono();

    /// <summary>What is heard of it in the moment that begins now.</summary>
    private Wave Cut(Sound? sound, double now)
    {
        var moment = new float[(int)(Moment * Wave.SampleRate)];
        if (sound is null) return new([moment]);
        var samples = Read(sound.Name).Channels[0];
        var from = (int)((now - sound.Time) * Wave.SampleRate);
        // Music goes round.
        if (sound.Music is null && sound.Name.StartsWith("music")) from %= samples.Length;
        for (var i = 0; i < moment.Length && from + i < samples.Length; i++) moment[i] = samples[from + i] * sound.Volume;
        return new([moment]);
    }
}
