namespace Quillet.Tools.Sounds;

/// <summary>Generates all effects and music, or only those whose names contain one of the given words.</summary>
internal static class SoundsTool
{
    private const double EffectLoudness = -16, MusicLoudness = -24;
    private const float MaxPeak = 0.89f;

    public static int Run(string[] words)
    {
        var source = Path.Combine("tools", "Sounds");
        bool IsSelected(string name) => words.Length == 0 || words.Any(w => name.Contains(w, StringComparison.OrdinalIgnoreCase));
        using var studio = new Studio();
        var work = Effect.ReadAll(Path.Combine(source, "effects.txt")).Where(e => IsSelected(e.Name))
            .Select(effect => (Action)(() => MakeEffect(studio, effect)))
            .Concat(Directory.GetFiles(Path.Combine(source, "music"), "*.txt").Order()
                .Where(path => IsSelected("music/" + Path.GetFileNameWithoutExtension(path)))
                .Select(path => (Action)(() => MakeMusic(studio, path))));
        Parallel.Invoke([.. work]);
        return 0;
    }

    private static void MakeEffect(Studio studio, Effect effect)
    {
        var wave = studio.Play(effect.Parts, effect.LastNote + 3, 0.35, Loudness.OfEffect).Mono();
        wave = effect.Longest is { } longest ? wave.Trimmed(longest) : wave.Looped((int)(effect.LastNote * Wave.SampleRate));
        wave = wave.Louder(EffectLoudness + effect.Level - Loudness.OfEffect(wave)).Limited(MaxPeak);
        studio.Pack(wave, Path.Combine("content", "sound", effect.Name + ".ogg"), 3);
        Report(effect.Name, wave, Loudness.OfEffect(wave));
    }

    private static void MakeMusic(Studio studio, string path)
    {
        var name = Path.GetFileNameWithoutExtension(path);
        var piece = Piece.Read(path);
        var wave = studio.Play(piece.Parts, piece.Seconds + 8, 0.6, Loudness.OfMusic).Looped((int)Math.Round(piece.Seconds * Wave.SampleRate));
        wave = wave.Louder(MusicLoudness - Loudness.OfMusic(wave)).Limited(MaxPeak);
        studio.Pack(wave, Path.Combine("content", "music", name + ".ogg"), 2);
        Report("music/" + name, wave, Loudness.OfMusic(wave));
    }

    private static void Report(string name, Wave wave, double loudness) =>
        Console.WriteLine($"{name,-36} {wave.Seconds,6:0.00} s {loudness,6:0.0} LUFS, peak {20 * Math.Log10(wave.Peak),5:0.0} dB");
}
