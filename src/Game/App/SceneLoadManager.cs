namespace Quillet.Game;

public sealed class SceneLoadManager : Component;
