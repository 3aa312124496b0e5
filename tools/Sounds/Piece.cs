using System.Globalization;

namespace Quillet.Tools.Sounds;

/// <summary>
/// A piece of music, read from a score:
/// <code>
/// tempo 84        quarters a minute
/// meter 4         beats a bar
/// form A B A
/// voice harp harp step .5 from g3 level -8 force 60 side -20 room 60
/// [A]             a section; "[A2] like A" takes over the lines that it doesn't write itself
/// chords | F | Dm7 C |
/// harp | 1 2 3 4 5 4 3 2 |
/// </code>
/// A line that is shorter than its chords is played again until they end. "silent" rests for the whole section.
/// </summary>
internal sealed class Piece
{
    private const string Rest = "silent";
    private readonly Dictionary<string, Dictionary<string, string>> _sections = [];
    private readonly List<Voice> _voices = [];
    private string[] _form = [];
    private double _beat, _meter;

    private sealed record Voice(string Name, Instrument Instrument, List<Note> Notes)
    {
        public double Step = 1, Level;
        public int Lowest = 48, Force = 70, Side, Room = 60;
    }

    public double Seconds { get; private set; }
    public List<Part> Parts => [.. _voices.Where(v => v.Notes.Count > 0).Select(v => new Part(v.Instrument, v.Notes, v.Level, v.Side, v.Room))];

    public static Piece Read(string path)
    {
        var piece = new Piece();
        try
        {
            piece.ReadLines(File.ReadLines(path).Select(l => l.Trim()).Where(l => l.Length > 0 && l[0] != '#'));
            piece.Perform(new Random(1));
        }
        catch (Exception error) when (error is FormatException or KeyNotFoundException)
        {
            throw new FormatException($"{path}: {error.Message}", error);
        }
        return piece;
    }

    private void ReadLines(IEnumerable<string> lines)
    {
        Dictionary<string, string>? section = null;
        foreach (var line in lines)
        {
            var words = line.Split((char[])[' ', '[', ']'], StringSplitOptions.RemoveEmptyEntries);
            if (line[0] == '[') _sections[words[0]] = section = words.Length == 3 ? new(_sections[words[2]]) : [];
            else if (section is not null) section[words[0]] = line[words[0].Length..].Trim();
            else ReadHead(words);
        }
    }

    private void ReadHead(string[] words)
    {
        switch (words[0])
        {
            case "tempo": _beat = 60 / Number(words[1]); break;
            case "meter": _meter = Number(words[1]); break;
            case "form": _form = words[1..]; break;
            case "voice": _voices.Add(ReadVoice(words)); break;
            default: throw new FormatException($"\"{words[0]}\" is unknown");
        }
    }

    private static Voice ReadVoice(string[] words)
    {
        var voice = new Voice(words[1], Instrument.Named(words[2]), []);
        for (var i = 3; i < words.Length; i += 2)
        {
            switch (words[i])
            {
                case "step": voice.Step = Number(words[i + 1]); break;
                case "level": voice.Level = Number(words[i + 1]); break;
                case "from": voice.Lowest = NoteToken.ParseKey(words[i + 1]); break;
                case "force": voice.Force = (int)Number(words[i + 1]); break;
                case "side": voice.Side = (int)Number(words[i + 1]); break;
                case "room": voice.Room = (int)Number(words[i + 1]); break;
                default: throw new FormatException($"\"{words[i]}\" is unknown");
            }
        }
        return voice;
    }

    private void Perform(Random hand)
    {
        var start = 0.0;
        foreach (var name in _form)
        {
            var section = _sections[name];
            var chords = Bars(section["chords"]).Select(bar => bar.Select(Chord.Parse).ToArray()).ToArray();
            if (section.Keys.FirstOrDefault(k => k != "chords" && _voices.All(v => v.Name != k)) is { } stranger)
                throw new FormatException($"{name}: there is no voice {stranger}");
            foreach (var voice in _voices)
            {
                if (section.GetValueOrDefault(voice.Name, Rest) is not Rest and var line) Play(voice, $"{name}, {voice.Name}", Bars(line), chords, start, hand);
            }
            start += chords.Length * _meter;
        }
        Seconds = start * _beat;
    }

    private void Play(Voice voice, string place, string[][] bars, Chord[][] chords, double start, Random hand)
    {
        for (var bar = 0; bar < chords.Length; bar++)
        {
            var at = 0.0;
            foreach (var word in bars[bar % bars.Length].Select(NoteToken.Parse))
            {
                var chord = chords[bar][Math.Min((int)(at / _meter * chords[bar].Length + 0.001), chords[bar].Length - 1)];
                var force = voice.Force + word.Accent + Swell(bar, at) + hand.Next(-4, 5);
                foreach (var name in word.Names)
                {
                    // No hand strikes exactly on time.
                    var late = hand.NextDouble() * 0.012;
                    voice.Notes.Add(new((start + bar * _meter + at) * _beat + late, word.Length * voice.Step * _beat * 0.97, Key(voice, name, chord), force));
                }
                at += word.Length * voice.Step;
            }
            if (Math.Abs(at - _meter) > 0.01) throw new FormatException($"{place}: bar {bar % bars.Length + 1} has {at} beats");
        }
    }

    /// <summary>A bar leans on its first beat, and four bars breathe in and out.</summary>
    private int Swell(int bar, double at) =>
        (at == 0 ? 5 : 0) + (int)(7 * Math.Sin(Math.PI * (bar % 4 + at / _meter) / 4));

    private static int Key(Voice voice, string name, Chord chord) =>
        voice.Instrument.Key ?? (char.IsDigit(name[0]) || name is "r" or "q" or "o" ? chord.Key(name, voice.Lowest) : NoteToken.ParseKey(name));

    private static string[][] Bars(string line) => [.. line.Trim('|', ' ').Split('|')
        .Select(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries))];

    private static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);
}
