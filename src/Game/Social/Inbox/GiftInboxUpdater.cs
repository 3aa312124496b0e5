namespace Quillet.Game;

/// <summary>Keeps the map's inbox in step with the gifts that lie at the service, while the map is open.</summary>
public sealed class GiftInboxUpdater(MapSidebar bar) : Component, IFireBaseListener
{
    private string path = "";

    private static FireBaseManager Records => AppFacade.Instance.GetFireBaseManager;

    public void OnValueChanged(object sender, RecordEvent change) => SetGiftData(change.Json);

    protected override void OnStart()
    {
        AppFacade.Instance.GetFaceBookManager.Refresh();
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookUserInfoLoaded, Listen);
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookNeedRefreshGift, GetGiftDate);
        EventDispatcher.AddEventListener(GlobalEvents.InboxChanged, bar.SetInboxTips);
        Listen();
    }

    protected override void OnDestroy() => FireBaseGragh.RemoveListener(this, path);

    private void Listen()
    {
        if (!AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn() || Data.FireBaseData.FBUserID == "") return;
        FireBaseGragh.RemoveListener(this, path);
        FireBaseGragh.RegisterListener(this, path = Records.GetGiftPath());
    }

    private void GetGiftDate() => Records.GetGiftData(SetGiftData);

    private void SetGiftData(string json)
    {
        if (this.Exists()) FBGraph.SetGiftData(json);
    }
}
