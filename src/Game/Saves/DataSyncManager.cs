using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Keeps the player's progress at the service, so that they can go on with another computer. It tells after each win, gift and purchase
/// how far the player is. Where another computer is ahead, the answer brings its record, and the player chooses which one to keep.
/// </summary>
public sealed partial class DataSyncManager : Component
{
    /// <summary>In seconds: nobody waits longer for an answer.</summary>
    public const float MaxTime = 5;

    private const string NoDevice = "00000000", Tag = "##DataSync##";
    private const int ChoiceInLine = 1, LongAgo = 2 * 3600;

    private static readonly PerStage<string?> _deviceId = new();
    private static readonly PerStage<bool> isChoosing = new(), ignoreResponse = new();

    /// <summary>How far the record had come about which the player decided last.</summary>
    private readonly StringPrefData decided = new(PrefKeys.DeclinedSave, "");
    private int _SyncFbFullTipShown = -1;

    /// <summary>As which computer the cloud knows this one.</summary>
    public static string DeviceId
    {
        get
        {
            if (_deviceId.Value is { } known) return known;
            if (!UPlayerPrefs.HasKey(PrefKeys.DeviceId)) UPlayerPrefs.SetString(PrefKeys.DeviceId, PlatformUtil.GetDeviceId());
            return (_deviceId.Value = UPlayerPrefs.GetString(PrefKeys.DeviceId))!;
        }
        set => UPlayerPrefs.SetString(PrefKeys.DeviceId, _deviceId.Value = value);
    }

    public static string FBUserID => Data.FireBaseData.FBUserID;

    /// <summary>Whether the player chooses between two records, or is about to.</summary>
    public static bool IsChoosing { get => isChoosing.Value; set => isChoosing.Value = value; }
    /// <summary>Whether answers to earlier questions come too late for the choice.</summary>
    public static bool IgnoreResponse { get => ignoreResponse.Value; set => ignoreResponse.Value = value; }

    /// <summary>What another computer has told, until it is offered to the player.</summary>
    public SyncData? CacheWebData { get; set; }
    /// <summary>What the service took last.</summary>
    public SyncData? LastSyncData { get; private set; }

    /// <summary>Whether the player once went on with what another computer had.</summary>
    public static bool UserDevSyncChooseOver
    {
        get => CPlayerPrefs.GetBool(PrefKeys.UserDevSyncChooseOver, false);
        set => CPlayerPrefs.SetBool(PrefKeys.UserDevSyncChooseOver, value);
    }

    public bool SyncFbFullTipShown
    {
        get => (_SyncFbFullTipShown < 0 ? _SyncFbFullTipShown = UPlayerPrefs.GetInt(PrefKeys.SyncFbFullTipShown) : _SyncFbFullTipShown) > 0;
        set => UPlayerPrefs.SetInt(PrefKeys.SyncFbFullTipShown, _SyncFbFullTipShown = value ? 1 : 0);
    }

    /// <summary>Whether a record waits that is still ahead of what the player has here.</summary>
    public bool HasOffer => !IsOld && CacheWebData is { } other && (other.MustChoose || other.IsAheadOf(Data.LevelData.CurrentAbsUnlockLevel, Data.ScoreData.All_PlayerScore));
    /// <summary>Whether nothing would be lost with the game that lies here.</summary>
    public static bool IsFresh => (Data.LevelData.CurrentAbsUnlockLevel, Data.ScoreData.All_PlayerScore, Data.ShopData.PurchasedItems.Count) is (1, 0, 0);

    private bool IsTold
    {
        get
        {
            var (level, skills, money) = (Data.LevelData, Data.SkillData, Data.CurrencyData);
            return LastSyncData is { } told && (told.ClassicAbsUnlockedLevel(), told.UserScore, told.Coin) == (level.CurrentAbsUnlockLevel, Data.ScoreData.All_PlayerScore, money.CurrentBalance + money.Owed)
                && (told.Hint1, told.Hint2, told.Hint3) == (skills.NormalHintRemainCount, skills.SpecificHintRemainCount, skills.MultiHintRemainCount)
                && (told.PigLevel, told.PigMapLevel) == (Data.GoldpigData.UnlockedLevel, Data.GoldpigData.MapUnlockedLevel)
                && told.ButterflySubworldUnlockLevel!.SequenceEqual(level.ButterflyUnlockLevelDic) && told.ButterflyClaimedBox!.SequenceEqual(level.ButterflyClaimBoxDic);
        }
    }

    /// <summary>Whether the last answer is hours old, or there was none. The player can have gone on with another computer meanwhile.</summary>
    private bool IsOld => LastSyncData is not { } told || Math.Abs(Stage.Clock.UtcNow.ToUnixTimeSeconds() - told.SyncDateTime) > LongAgo;

    private static AsyncTaskManager Tasks => AppFacade.Instance.GetAsyncTaskManager;
    private static bool IsUnknown => !IsFbLoggedIn() && IsDeviceIdInvalid();

    public static bool IsDeviceIdInvalid() => DeviceId is "" or NoDevice;
    public static bool IsFbLoggedIn() => FBUserID != "";

    // ---- when the service is told ----

    /// <summary>Once a run.</summary>
    public void OnAppStart() => SyncInGame(nameof(OnAppStart));
    /// <summary>With the win, and once more when the player leaves its card, if that has brought anything.</summary>
    public void OnCompleteLevel()
    {
        if (!IsTold) SyncInGame(nameof(OnCompleteLevel));
    }

    /// <summary>A gift of the day was taken.</summary>
    public void OnDailySignClaimed() => SyncInGame(nameof(OnDailySignClaimed));

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.PurchaseRecordChanged, OnPurchaseRecordChanged);
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookLoginedSuccessful, OnFBLogined);
        EventDispatcher.AddEventListener(GlobalEvents.SceneChanged, OnSceneChanged);
    }

    private void OnPurchaseRecordChanged() => SyncInGame(nameof(OnPurchaseRecordChanged));

    private void SyncInGame(string trigger)
    {
        KeelLog.Log.Info(Tag + trigger);
        if (IsUnknown) return;
        if (!IsChoosing) IgnoreResponse = false;
        DoSyncData(InGameSyncDataResult, static (code, error) => KeelLog.Log.Info($"{Tag}游戏内同步失败 code={code} 内容：{error}"));
    }

    private void InGameSyncDataResult(SyncData? webData, bool isFirstFbBind, bool isFbBindFull)
    {
        if (webData is null) Data.PlayerData.IsUserSyncDataDone = true;
        if (!IgnoreResponse) CacheWebData = webData;
        KeelLog.Log.Info($"{Tag}游戏内同步完成 线上记录更高={webData is not null} FB绑定超限制={isFbBindFull}");
    }

    // ---- what the player is offered ----

    /// <summary>On the map when it is its turn there, and elsewhere at once. A level asks for itself.</summary>
    private void OnSceneChanged()
    {
        KeelLog.Log.Info(Tag + nameof(OnSceneChanged));
        if (Stage.Scenes.Active == SceneNames.Map)
        {
            if (IsOld && !IsAsking) SyncInGame(nameof(OnSceneChanged));
            Tasks.AddAsyncTask(AsyncTaskManager.MapSceneDialogShowQueue, new AsyncTask(ChoiceInLine, _ =>
            {
                if (!HasOffer || !Arrival.TakeWord() || !Offer()) Tasks.OnAsyncTaskDone(AsyncTaskManager.MapSceneDialogShowQueue, ChoiceInLine);
            }));
        }
        else if (Puzzle.Of(Stage.Scenes.Active) is null) Offer();
    }

    /// <summary>Tells the player that another computer is ahead. Answers whether there was anything to tell.</summary>
    public bool Offer()
    {
        if (!HasOffer || IsChoosing || DialogController.instance is not { current: null } dialogs) return false;
        IsChoosing = IgnoreResponse = true;
        KeelLog.Log.Info(Tag + "ShowUserChooseDialog after scene changed");
        dialogs.ShowDialog(DialogType.TipSyncDataChooseDialog, DialogShow.OVER_CURRENT);
        return true;
    }

    public void ShowUserChooseDialog(SyncData onlineData) => Choose(onlineData, DialogShow.OVER_CURRENT);

    public void ShowCacheWebDataChoose()
    {
        if (CacheWebData is { } cached) Choose(cached, DialogShow.REPLACE_CURRENT);
    }

    /// <summary>The player looks at two records.</summary>
    public void Begin() => (IsChoosing, IgnoreResponse, CacheWebData) = (true, true, null);

    /// <summary>The player has gone away without a choice, and is asked again at the next occasion.</summary>
    public void PutOff(SyncData? onlineData) => (IsChoosing, CacheWebData) = (false, onlineData);

    private static void Choose(SyncData onlineData, DialogShow option) => DialogController.instance?.ShowDialog(DialogType.ChooseSyncDataDialog, option,
        new DialogParams().putExtraObject("onlineData", onlineData).putExtraObject("localData", GetLocalSyncData()));

    // ---- what the player has chosen ----

    /// <summary>The player goes on with what another computer had. All of it is theirs in this frame, and the game begins again at the title.</summary>
    public void GoOnWith(SyncData onlineData)
    {
        ApplyOnlineSyncData(onlineData);
        UserDevSyncChooseOver = true;
        ReportDataManager.UseCloudSyncData();
        Player.IsUserSyncCloudData = true;
        if (Player.FbLogined) Data.ProcessData.DoFbLoginDialogShowQueueFinish = true;
        AppResetDataManager.ResetData();
    }

    public void ApplyOnlineSyncData(SyncData onlineData)
    {
        decided.Value = Place(onlineData);
        onlineData.Apply();
        UploadLocal(true, static (_, _) => IsChoosing = false);
    }

    /// <summary>The player keeps what is here. The other record isn't offered again before it has come further.</summary>
    public void Decline(SyncData onlineData)
    {
        decided.Value = Place(onlineData);
        UploadLocal(false, static (_, _) => IsChoosing = false);
    }

    private static string Place(SyncData record) => $"{record.ClassicAbsUnlockedLevel()} {record.UserScore}";

    private bool IsDecided(SyncData record) =>
        decided.Value?.Split(' ') is [var level, var score] && int.TryParse(level, out var known) && int.TryParse(score, out var points) && !record.IsAheadOf(known, points);
}
