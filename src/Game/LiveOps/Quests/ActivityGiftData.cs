namespace Quillet.Game;

/// <summary>A reward of an activity.</summary>
public sealed class ActivityGiftData;
