namespace Quillet.Game;

/// <summary>An unused part of a response with the player's friends.</summary>
public sealed class Bootloadable;
