using Quillet.Service;

namespace Quillet.Game;

/// <summary>The result of a successful synchronisation.</summary>
/// <param name="OfferedSave">
/// A save from another computer, if the player has to choose between it and this computer's save. Null doesn't mean that the service has stored this
/// computer's save: see <see cref="DataSyncManager.DoSyncData"/>.
/// </param>
/// <param name="IsFirstComputer">
/// Whether this was the first computer that sent a save after the player had signed in. False on all computers until the player signs in.
/// </param>
/// <param name="IsOverLimit">Whether another computer was signed out for this one.</param>
public sealed record SyncResult(SyncData? OfferedSave, bool IsFirstComputer, bool IsOverLimit);
