namespace Quillet.Game;

/// <summary>
/// Gives access to all managers, as in <c>AppFacade.Instance.GetDataManager.PlayerData</c>. A property returns null until <see cref="AppSDK"/> has
/// created its manager during the start. Code that may run earlier must check for null.
/// </summary>
public sealed class AppFacade : Facade
{
    private static readonly PerStage<LevelLoopController?> LevelLoopControllerPerStage = new();

    public static AppFacade Instance { get; } = new();

    /// <summary>Builds the map from the worlds that are open. Null until the map has been loaded during the start.</summary>
    public static LevelLoopController? levelLoopController { get => LevelLoopControllerPerStage.Value; set => LevelLoopControllerPerStage.Value = value; }

    public DataManager GetDataManager => Find(ref field, ManagerName.DataManager);
    public ResourceManager GetResourceManager => Find(ref field, ManagerName.ResourceManager);
    public DownLoadManager GetDownloadManager => Find(ref field, ManagerName.DownloadManager);
    public AdManager GetAdManager => Find(ref field, ManagerName.AdManager);
    public AppsflyerManager GetAppsFlyerManager => Find(ref field, ManagerName.AppflyerManager);
    public FaceBookManager GetFaceBookManager => Find(ref field, ManagerName.FaceBookManager);
    public FireBaseManager GetFireBaseManager => Find(ref field, ManagerName.FireBaseManager);
    public LanguageManager GetLanguageManager => Find(ref field, ManagerName.LanguageManager);
    public ReportDataManager GetReportDataManager => Find(ref field, ManagerName.ReportDataManager);
    public LocalNotificationManager GetLocalNotificationManager => Find(ref field, ManagerName.LocalNotificationManager);
    public SceneLoadManager GetSceneLoadManager => Find(ref field, ManagerName.SceneLoadManager);
    public TimersManager GetTimerManager => Find(ref field, ManagerName.TimerManager);
    public DataSyncManager GetDataSyncManager => Find(ref field, ManagerName.DataSyncManager);
    public AppResetDataManager GetAppResetDataManager => Find(ref field, ManagerName.AppResetDataManager);
    public AsyncTaskManager GetAsyncTaskManager => Find(ref field, ManagerName.AsyncTaskManager);
    public EmailGatherManager GetEmailGatherManager => Find(ref field, ManagerName.EmailGatherManager);
    public EventQuestManager GetEventQuestManager => Find(ref field, ManagerName.EventQuestManager);
    public KeyEventManager GetKeyEventManager => Find(ref field, ManagerName.KeyEventManager);
    public WeekendRankManager GetWeekendRankManager => Find(ref field, ManagerName.WeekendRankManager);
    public PushNotificationManager PushNotificationManager => Find(ref field, ManagerName.PushNotificationManager);
    public NetworkManager GetNetworkManager => Find(ref field, ManagerName.NetWorkManager);
    public TransferManager GetTransferManager => Find(ref field, ManagerName.TransferManager);
    public ConfigManager ConfigManager => Find(ref field, ManagerName.ConfigManager);
    public ActivityManager ActivityManager => Find(ref field, ManagerName.ActivityManager);
    public AdditionalGameManager AdditionalGameManager => Find(ref field, ManagerName.AdditionalGameManager);
    public ActivitySceneManager ActivitySceneManager => Find(ref field, ManagerName.ActivitySceneManager);

    /// <param name="cached">The manager that an earlier call has returned. It is returned again unless it was destroyed.</param>
    private T Find<T>(ref T? cached, string name) where T : Component
    {
        if (!cached.Exists()) cached = GetManager<T>(name);
        return cached!;
    }
}
