namespace Quillet.Game.SideGames;

/// <summary>
/// Offers a free helper, such as undo, for watching a video. Each helper is offered once a day. The click on "Watch" uses this up, even if no video can be
/// shown.
/// </summary>
public sealed class UITileWatchAds : PageBase
{
    private readonly Panel propIcon = new("Prop") { Size = (150, 150) };

    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    private int PropId => pageParam is int id ? id : 0;

    protected override Node CreateView() => new Card("One for free?", Theme.Green)
    {
        Close = ClickClose,
        Children = [
            propIcon,
            new Paragraph("Watch a short video, and one of these is yours."),
            new Button(Theme.Green, "Watch") { Name = "Watch", Width = 400, Click = WatchVideo },
        ],
    };

    public override void CloseButton()
    {
        if (!isOpen) return;
        Continue();
        Close();
    }

    protected override void OnBeginOpen(bool isReturning)
    {
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameTimeFreeze);
        propIcon.Picture = TileProp.Find(PropId)?.Icon;
    }

    private void WatchVideo()
    {
        if (!isOpen) return;
        Close();
        TilePropManager.Instance.TileWatchData.SetNewWatchDateTimeAndGetTime(PropId);
        var isVideoShown = Ads.ShowTileGameRewardVideo(CommonMethod.GetEventNameByPropId(PropId));
        if (isVideoShown) PageManager.Instance?.StartCoroutine(ContinueAfterVideo());
        else Continue();
    }

    /// <summary>Continues the game after the video, even if the player hasn't watched all of it.</summary>
    private static IEnumerator<Wait> ContinueAfterVideo()
    {
        yield return Wait.Until(static () => !TestAdLibrary.IsShowing);
        Continue();
    }

    private static void Continue() => EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameContinue);
}
