namespace Quillet.Tools.Sounds;

/// <summary>A note. Its times are in seconds, its key and its velocity (1 to 127) as in MIDI.</summary>
internal readonly record struct Note(double Start, double Length, int Key, int Velocity);

/// <summary>The notes of one instrument.</summary>
/// <param name="Gain">In decibels, compared to the leading instrument.</param>
/// <param name="Pan">From -63 (left) to 63 (right).</param>
/// <param name="Reverb">From 0 to 127.</param>
internal sealed record Part(Instrument Instrument, IReadOnlyList<Note> Notes, double Gain, int Pan = 0, int Reverb = 40);
