namespace Quillet.Game;

public sealed class RetentionLogic : Component;
