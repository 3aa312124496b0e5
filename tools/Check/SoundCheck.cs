using System.Text.RegularExpressions;
using NVorbis;
using Quillet.Tools.Sounds;

namespace Quillet.Tools.Check;

/// <summary>Every sound that the code names is there, can be heard, doesn't click, and music runs on without a seam.</summary>
internal sealed partial class SoundCheck : ContentCheck
{
    private const double LongestEffect = 3, ShortestMusic = 60, LongestMusic = 100;

    /// <summary>The one effect that is played round and round, without an end of its own.</summary>
    private const string Endless = "sound/Others/WheelSpin";

    public override IEnumerable<string> FindErrors(string root)
    {
        var named = Named(root).ToHashSet();
        var there = Files(root).ToHashSet();
        return [
            .. named.Except(there).Select(name => $"{name} is missing"),
            .. there.Except(named).Select(name => $"{name} is played by nobody"),
            .. there.AsParallel().AsOrdered().SelectMany(name => Faults(name, Read(root, name)).Select(fault => $"{name} {fault}")),
        ];
    }

    public override IEnumerable<string> GetSummary(string root) =>
        from folder in new[] { "sound", "music" }
        let files = Files(root).Where(name => name.StartsWith(folder)).ToArray()
        let size = files.Sum(name => new FileInfo(FileOf(root, name)).Length)
        select $"{folder}: {files.Length} files, {files.AsParallel().Sum(name => Read(root, name).Seconds):0} seconds, {size / 1e6:0.0} MB";

    private static IEnumerable<string> Faults(string name, Wave wave)
    {
        var music = name.StartsWith("music");
        var loudness = music ? Loudness.OfMusic(wave) : Loudness.OfEffect(wave);
        // All music is equally loud; among effects a click stays below a fanfare.
        if (loudness < -25 || loudness > (music ? -23 : -15)) yield return $"has a loudness of {loudness:0} LUFS";
        if (wave.Peak >= 0.99) yield return "is cut off at its peaks";
        var (shortest, longest) = music ? (ShortestMusic, LongestMusic) : (0, LongestEffect);
        if (wave.Seconds < shortest || wave.Seconds > longest) yield return $"lasts {wave.Seconds:0.0} seconds";
        if (music || name == Endless)
        {
            if (wave.Channels.Any(c => Math.Abs(c[0] - c[^1]) > Steepest(c))) yield return "has a seam";
        }
        else
        {
            if (wave.Channels.Any(c => Math.Max(Math.Abs(c[0]), Math.Abs(c[^1])) > wave.Peak / 30)) yield return "clicks at an end";
            if (Array.FindIndex(wave.Channels[0], s => Math.Abs(s) > wave.Peak / 30) > Wave.SampleRate / 20) yield return "begins late";
        }
    }

    private static float Steepest(float[] samples) => samples.Zip(samples.Skip(1), (a, b) => Math.Abs(a - b)).Max();

    /// <summary>The groups of sounds are enumerations, and their members are the names of the files.</summary>
    private static IEnumerable<string> Named(string root)
    {
        foreach (var note in Enumerable.Range(1, 6)) yield return $"sound/SelectLetter/{note}";
        foreach (var (group, names) in Enumerations(root, "Sound.cs"))
            foreach (var name in names) yield return $"sound/{group}/{name}";
        foreach (var (_, names) in Enumerations(root, "Music.cs"))
            foreach (var name in names.Where(name => name != "None")) yield return $"music/{name}";
    }

    private static IEnumerable<(string Group, string[] Names)> Enumerations(string root, string file) =>
        from match in Enumeration().Matches(File.ReadAllText(Path.Combine(root, "src", "Game", "Ui", file)))
        select (match.Groups[1].Value, match.Groups[2].Value.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries));

    private static IEnumerable<string> Files(string root) =>
        from folder in new[] { "sound", "music" }
        from file in Directory.EnumerateFiles(Path.Combine(root, "content", folder), "*.ogg", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
        select Path.ChangeExtension(Path.GetRelativePath(Path.Combine(root, "content"), file), null).Replace('\\', '/');

    private static string FileOf(string root, string name) => Path.Combine(root, "content", name + ".ogg");

    internal static Wave Read(string root, string name)
    {
        using var file = new VorbisReader(FileOf(root, name));
        var samples = new float[file.TotalSamples * file.Channels];
        var count = 0;
        while (file.ReadSamples(samples, count, samples.Length - count) is > 0 and var read) count += read;
        var channels = Enumerable.Range(0, file.Channels).Select(_ => new float[count / file.Channels]).ToArray();
        for (var i = 0; i < count; i++) channels[i % file.Channels][i / file.Channels] = samples[i];
        return new(channels);
    }

    [GeneratedRegex(@"\benum (\w+)\s*\{([^}]*)\}")]
    private static partial Regex Enumeration();
}
