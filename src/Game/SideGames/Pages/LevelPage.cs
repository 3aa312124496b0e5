namespace Quillet.Game.SideGames;

/// <summary>
/// The base class of all pages on which the player plays a level. It shows the banner ad, and asks for confirmation before the player leaves the level.
/// </summary>
public abstract class LevelPage : PageBase
{
    public LevelRun LevelRun => (LevelRun)pageParam!;

    /// <summary>The height of the banner ad at the lower edge of the screen. 0 if there is no ad.</summary>
    protected static float BannerHeight => Ads.IsTileBannerAvailable() ? Ads.GetBannerHeight() : 0;

    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    public override void CloseButton() => LevelRun.AskToLeave();

    /// <summary>Waits until this page has been in the foreground for some seconds. If something covers the page, the time starts again.</summary>
    protected IEnumerator<Wait> WaitUninterrupted(float seconds)
    {
        var timeLeft = seconds;
        while (timeLeft > 0)
        {
            yield return Wait.Frame;
            timeLeft = IsInForeground ? timeLeft - Stage.Clock.Delta : seconds;
        }
    }

    /// <summary>Called when the window has a new size, or when the banner ad disappears.</summary>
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

    // The page can be destroyed without being closed, when the game returns from a long time in the background.
    protected override void OnDestroy() => UnregisterEvents();
}
