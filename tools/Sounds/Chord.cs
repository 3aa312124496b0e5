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
        var parts = text.Split('/');
        var root = NoteToken.ParseTone(ToLowerFirst(parts[0]), out var kind);
        if (!Kinds.TryGetValue(kind, out var steps)) throw new FormatException($"\"{text}\" isn't a known chord");
        var bass = parts.Length > 1 ? NoteToken.ParseTone(ToLowerFirst(parts[1]), out _) : root;
        return new([.. steps.Select(step => (root + step + 12) % 12)], bass);
    }

    /// <summary>
    /// Returns the MIDI key of a tone of the chord. "1" is the first of its tones from the lowest key on, "2" the next one and so on, so that
    /// successive chords move by small steps. "r" is the bass tone, "q" a fifth above it, "o" an octave above it.
    /// </summary>
    public int GetKey(string name, int lowest)
    {
        var bass = lowest + ((Bass - lowest) % 12 + 12) % 12;
        return name switch
        {
            "r" => bass,
            "q" => GetFifth(bass),
            "o" => bass + 12,
            _ => Enumerable.Range(lowest, 60).Where(key => Tones.Contains(key % 12)).ElementAt(name[0] - '1'),
        };
    }

    /// <summary>Returns the tone of the chord that is closest to a fifth above the bass, or an octave if there is none.</summary>
    private int GetFifth(int bass)
    {
        int[] keys = [bass + 7, bass + 6, bass + 8];
        return keys.FirstOrDefault(key => Tones.Contains(key % 12), bass + 12);
    }

    private static string ToLowerFirst(string text) => char.ToLowerInvariant(text[0]) + text[1..];
}
