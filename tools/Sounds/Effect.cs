using System.Globalization;

namespace Quillet.Tools.Sounds;

/// <summary>One line of the table of effects. What loops has no longest length: it is cut where its notes end.</summary>
internal sealed record Effect(string Name, double Level, double? Longest, IReadOnlyList<Part> Parts)
{
    private const int Force = 92;

    /// <summary>Reads the table: groups in brackets, a line for each effect, "Group/Name" as their names.</summary>
    public static List<Effect> ReadAll(string path)
    {
        var effects = new List<Effect>();
        var group = "";
        foreach (var line in File.ReadLines(path).Select(l => l.Trim()).Where(l => l.Length > 0 && l[0] != '#'))
        {
            if (line[0] == '[') group = line.Trim('[', ']');
            else effects.Add(Read(group, line));
        }
        return effects;
    }

    /// <summary>When the last note is over, in seconds. It may ring on after that.</summary>
    public double LastNote => Parts.Max(p => p.Notes.Max(n => n.Start + n.Length));

    private static Effect Read(string group, string line)
    {
        var columns = line.Split(' ', 4, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (columns.Length < 4) throw new FormatException($"\"{line}\" lacks a column");
        return new($"{group}/{columns[0]}", double.Parse(columns[1], CultureInfo.InvariantCulture),
            columns[2] == "loop" ? null : double.Parse(columns[2], CultureInfo.InvariantCulture),
            [.. columns[3].Split('&', StringSplitOptions.TrimEntries).Select((text, i) => ReadPart(text, leads: i == 0))]);
    }

    private static Part ReadPart(string text, bool leads)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var head = words[0].Split(':');
        var instrument = Instrument.Named(head[0]);
        var step = int.Parse(head[1], CultureInfo.InvariantCulture) / 1000.0;
        var notes = new List<Note>();
        var now = 0.0;
        foreach (var word in words.Skip(1).Select(NoteToken.Parse))
        {
            notes.AddRange(word.Names.Select(name =>
                new Note(now, word.Length * step, instrument.Key ?? NoteToken.ParseKey(name), Force + word.Accent)));
            now += word.Length * step;
        }
        var level = head.Length > 2 ? double.Parse(head[2], CultureInfo.InvariantCulture) : leads ? 0 : instrument.Key is null ? -5 : -12;
        return new(instrument, notes, level);
    }
}
