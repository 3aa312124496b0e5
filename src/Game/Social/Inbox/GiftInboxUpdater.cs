/*
 * Feeds gift JSON to FBGraph by two routes that meet in SetGiftData: a listener on the player's
 * gift path pushes changes through OnValueChanged, and a refresh event makes RequestGifts fetch
 * the data.
 */
namespace Quillet.Game;

/// <summary>Updates the inbox on the map when a friend's gift arrives or is removed.</summary>
public sealed class GiftInboxUpdater(MapSidebar bar) : Component, IFireBaseListener
{
    private string path = "";

    private static FireBaseManager Records => AppFacade.Instance.GetFireBaseManager;

    public void OnValueChanged(object sender, RecordEvent change) => SetGiftData(change.Json);

    protected override void OnStart()
    {
        AppFacade.Instance.GetFaceBookManager.Refresh();
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookUserInfoLoaded, ObserveGifts);
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookNeedRefreshGift, RequestGifts);
        EventDispatcher.AddEventListener(GlobalEvents.InboxChanged, bar.SetInboxTips);
        // The player may already be signed in, so this doesn't wait for the next event.
        ObserveGifts();
    }

    protected override void OnDestroy() => FireBaseGragh.RemoveListener(this, path);

    private void ObserveGifts()
    {
        if (!AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn() || Data.FireBaseData.FBUserID == "") return;
        // Must run before path is overwritten, because OnDestroy can only remove the listener of
        // the latest path.
        FireBaseGragh.RemoveListener(this, path);
        path = Records.GetGiftPath();
        FireBaseGragh.RegisterListener(this, path);
    }

    private void RequestGifts() => Records.GetGiftData(SetGiftData);

    private void SetGiftData(string json)
    {
        // An answer that arrives after this component is gone is dropped.
        if (this.Exists()) FBGraph.SetGiftData(json);
    }
}
