namespace Quillet.Game.SideGames;

/// <summary>What the question over a level is opened with.</summary>
/// <param name="Run">Takes the answer: <see cref="LevelRun.TryPlayOn"/> or <see cref="LevelRun.Leave"/>, or
/// <see cref="LevelRun.CancelLeave"/> where nothing was lost.</param>
/// <param name="leftTile">How many tiles were left.</param>
/// <param name="replayCount">How often play has gone on in this level.</param>
/// <param name="playTime">Seconds of play.</param>
public sealed record UITileSlotFullParam(LevelRun Run, SlotFullPageMode mode, int leftTile, int replayCount, float playTime);
