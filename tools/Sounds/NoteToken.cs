using System.Globalization;

namespace Quillet.Tools.Sounds;

/// <summary>
/// A word of a line of notes: "e5", "c4+e4+g4" struck together, "-" a rest; "*1.5" the length in steps, "!" stronger,
/// "?" softer. What a name between the plus signs means is up to the reader: a key, a tone of the chord, or a strike.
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

    /// <summary>The key of "c4" (60), "f#5" or "bb3".</summary>
    public static int ParseKey(string name)
    {
        var tone = ParseTone(name, out var rest);
        return int.TryParse(rest, CultureInfo.InvariantCulture, out var octave)
            ? tone + 12 * (octave + 1)
            : throw new FormatException($"\"{name}\" is no note");
    }

    /// <summary>Reads a tone's letter and its sharps and flats: c is 0, bb is 10.</summary>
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
