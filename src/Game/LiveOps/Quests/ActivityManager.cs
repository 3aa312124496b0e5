namespace Quillet.Game;

public sealed class ActivityManager : Component
{
    public void Init() { }
}
