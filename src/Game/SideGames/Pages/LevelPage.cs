namespace Quillet.Game.SideGames;

/// <summary>The base class of pages on which a level is played. It shows the banner ad, and asks before the player leaves the level.</summary>
public abstract class LevelPage : PageBase
{
    public LevelRun LevelRun => (LevelRun)pageParam!;

    /// <summary>The height of the banner ad at the lower edge; 0 if there is none.</summary>
    protected static float BannerHeight => Ads.IsTileBannerAvailable() ? Ads.GetBannerHeight() : 0;

    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    public override void CloseButton() => LevelRun.AskToLeave();

    /// <summary>Waits until the page has been in the foreground for this time without interruption.</summary>
    protected IEnumerator<Wait> WaitUninterrupted(float seconds)
    {
        var timeLeft = seconds;
        while (timeLeft > 0)
        {
            yield return Wait.Frame;
            timeLeft = IsInForeground ? timeLeft - Stage.Clock.Delta : seconds;
        }
    }

    /// <summary>Lays the page out again. Called when the window is resized or the banner ad is removed.</summary>
    protected virtual void UpdateLayout() { }

    protected override void RegisterEvents()
    {
        Stage.Screen.Resized += UpdateLayout;
        EventDispatcher.AddEventListener(GlobalEvents.RemoveAd, UpdateLayout);
    }

    protected override void UnregisterEvents()
    {
        Stage.Screen.Resized -= UpdateLayout;
        EventDispatcher.RemoveEventListener(GlobalEvents.RemoveAd, UpdateLayout);
    }

    protected override void OnOpened(bool isReturning) => Ads.ShowTileBanner();
    protected override void OnBeginClose() => Ads.HideBanner();

    // If the game leaves the scene after hours in the background, the page is destroyed without being closed.
    protected override void OnDestroy() => UnregisterEvents();
}
