namespace Quillet.Game;

public sealed class AdManager : Component
{
    public void LoadInterstitial(string location) { }
}
