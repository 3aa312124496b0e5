namespace Quillet.Game;

/// <summary>The backgrounds that can be downloaded.</summary>
public sealed class OnlineBackgroundList;
