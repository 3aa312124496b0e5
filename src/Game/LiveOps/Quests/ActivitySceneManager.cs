namespace Quillet.Game;

public sealed class ActivitySceneManager : Component;
