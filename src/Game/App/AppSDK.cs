/*
 * Runs the start as an iterator: each yield ends one group of managers, which spreads their
 * creation over several frames. Each manager goes through Add, which registers it with AppFacade
 * under a name from ManagerName. IsInitialized turns true only after the last group, and
 * AppResetDataManager ignores new input and focus changes until then.
 */
namespace Quillet.Game;

/// <summary>Creates all managers when the game starts, one group per frame. A manager can use the managers of earlier groups.</summary>
public static class AppSDK
{
    private static readonly PerStage<bool> IsInitializedPerStage = new();

    /// <summary>Whether all managers have been created.</summary>
    public static bool IsInitialized => IsInitializedPerStage.Value;

    /// <summary>
    /// Calling this only creates the iterator. No manager is added until the caller advances it.
    /// </summary>
    public static IEnumerator<Wait> Init()
    {
        // Cleared first, so that a run that stops halfway leaves the flag false.
        IsInitializedPerStage.Value = false;
        Add<DownLoadManager>(ManagerName.DownloadManager);
        Add<ResourceManager>(ManagerName.ResourceManager);
        yield return Wait.FrameEnd;

        yield return Wait.For(Add<DataManager>(ManagerName.DataManager).Init());

        Add<PurchaserManager>(ManagerName.PurchaserManager);
        Add<BusinessConfigManager>(ManagerName.BusinessManager).Initilize();
        yield return Wait.FrameEnd;

        Add<UserTrackManager>(ManagerName.UserTrackManager).StartTrack();
        Add<ConfigManager>(ManagerName.ConfigManager).Init();
        yield return Wait.FrameEnd;

        Add<AppsflyerManager>(ManagerName.AppflyerManager);
        Add<ReportDataManager>(ManagerName.ReportDataManager);
        yield return Wait.FrameEnd;

        Add<SceneLoadManager>(ManagerName.SceneLoadManager);
        Add<LanguageManager>(ManagerName.LanguageManager);
        yield return Wait.FrameEnd;

        Add<AdManager>(ManagerName.AdManager);
        Add<LocalNotificationManager>(ManagerName.LocalNotificationManager);
        // Created before DataSyncManager and PushNotificationManager, which it uses after a break.
        // Its check of IsInitialized keeps it from reaching them while they are still null.
        Add<AppResetDataManager>(ManagerName.AppResetDataManager);
        yield return Wait.FrameEnd;

        Add<TimersManager>(ManagerName.TimerManager);
        Add<DataSyncManager>(ManagerName.DataSyncManager);
        yield return Wait.FrameEnd;

        Add<WeekendRankManager>(ManagerName.WeekendRankManager);
        Add<AsyncTaskManager>(ManagerName.AsyncTaskManager);
        Add<RetentionLogic>(ManagerName.RetentionTaskManager);
        Add<EventQuestManager>(ManagerName.EventQuestManager);
        Add<EmailGatherManager>(ManagerName.EmailGatherManager);
        Add<KeyEventManager>(ManagerName.KeyEventManager);
        yield return Wait.FrameEnd;

        Add<FaceBookManager>(ManagerName.FaceBookManager).Init(OnFacebookInitialized);
        Add<FireBaseManager>(ManagerName.FireBaseManager);
        Add<PushNotificationManager>(ManagerName.PushNotificationManager);
        Add<NetworkManager>(ManagerName.NetWorkManager);
        Add<TransferManager>(ManagerName.TransferManager);
        yield return Wait.FrameEnd;

        Add<ActivityManager>(ManagerName.ActivityManager).Init();
        Add<ActivitySceneManager>(ManagerName.ActivitySceneManager);
        Add<AdditionalGameManager>(ManagerName.AdditionalGameManager).Init();
        yield return Wait.FrameEnd;

        IsInitializedPerStage.Value = true;
    }

    /// <summary>
    /// AppConnectSer must be available by the time this is called, because a null result would
    /// throw here.
    /// </summary>
    private static void OnFacebookInitialized() => Facade.AppGameManager.Get<AppConnectSer>()!.FBFinished = true;

    /// <summary>
    /// The name must equal the one that the manager's property in AppFacade looks up.
    /// </summary>
    private static T Add<T>(string name) where T : Component, new() => AppFacade.Instance.AddManager<T>(name);
}
