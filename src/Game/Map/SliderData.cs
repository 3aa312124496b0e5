namespace Quillet.Game;

/// <summary>The rewards that the map shows after the daily dialogs.</summary>
public sealed class SliderData;
