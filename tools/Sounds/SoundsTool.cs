/*
 * Renders the selected effects and pieces in parallel through one shared Studio and writes them as
 * Ogg files below "content", relative to the working directory. Both kinds take the same path: mix
 * the parts, cut or loop the wave, bring it to its target loudness, limit its peaks, pack it and
 * print a line. The studio is disposed, and its temporary folder deleted, only after
 * Parallel.Invoke has waited for the tasks.
 */
namespace Quillet.Tools.Sounds;

/// <summary>Generates all effects and music, or only those whose names contain one of the given words.</summary>
internal static class SoundsTool
{
    /// <summary>In LUFS.</summary>
    private const double EffectLoudness = -16, MusicLoudness = -24;

    /// <summary>
    /// About -1 dB, as 20 * log10(0.89) = -1.01.
    /// </summary>
    private const float MaxPeak = 0.89f;

    public static int Run(string[] words)
    {
        var source = Path.Combine("tools", "Sounds");
        var effects = Effect.ReadAll(Path.Combine(source, "effects.txt")).Where(effect => IsSelected(effect.Name));
        // With the prefix, the word "music/" selects all pieces.
        var pieces = Directory.GetFiles(Path.Combine(source, "music"), "*.txt").Order()
            .Where(path => IsSelected("music/" + Path.GetFileNameWithoutExtension(path)));
        using var studio = new Studio();
        Action[] tasks =
        [
            .. effects.Select(effect => (Action)(() => MakeEffect(studio, effect))),
            .. pieces.Select(path => (Action)(() => MakeMusic(studio, path))),
        ];
        Parallel.Invoke(tasks);
        return 0;

        bool IsSelected(string name) => words.Length == 0 || words.Any(word => name.Contains(word, StringComparison.OrdinalIgnoreCase));
    }

    private static void MakeEffect(Studio studio, Effect effect)
    {
        var wave = studio.Play(effect.Parts, effect.NotesEnd + 3, reverb: 0.35, Loudness.MeasureEffect).ToMono();
        // Without a maximum length the effect becomes a loop as long as its notes, and the 3
        // seconds rendered beyond them are folded into its beginning.
        wave = effect.MaxLength is { } longest ? wave.Trim(longest) : wave.MakeLoop((int)(effect.NotesEnd * Wave.SampleRate));
        // An effect with level 2 that measures -20 gets -16 + 2 + 20 = 6 dB. Limiting comes last
        // because this gain can push peaks over the limit.
        wave = wave.Amplify(EffectLoudness + effect.Level - Loudness.MeasureEffect(wave)).LimitPeaks(MaxPeak);
        studio.Pack(wave, Path.Combine("content", "sound", effect.Name + ".ogg"), quality: 3);
        Report(effect.Name, wave, Loudness.MeasureEffect(wave));
    }

    private static void MakeMusic(Studio studio, string path)
    {
        var name = Path.GetFileNameWithoutExtension(path);
        var piece = Piece.Read(path);
        var wave = studio.Play(piece.Parts, piece.Seconds + 8, reverb: 0.6, Loudness.MeasureMusic).MakeLoop((int)Math.Round(piece.Seconds * Wave.SampleRate));
        wave = wave.Amplify(MusicLoudness - Loudness.MeasureMusic(wave)).LimitPeaks(MaxPeak);
        studio.Pack(wave, Path.Combine("content", "music", name + ".ogg"), quality: 2);
        Report("music/" + name, wave, Loudness.MeasureMusic(wave));
    }

    private static void Report(string name, Wave wave, double loudness) =>
        Console.WriteLine($"{name,-36} {wave.Seconds,6:0.00} s {loudness,6:0.0} LUFS, peak {20 * Math.Log10(wave.Peak),5:0.0} dB");
}
