namespace Quillet.Game;

/// <summary>A dialog in a queue, with a name that the caller has chosen.</summary>
public sealed record DialogInfo(DialogType Type, string Name);
