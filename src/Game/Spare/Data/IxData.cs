namespace Quillet.Game;

/// <summary>A part of a friends' reply that nothing is read from.</summary>
public sealed class IxData;
