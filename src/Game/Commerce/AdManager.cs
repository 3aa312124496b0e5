namespace Quillet.Game;

public sealed class AdManager : Component
{
    public void LoadInterstitial(string location) { }

    // There are no videos yet.
    public bool GameVideoIsAvailable() => false;
    public bool WrongWordVideoIsAvailable() => false;
    public bool GameVideoIsAvailable_IgnoreCD() => false;
    public bool ButterFlyGameVideoIsAvailable() => false;
    public bool HalloweenGameVideoIsAvailable() => false;
    public void ShowGameRewardVideo() { }
    public void ShowButterFlyGameRewardVideo() { }
    public void ShowHalloweenGameRewardVideo() { }

    public event Action<bool> onRewardedVideoAvailabilityChangedEvent { add { } remove { } }
}
