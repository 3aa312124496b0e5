using Quillet.Service;

namespace Quillet.Game;

/// <summary>The result of a successful synchronisation.</summary>
/// <param name="OfferedSave">A save from another computer that the player can choose; null if there is none.</param>
/// <param name="IsFirstComputer">Whether this is the first computer that has sent a save.</param>
/// <param name="IsOverLimit">Whether another computer was signed out for this one.</param>
public sealed record SyncResult(SyncData? OfferedSave, bool IsFirstComputer, bool IsOverLimit);
