namespace Quillet.Game;

/// <summary>Marks a scene that is only looked at.</summary>
public sealed class SellReadMe : Component;
