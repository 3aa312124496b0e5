namespace Quillet.Game.SideGames;

/// <summary>The base of a page on which a level is played, with a banner below where there is one. Its way out asks first.</summary>
public abstract class LevelPage : PageBase
{
    public LevelRun LevelRun => (LevelRun)pageParam!;

    /// <summary>What the banner takes from the page, if there is one.</summary>
    protected static float BannerHeight => Ads.IsTileBannerAvailable() ? Ads.GetBannerHeight() : 0;
    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    public override void CloseButton() => LevelRun.AskToLeave();

    /// <summary>Until the player has looked at the page for so long, with nothing over it.</summary>
    protected IEnumerator<Wait> WaitUninterrupted(float seconds)
    {
        for (var left = seconds; left > 0; left = IsInForeground ? left - Stage.Clock.Delta : seconds) yield return Wait.Frame;
    }

    /// <summary>Gives everything its place: the window has another shape, or the banner has gone.</summary>
    protected virtual void Fit() { }

    protected override void RegisterEvents()
    {
        Stage.Screen.Resized += Fit;
        EventDispatcher.AddEventListener(GlobalEvents.RemoveAd, Fit);
    }

    protected override void UnregisterEvents()
    {
        Stage.Screen.Resized -= Fit;
        EventDispatcher.RemoveEventListener(GlobalEvents.RemoveAd, Fit);
    }

    protected override void OnOpened(bool pIsBack) => Ads.ShowTileBanner();
    protected override void OnBeginClose() => Ads.HideBanner();

    /// <summary>Hours away lead out of a level without closing its page.</summary>
    protected override void OnDestroy() => UnregisterEvents();
}
