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
/// A line with fewer bars than the chords is repeated until they end. A voice with the line "silent", or without one, rests during the section.
/// </summary>
internal sealed class Piece
{
    private const string Rest = "silent";

    /// <summary>The lines of each section, by the names of the voices.</summary>
    private readonly Dictionary<string, Dictionary<string, string>> sections = [];

    private readonly List<Voice> voices = [];

    /// <summary>The names of the sections in playing order.</summary>
    private string[] form = [];

    private double secondsPerBeat, beatsPerBar;

    private sealed record Voice(string Name, Instrument Instrument, List<Note> Notes)
    {
        /// <summary>The length of a step, in beats.</summary>
        public double Step = 1;

        /// <summary>In decibels.</summary>
        public double Gain;

        /// <summary>The lowest key for tones of the chord.</summary>
        public int LowestKey = 48;

        public int Velocity = 70, Pan, Reverb = 60;
    }

    public double Seconds { get; private set; }
    public List<Part> Parts => [.. voices.Where(v => v.Notes.Count > 0).Select(v => new Part(v.Instrument, v.Notes, v.Gain, v.Pan, v.Reverb))];

    public static Piece Read(string path)
    {
        var piece = new Piece();
        try
        {
            piece.ReadLines(File.ReadLines(path).Select(l => l.Trim()).Where(l => l.Length > 0 && l[0] != '#'));
            piece.CreateNotes(new Random(1));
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
            if (line[0] == '[')
            {
                // A section "like" another one starts with the lines of that one.
                section = words.Length == 3 ? new(sections[words[2]]) : [];
                sections[words[0]] = section;
            }
            else if (section is not null) section[words[0]] = line[words[0].Length..].Trim();
            else ReadHead(words);
        }
    }

    private void ReadHead(string[] words)
    {
        switch (words[0])
        {
            case "tempo": secondsPerBeat = 60 / ParseNumber(words[1]); break;
            case "meter": beatsPerBar = ParseNumber(words[1]); break;
            case "form": form = words[1..]; break;
            case "voice": voices.Add(ReadVoice(words)); break;
            default: throw new FormatException($"\"{words[0]}\" is unknown");
        }
    }

    private static Voice ReadVoice(string[] words)
    {
        var voice = new Voice(words[1], Instrument.Get(words[2]), []);
        for (var i = 3; i < words.Length; i += 2)
        {
            switch (words[i])
            {
                case "step": voice.Step = ParseNumber(words[i + 1]); break;
                case "level": voice.Gain = ParseNumber(words[i + 1]); break;
                case "from": voice.LowestKey = NoteToken.ParseKey(words[i + 1]); break;
                case "force": voice.Velocity = (int)ParseNumber(words[i + 1]); break;
                case "side": voice.Pan = (int)ParseNumber(words[i + 1]); break;
                case "room": voice.Reverb = (int)ParseNumber(words[i + 1]); break;
                default: throw new FormatException($"\"{words[i]}\" is unknown");
            }
        }
        return voice;
    }

    private void CreateNotes(Random chance)
    {
        var start = 0.0;
        foreach (var name in form)
        {
            var section = sections[name];
            var chords = SplitBars(section["chords"]).Select(bar => bar.Select(Chord.Parse).ToArray()).ToArray();
            if (section.Keys.FirstOrDefault(k => k != "chords" && voices.All(v => v.Name != k)) is { } unknown)
                throw new FormatException($"{name}: there is no voice {unknown}");
            foreach (var voice in voices)
            {
                if (section.GetValueOrDefault(voice.Name, Rest) is not Rest and var line)
                    Play(voice, $"{name}, {voice.Name}", SplitBars(line), chords, start, chance);
            }
            start += chords.Length * beatsPerBar;
        }
        Seconds = start * secondsPerBeat;
    }

    private void Play(Voice voice, string place, string[][] bars, Chord[][] chords, double start, Random chance)
    {
        for (var bar = 0; bar < chords.Length; bar++)
        {
            var beat = 0.0;
            foreach (var word in bars[bar % bars.Length].Select(NoteToken.Parse))
            {
                // The chords of a bar have the same length. The small number makes up for rounding errors of the beat.
                var chordIndex = (int)(beat / beatsPerBar * chords[bar].Length + 0.001);
                var chord = chords[bar][Math.Min(chordIndex, chords[bar].Length - 1)];
                var velocity = voice.Velocity + word.Accent + GetDynamics(bar, beat) + chance.Next(-4, 5);
                foreach (var name in word.Names)
                {
                    // Human players don't strike exactly on time.
                    var delay = chance.NextDouble() * 0.012;
                    var noteStart = (start + bar * beatsPerBar + beat) * secondsPerBeat + delay;
                    var length = word.Length * voice.Step * secondsPerBeat * 0.97;
                    voice.Notes.Add(new(noteStart, length, GetKey(voice, name, chord), velocity));
                }
                beat += word.Length * voice.Step;
            }
            if (Math.Abs(beat - beatsPerBar) > 0.01) throw new FormatException($"{place}: bar {bar % bars.Length + 1} has {beat} beats");
        }
    }

    /// <summary>Returns how much louder a note is played. The first beat of a bar is stressed, and the volume rises and falls over four bars.</summary>
    private int GetDynamics(int bar, double beat) =>
        (beat == 0 ? 5 : 0) + (int)(7 * Math.Sin(Math.PI * (bar % 4 + beat / beatsPerBar) / 4));

    private static int GetKey(Voice voice, string name, Chord chord)
    {
        if (voice.Instrument.Key is { } drumKey) return drumKey;
        var isToneOfChord = char.IsDigit(name[0]) || name is "r" or "q" or "o";
        return isToneOfChord ? chord.GetKey(name, voice.LowestKey) : NoteToken.ParseKey(name);
    }

    private static string[][] SplitBars(string line) => [.. line.Trim('|', ' ').Split('|')
        .Select(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries))];

    private static double ParseNumber(string text) => double.Parse(text, CultureInfo.InvariantCulture);
}
