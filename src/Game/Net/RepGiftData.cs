namespace Quillet.Game;

/// <summary>A gift or sale that the server offers.</summary>
public sealed class RepGiftData;
