namespace Quillet.Game;

/// <summary>The progress in all activities.</summary>
public sealed class ActivityData;
