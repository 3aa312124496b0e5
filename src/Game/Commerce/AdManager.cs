namespace Quillet.Game;

public sealed class AdManager : Component;
