/*
 * Holds the keys under which Facade stores managers in its dictionary. Each key must belong to one
 * manager only: AddManager returns whatever is already stored under a name, and GetManager casts
 * it to the requested type, so a shared key would cause an InvalidCastException if the types don't
 * match. A name that hasn't been registered gives null.
 */
namespace Quillet.Game;

/// <summary>The names by which <see cref="AppFacade"/> finds the managers. Some names differ from the type of their manager.</summary>
public static partial class ManagerName
{
    /// <summary>
    /// The value has an "s" that the constant's name lacks, so nameof would produce a different
    /// key.
    /// </summary>
    public const string AppflyerManager = "AppsflyerManager";
    public const string AdManager = nameof(AdManager);
    public const string DataManager = nameof(DataManager);
    public const string LanguageManager = nameof(LanguageManager);
    /// <summary>
    /// Inside this class, nameof refers to the constant, not to a type of the same name. Renaming
    /// only the type therefore leaves the key unchanged.
    /// </summary>
    public const string ReportDataManager = nameof(ReportDataManager);
    public const string DownloadManager = nameof(DownloadManager);
    public const string FireBaseManager = nameof(FireBaseManager);
    public const string FaceBookManager = nameof(FaceBookManager);
    public const string ResourceManager = nameof(ResourceManager);
    public const string LocalNotificationManager = nameof(LocalNotificationManager);
    public const string SceneLoadManager = nameof(SceneLoadManager);
    public const string AppResetDataManager = nameof(AppResetDataManager);
    public const string BusinessManager = nameof(BusinessManager);
    public const string PurchaserManager = nameof(PurchaserManager);
    public const string TimerManager = nameof(TimerManager);
    public const string DataSyncManager = nameof(DataSyncManager);
    public const string AsyncTaskManager = nameof(AsyncTaskManager);
    public const string EventQuestManager = nameof(EventQuestManager);
    public const string RetentionTaskManager = nameof(RetentionTaskManager);
    public const string EmailGatherManager = nameof(EmailGatherManager);
    public const string KeyEventManager = nameof(KeyEventManager);
    public const string WeekendRankManager = nameof(WeekendRankManager);
    public const string PushNotificationManager = nameof(PushNotificationManager);
    public const string NetWorkManager = nameof(NetWorkManager);
    public const string TransferManager = nameof(TransferManager);
    public const string UserTrackManager = nameof(UserTrackManager);
    public const string ActivityManager = nameof(ActivityManager);
    /// <summary>
    /// A separate key from ActivityManager, so both managers can be registered at once.
    /// </summary>
    public const string ActivitySceneManager = nameof(ActivitySceneManager);
    public const string AdditionalGameManager = nameof(AdditionalGameManager);
    public const string ConfigManager = nameof(ConfigManager);
}
