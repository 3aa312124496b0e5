namespace Quillet.Game;

/// <summary>A pig on a cell of the postcard event.</summary>
public sealed class GoldPig : Component;
