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
    public bool SubWorldVideoIsAvailable() => false;
    public void LoadRewardVideo() { }
    public void ShowGameRewardVideo() { }
    public void ShowButterFlyGameRewardVideo() { }
    public void ShowHalloweenGameRewardVideo() { }
    public void ShowSubworldRewardVideo() { }

    /// <summary>The newest level, by which ads between levels are rationed.</summary>
    public void SetGameLevel(int level) { }
    public void ShowInterstitial(string location) { }
    public void ShowInterstitialIgnoreCondition(string location) { }

    public event Action<bool> onRewardedVideoAvailabilityChangedEvent { add { } remove { } }
}
