using System.Globalization;

namespace Quillet.Tools.Sounds;

/// <summary>A sound effect, read from effects.txt.</summary>
/// <param name="Level">In decibels, compared to other effects.</param>
/// <param name="MaxLength">The maximum length in seconds. Null for an effect that loops, which ends with its last note.</param>
internal sealed record Effect(string Name, double Level, double? MaxLength, IReadOnlyList<Part> Parts)
{
    private const int Velocity = 92;

    /// <summary>Reads the table of effects. Groups have their names in brackets, followed by one line for each effect, which is named "Group/Name".</summary>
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

    /// <summary>The end of the last note, in seconds. Its sound may last longer.</summary>
    public double NotesEnd => Parts.Max(p => p.Notes.Max(n => n.Start + n.Length));

    private static Effect Read(string group, string line)
    {
        var columns = line.Split(' ', 4, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (columns.Length < 4) throw new FormatException($"\"{line}\" should have four columns");
        return new($"{group}/{columns[0]}", double.Parse(columns[1], CultureInfo.InvariantCulture),
            columns[2] == "loop" ? null : double.Parse(columns[2], CultureInfo.InvariantCulture),
            [.. columns[3].Split('&', StringSplitOptions.TrimEntries).Select((text, i) => ReadPart(text, isLeading: i == 0))]);
    }

    /// <summary>Reads the notes of one instrument: "piano:120:-3 c5 e5 g5*2", with the length of a step in milliseconds and an optional gain.</summary>
    private static Part ReadPart(string text, bool isLeading)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var head = words[0].Split(':');
        var instrument = Instrument.Get(head[0]);
        var secondsPerStep = int.Parse(head[1], CultureInfo.InvariantCulture) / 1000.0;
        var notes = new List<Note>();
        var start = 0.0;
        foreach (var word in words.Skip(1).Select(NoteToken.Parse))
        {
            notes.AddRange(word.Names.Select(name =>
                new Note(start, word.Length * secondsPerStep, instrument.Key ?? NoteToken.ParseKey(name), Velocity + word.Accent)));
            start += word.Length * secondsPerStep;
        }
        return new(instrument, notes, head.Length > 2 ? double.Parse(head[2], CultureInfo.InvariantCulture) : GetDefaultGain());

        double GetDefaultGain()
        {
            if (isLeading) return 0;
            var isDrum = instrument.Key is not null;
            return isDrum ? -12 : -5;
        }
    }
}
