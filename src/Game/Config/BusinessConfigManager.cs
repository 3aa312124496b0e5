namespace Quillet.Game;

public sealed class BusinessConfigManager : Component
{
    public void Initilize() { }
}
