namespace Quillet.Game;

/// <summary>Which level has which effect before its background.</summary>
public sealed class LocalBackgroundEffectList;
