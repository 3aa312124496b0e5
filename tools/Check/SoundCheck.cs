/*
 * Compares the sound names declared in the source code with the .ogg files under content, and
 * measures each file. GetUsedNames and ListFiles both produce names like "sound/Others/WheelSpin",
 * so that FindErrors can compare them as sets; GetPath turns such a name back into a path. Read
 * decodes a file into one array of samples per channel, and FindSoundErrors chooses the limits by
 * whether the name starts with "music". GetSummary decodes the files as well, to add up their
 * lengths.
 */
using System.Text.RegularExpressions;
using NVorbis;
using Quillet.Tools.Sounds;

namespace Quillet.Tools.Check;

/// <summary>Checks that every sound named in the code exists, is loud enough and doesn't click, and that music loops without a seam.</summary>
internal sealed partial class SoundCheck : ContentCheck
{
    // In seconds
    private const double MaxEffectLength = 3, MinMusicLength = 60, MaxMusicLength = 100;

    /// <summary>The only effect that loops.</summary>
    private const string LoopedEffect = "sound/Others/WheelSpin";

    public override IEnumerable<string> FindErrors(string root)
    {
        // The sets compare names exactly: a file whose name differs only in case is reported both
        // as missing and as never played.
        var used = GetUsedNames(root).ToHashSet();
        var existing = ListFiles(root).ToHashSet();
        // Decoding and measuring run in parallel, and AsOrdered keeps the messages in the order of
        // the files.
        return [
            .. used.Except(existing).Select(name => $"{name} is missing"),
            .. existing.Except(used).Select(name => $"{name} is never played"),
            .. existing.AsParallel().AsOrdered().SelectMany(name => FindSoundErrors(name, Read(root, name)).Select(error => $"{name} {error}")),
        ];
    }

    public override IEnumerable<string> GetSummary(string root) =>
        from folder in new[] { "sound", "music" }
        let files = ListFiles(root).Where(name => name.StartsWith(folder)).ToArray()
        let size = files.Sum(name => new FileInfo(GetPath(root, name)).Length)
        select $"{folder}: {files.Length} files, {files.AsParallel().Sum(name => Read(root, name).Seconds):0} seconds, {size / 1e6:0.0} MB";

    private static IEnumerable<string> FindSoundErrors(string name, Wave wave)
    {
        var isMusic = name.StartsWith("music");
        var loudness = isMusic ? Loudness.MeasureMusic(wave) : Loudness.MeasureEffect(wave);
        // All music is equally loud. Effects differ: a click is quieter than a fanfare.
        var maxLoudness = isMusic ? -23 : -15;
        // Music has to lie between -25 and -23, effects between -25 and -15, so -18 is fine for an
        // effect but too loud for music.
        if (loudness < -25 || loudness > maxLoudness) yield return $"has a loudness of {loudness:0} LUFS";
        if (wave.Peak >= 0.99) yield return "is cut off at its peaks";
        var (minLength, maxLength) = isMusic ? (MinMusicLength, MaxMusicLength) : (0, MaxEffectLength);
        if (wave.Seconds < minLength || wave.Seconds > maxLength) yield return $"lasts {wave.Seconds:0.0} seconds";
        // In a loop the last sample is followed by the first, so the step between them matters and
        // not how close the ends are to silence. The looped effect still has the loudness and
        // length limits of effects.
        if (isMusic || name == LoopedEffect)
        {
            if (wave.Channels.Any(HasSeam)) yield return "has a seam";
        }
        else
        {
            // A sound that starts or stops far from zero jumps audibly. The limit depends on the
            // peak: with a peak of 0.6, an end above 0.02 counts as a click.
            if (wave.Channels.Any(c => Math.Max(Math.Abs(c[0]), Math.Abs(c[^1])) > wave.Peak / 30)) yield return "clicks at an end";
            // The first sample above that limit must come within a twentieth of a second in the
            // first channel. For a silent channel FindIndex returns -1, which isn't late.
            if (Array.FindIndex(wave.Channels[0], s => Math.Abs(s) > wave.Peak / 30) > Wave.SampleRate / 20) yield return "begins late";
        }
    }

    /// <summary>Whether the step from the last sample to the first one is larger than all steps within the sound.</summary>
    private static bool HasSeam(float[] samples)
    {
        // Needs at least two samples, as Max throws on an empty sequence. For 0, 0.1, 0.2, 0.3 the
        // largest step is 0.1 but the way back is 0.3, so there is a seam.
        var maxStep = samples.Zip(samples.Skip(1), static (a, b) => Math.Abs(a - b)).Max();
        return Math.Abs(samples[0] - samples[^1]) > maxStep;
    }

    /// <summary>Returns the names of all sounds in the code. Each group of sounds is an enumeration whose members are named like the files.</summary>
    private static IEnumerable<string> GetUsedNames(string root)
    {
        // A number can't name an enumeration member, so these six names are made here.
        foreach (var note in Enumerable.Range(1, 6)) yield return $"sound/SelectLetter/{note}";
        foreach (var (group, names) in ReadEnumerations(root, "Sound.Clips.cs"))
            foreach (var name in names) yield return $"sound/{group}/{name}";
        // Unlike for effects, the name of the enumeration isn't part of the path. "None" stands
        // for no file.
        foreach (var (_, names) in ReadEnumerations(root, "Music.cs"))
            foreach (var name in names.Where(name => name != "None")) yield return $"music/{name}";
    }

    /// <summary>
    /// Splits the text between the braces at commas; a comma after the last member does no harm.
    /// Explicit values or comments between the braces would become part of a name.
    /// </summary>
    private static IEnumerable<(string Group, string[] Names)> ReadEnumerations(string root, string file) =>
        from match in Enumeration().Matches(File.ReadAllText(Path.Combine(root, "src", "Game", "Ui", file)))
        select (match.Groups[1].Value, match.Groups[2].Value.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries));

    /// <summary>
    /// Sorts ordinally, so the order doesn't depend on the file system or the culture, and uses
    /// forward slashes on all platforms to match GetUsedNames.
    /// </summary>
    private static IEnumerable<string> ListFiles(string root) =>
        from folder in new[] { "sound", "music" }
        from file in Directory.EnumerateFiles(Path.Combine(root, "content", folder), "*.ogg", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
        select Path.ChangeExtension(Path.GetRelativePath(Path.Combine(root, "content"), file), null).Replace('\\', '/');

    private static string GetPath(string root, string name) => Path.Combine(root, "content", name + ".ogg");

    internal static Wave Read(string root, string name)
    {
        using var file = new VorbisReader(GetPath(root, name));
        // TotalSamples counts the samples of one channel, while the buffer holds those of all
        // channels.
        var samples = new float[file.TotalSamples * file.Channels];
        // ReadSamples may return less than asked for, so the loop goes on until it returns
        // nothing. The arrays below are sized by what was really read.
        var count = 0;
        while (file.ReadSamples(samples, count, samples.Length - count) is > 0 and var read) count += read;
        var channels = Enumerable.Range(0, file.Channels).Select(_ => new float[count / file.Channels]).ToArray();
        // The decoder interleaves the channels: in stereo, sample 5 goes to channel 1 at position
        // 2.
        for (var i = 0; i < count; i++) channels[i % file.Channels][i / file.Channels] = samples[i];
        return new(channels);
    }

    /// <summary>
    /// Matches up to the first closing brace. An enumeration with a base type after its name isn't
    /// found.
    /// </summary>
    [GeneratedRegex(@"\benum (\w+)\s*\{([^}]*)\}")]
    private static partial Regex Enumeration();
}
