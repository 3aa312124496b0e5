using System.Text;

namespace Quillet.Tools.Sounds;

/// <summary>Creates MIDI files whose ticks are milliseconds.</summary>
internal static class Midi
{
    private const int MelodyChannel = 0, DrumChannel = 9;
    private const int NoteOff = 0x80, NoteOn = 0x90, ControlChange = 0xB0, ProgramChange = 0xC0;
    private const byte PanControl = 10, ReverbControl = 91;

    public static byte[] Write(Part part, double seconds)
    {
        var channel = part.Instrument.Key is null ? MelodyChannel : DrumChannel;
        // Order sorts events at the same time: the end of a note comes before the start of the next.
        var events = new List<(int Time, int Order, byte[] Bytes)>
        {
            (0, 0, [(byte)(ProgramChange | channel), (byte)part.Instrument.Program]),
            (0, 0, [(byte)(ControlChange | channel), PanControl, (byte)(64 + part.Pan)]),
            (0, 0, [(byte)(ControlChange | channel), ReverbControl, (byte)part.Reverb]),
        };
        foreach (var (start, end, note) in GetNoteTimes(part))
        {
            events.Add((start, 2, [(byte)(NoteOn | channel), (byte)note.Key, (byte)Math.Clamp(note.Velocity, 1, 127)]));
            events.Add((end, 1, [(byte)(NoteOff | channel), (byte)note.Key, 0]));
        }
        return CreateFile(events.OrderBy(e => e.Time).ThenBy(e => e.Order), (int)(seconds * 1000));
    }

    /// <summary>Returns when notes start and end, in milliseconds. A note that still rings ends when the same key is struck again.</summary>
    private static IEnumerable<(int Start, int End, Note Note)> GetNoteTimes(Part part)
    {
        foreach (var key in part.Notes.GroupBy(n => n.Key))
        {
            var notes = key.OrderBy(n => n.Start).ToList();
            for (var i = 0; i < notes.Count; i++)
            {
                var end = notes[i].Start + notes[i].Length + part.Instrument.Ring;
                if (i + 1 < notes.Count) end = Math.Min(end, notes[i + 1].Start);
                var start = (int)Math.Round(notes[i].Start * 1000);
                yield return (start, Math.Max(start + 1, (int)Math.Round(end * 1000)), notes[i]);
            }
        }
    }

    private static byte[] CreateFile(IEnumerable<(int Time, int Order, byte[] Bytes)> events, int end)
    {
        var track = new MemoryStream();
        // Sets the tempo: a quarter lasts one second.
        track.Write([0, 0xFF, 0x51, 3, 0x0F, 0x42, 0x40]);
        var now = 0;
        foreach (var (time, _, bytes) in events)
        {
            WriteNumber(track, time - now);
            track.Write(bytes);
            now = time;
        }
        WriteNumber(track, Math.Max(0, end - now));
        // Ends the track.
        track.Write([0xFF, 0x2F, 0]);

        var file = new MemoryStream();
        file.Write([.. Encoding.ASCII.GetBytes("MThd"), 0, 0, 0, 6, 0, 0, 0, 1, 1000 >> 8, 1000 & 0xFF]);
        file.Write([.. Encoding.ASCII.GetBytes("MTrk"), .. BitConverter.GetBytes((int)track.Length).Reverse()]);
        track.WriteTo(file);
        return file.ToArray();
    }

    /// <summary>Writes a variable-length number: seven bits per byte, the highest first. All bytes except the last one have their top bit set.</summary>
    private static void WriteNumber(MemoryStream stream, int value)
    {
        for (var shift = 21; shift > 0; shift -= 7)
        {
            if (value >> shift != 0) stream.WriteByte((byte)((value >> shift & 0x7F) | 0x80));
        }
        stream.WriteByte((byte)(value & 0x7F));
    }
}
