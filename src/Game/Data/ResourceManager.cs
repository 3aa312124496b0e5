namespace Quillet.Game;

public sealed class ResourceManager : Component
{
    public void Initialize() { }
    public void Release() { }
}
