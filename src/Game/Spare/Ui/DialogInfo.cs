namespace Quillet.Game;

/// <summary>A dialog that waits for its turn, with the caller's own mark.</summary>
public sealed record DialogInfo(DialogType type, string currentType);
