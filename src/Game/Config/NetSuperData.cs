namespace Quillet.Game;

/// <summary>What the server said about the player's segment.</summary>
public sealed class NetSuperData;
