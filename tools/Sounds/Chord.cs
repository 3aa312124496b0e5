namespace Quillet.Tools.Sounds;

/// <summary>A chord such as "F", "Dm7" or "C/E". Tones are numbered from C (0) to B (11).</summary>
internal sealed record Chord(int[] Tones, int Bass)
{
    /// <summary>The semitones above the root, for each kind of chord.</summary>
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["9"] = [0, 4, 10, 14],
        ["m9"] = [0, 3, 10, 14],
        ["maj9"] = [0, 4, 11, 14],
        ["add9"] = [0, 4, 7, 14],
        ["madd9"] = [0, 3, 7, 14],
        ["sus4"] = [0, 5, 7],
        ["sus2"] = [0, 2, 7],
        ["7sus4"] = [0, 5, 7, 10],
        ["7b9"] = [0, 4, 10, 13],
        ["dim"] = [0, 3, 6],
        ["dim7"] = [0, 3, 6, 9],
        ["m7b5"] = [0, 3, 6, 10],
    };

    public static Chord Parse(string text)
    {
        var slash = text.Split('/');
        var root = NoteToken.ParseTone(Lower(slash[0]), out var kind);
        if (!Kinds.TryGetValue(kind, out var steps)) throw new FormatException($"\"{text}\" isn't a known chord");
        return new([.. steps.Select(s => (root + s + 12) % 12)], slash.Length > 1 ? NoteToken.ParseTone(Lower(slash[1]), out _) : root);
    }

    /// <summary>
    /// Returns the MIDI key of a tone of the chord. "1" is the first of its tones from the lowest key on, "2" the next one and so on, so that
    /// successive chords move by small steps. "r" is the bass tone, "q" a fifth above it, "o" an octave above it.
    /// </summary>
    public int Key(string name, int lowest)
    {
        var bass = lowest + ((Bass - lowest) % 12 + 12) % 12;
        return name switch
        {
            "r" => bass,
            "q" => Enumerable.Range(bass + 6, 3).Order(Comparer<int>.Create((a, b) => Math.Abs(a - bass - 7) - Math.Abs(b - bass - 7)))
                .FirstOrDefault(key => Tones.Contains(key % 12), bass + 12),
            "o" => bass + 12,
            _ => Enumerable.Range(lowest, 60).Where(key => Tones.Contains(key % 12)).ElementAt(name[0] - '1'),
        };
    }

    private static string Lower(string text) => char.ToLowerInvariant(text[0]) + text[1..];
}
