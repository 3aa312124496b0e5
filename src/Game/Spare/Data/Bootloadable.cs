namespace Quillet.Game;

/// <summary>Another part of a friends' reply that nothing is read from.</summary>
public sealed class Bootloadable;
