namespace Quillet.Tools.Sounds;

/// <summary>One key that is struck: times in seconds, force 1 to 127.</summary>
internal readonly record struct Note(double Start, double Length, int Key, int Velocity);

/// <summary>Notes for one instrument, how many decibels it stands below the leading one, its place between left (-63)
/// and right (63) and its share of the room's echo.</summary>
internal sealed record Part(Instrument Instrument, IReadOnlyList<Note> Notes, double Gain, int Pan = 0, int Reverb = 40);
