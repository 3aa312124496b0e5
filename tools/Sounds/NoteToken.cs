using System.Globalization;

namespace Quillet.Tools.Sounds;

/// <summary>
/// One token in a line of notes. "e5" is a note, "c4+e4+g4" a chord, "-" a rest. "*1.5" after them sets the length in steps, "!" plays
/// louder, "?" softer. Names may also stand for tones of the current chord, see <see cref="Chord.GetKey"/>, or for strokes of a drum.
/// </summary>
internal readonly record struct NoteToken(string[] Names, double Length, int Accent)
{
    public static NoteToken Parse(string text)
    {
        var accent = text.Count(c => c == '!') * 18 - text.Count(c => c == '?') * 18;
        var halves = text.Replace("!", "").Replace("?", "").Split('*');
        var length = halves.Length > 1 ? double.Parse(halves[1], CultureInfo.InvariantCulture) : 1;
        return new(halves[0] == "-" ? [] : halves[0].Split('+'), length, accent);
    }

    /// <summary>Returns the MIDI key of a note such as "c4" (60), "f#5" or "bb3".</summary>
    public static int ParseKey(string name)
    {
        var tone = ParseTone(name, out var rest);
        return int.TryParse(rest, CultureInfo.InvariantCulture, out var octave)
            ? tone + 12 * (octave + 1)
            : throw new FormatException($"\"{name}\" is no note");
    }

    /// <summary>Parses a tone's letter with its sharps and flats. Returns semitones above C: "c" is 0, "bb" is 10.</summary>
    public static int ParseTone(string name, out string rest)
    {
        var step = name.Length == 0 ? -1 : "c d ef g a b".IndexOf(name[0]);
        if (step < 0 || name[0] == ' ') throw new FormatException($"\"{name}\" is no note");
        var length = 1;
        for (; length < name.Length && name[length] is '#' or 'b'; length++) step += name[length] == '#' ? 1 : -1;
        rest = name[length..];
        return step;
    }
}
