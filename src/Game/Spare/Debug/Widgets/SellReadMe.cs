namespace Quillet.Game;

/// <summary>Marks a scene without any function.</summary>
public sealed class SellReadMe : Component;
