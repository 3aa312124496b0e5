namespace Quillet.Game;

/// <summary>
/// Hands out the managers: <c>AppFacade.Instance.GetDataManager.PlayerData</c>. Start-up makes them group by group;
/// what runs before its manager is there gets null, and has to ask for that.
/// </summary>
public sealed class AppFacade : Facade
{
    private static DataManager? _dataManager;
    private static ResourceManager? _resourceManager;
    private static DownLoadManager? _downloadManager;
    private static AdManager? _adManager;
    private static AppsflyerManager? _appsFlyerManager;
    private static FaceBookManager? _faceBookManager;
    private static FireBaseManager? _fireBaseManager;
    private static LanguageManager? _languageManager;
    private static ReportDataManager? _reportDataManager;
    private static LocalNotificationManager? _localNotificationManager;
    private static SceneLoadManager? _sceneLoadManager;
    private static TimersManager? _timerManager;
    private static DataSyncManager? _dataSyncManager;
    private static AppResetDataManager? _appResetDataManager;
    private static AsyncTaskManager? _asyncTaskManager;
    private static EmailGatherManager? _emailGatherManager;
    private static EventQuestManager? _eventQuestManager;
    private static KeyEventManager? _KeyEventManager;
    private static WeekendRankManager? _WeekendRankManager;
    private static PushNotificationManager? m_pushNotificationManager;
    private static NetworkManager? m_NetWorkManager;
    private static TransferManager? m_TransferManager;
    private static ConfigManager? m_ConfigManager;
    private static ActivityManager? m_ActivityManager;
    private static AdditionalGameManager? m_AdditionalGameManager;
    private static ActivitySceneManager? m_ActivitySceneManager;

    public static AppFacade Instance { get; } = new();

    /// <summary>None before the start has made the map.</summary>
    public static LevelLoopController? levelLoopController { get; set; }

    public DataManager GetDataManager => Find(ref _dataManager, ManagerName.DataManager);
    public ResourceManager GetResourceManager => Find(ref _resourceManager, ManagerName.ResourceManager);
    public DownLoadManager GetDownloadManager => Find(ref _downloadManager, ManagerName.DownloadManager);
    public AdManager GetAdManager => Find(ref _adManager, ManagerName.AdManager);
    public AppsflyerManager GetAppsFlyerManager => Find(ref _appsFlyerManager, ManagerName.AppflyerManager);
    public FaceBookManager GetFaceBookManager => Find(ref _faceBookManager, ManagerName.FaceBookManager);
    public FireBaseManager GetFireBaseManager => Find(ref _fireBaseManager, ManagerName.FireBaseManager);
    public LanguageManager GetLanguageManager => Find(ref _languageManager, ManagerName.LanguageManager);
    public ReportDataManager GetReportDataManager => Find(ref _reportDataManager, ManagerName.ReportDataManager);
    public LocalNotificationManager GetLocalNotificationManager => Find(ref _localNotificationManager, ManagerName.LocalNotificationManager);
    public SceneLoadManager GetSceneLoadManager => Find(ref _sceneLoadManager, ManagerName.SceneLoadManager);
    public TimersManager GetTimerManager => Find(ref _timerManager, ManagerName.TimerManager);
    public DataSyncManager GetDataSyncManager => Find(ref _dataSyncManager, ManagerName.DataSyncManager);
    public AppResetDataManager GetAppResetDataManager => Find(ref _appResetDataManager, ManagerName.AppResetDataManager);
    public AsyncTaskManager GetAsyncTaskManager => Find(ref _asyncTaskManager, ManagerName.AsyncTaskManager);
    public EmailGatherManager GetEmailGatherManager => Find(ref _emailGatherManager, ManagerName.EmailGatherManager);
    public EventQuestManager GetEventQuestManager => Find(ref _eventQuestManager, ManagerName.EventQuestManager);
    public KeyEventManager GetKeyEventManager => Find(ref _KeyEventManager, ManagerName.KeyEventManager);
    public WeekendRankManager GetWeekendRankManager => Find(ref _WeekendRankManager, ManagerName.WeekendRankManager);
    public PushNotificationManager PushNotificationManager => Find(ref m_pushNotificationManager, ManagerName.PushNotificationManager);
    public NetworkManager GetNetworkManager => Find(ref m_NetWorkManager, ManagerName.NetWorkManager);
    public TransferManager GetTransferManager => Find(ref m_TransferManager, ManagerName.TransferManager);
    public ConfigManager ConfigManager => Find(ref m_ConfigManager, ManagerName.ConfigManager);
    public ActivityManager ActivityManager => Find(ref m_ActivityManager, ManagerName.ActivityManager);
    public AdditionalGameManager AdditionalGameManager => Find(ref m_AdditionalGameManager, ManagerName.AdditionalGameManager);
    public ActivitySceneManager ActivitySceneManager => Find(ref m_ActivitySceneManager, ManagerName.ActivitySceneManager);

    private T Find<T>(ref T? found, string name) where T : Component => (found.Exists() ? found : found = GetManager<T>(name))!;
}
