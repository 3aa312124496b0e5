namespace Quillet.Game;

public sealed class EmailGatherManager : Component;
