namespace Quillet.Tools.Sounds;

/// <summary>One key that is struck: times in seconds, force 1 to 127.</summary>
internal readonly record struct Note(double Start, double Length, int Key, int Force);

/// <summary>Notes for one instrument, how many decibels it stands below the leading one, its place between left (-63)
/// and right (63) and its share of the room's echo.</summary>
internal sealed record Part(Instrument Instrument, IReadOnlyList<Note> Notes, double Level, int Side = 0, int Room = 40);
