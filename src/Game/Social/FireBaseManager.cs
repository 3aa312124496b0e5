namespace Quillet.Game;

public sealed class FireBaseManager : Component;
