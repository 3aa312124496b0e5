namespace Quillet.Game;

public sealed class ConfigManager : Component
{
    public void Init() { }
}
