using Quillet.Service;

namespace Quillet.Game;

using RewardLocation = PropStatisticsData.RewardLocation;

/// <summary>
/// Synchronises the saved game with the service, so that the player can continue on another computer. This happens after each win, gift and purchase,
/// and when the player returns after at least a minute. If the save from another computer is further ahead, or equally far with a new gift, the player
/// chooses which one to keep.
/// </summary>
public sealed partial class DataSyncManager : Component
{
    /// <summary>How long the player waits for a response before the game continues without it, in seconds.</summary>
    public const float MaxTime = 5;

    internal const string LogPrefix = "##DataSync##";

    private const string NoDevice = "00000000";

    /// <summary>How long the game waits for further gifts before it synchronises them all in one request, in seconds.</summary>
    private const float GiftSyncDelaySeconds = 1;

    /// <summary>The pause before a failed synchronisation is repeated, in seconds. It doubles after each attempt.</summary>
    private const float FirstRetryPause = 5;

    private static readonly PerStage<string?> CachedDeviceId = new();

    /// <summary>The cached value of <see cref="SyncFbFullTipShown"/>. Null until it has been read from the store.</summary>
    private bool? hasShownLimitDialog;

    private Coroutine? giftSync, repeatedSync;

    /// <summary>The id that identifies this computer in saved games.</summary>
    public static string DeviceId
    {
        get
        {
            if (CachedDeviceId.Value is { } known) return known;
            if (!UPlayerPrefs.HasKey(PrefKeys.DeviceId)) UPlayerPrefs.SetString(PrefKeys.DeviceId, PlatformUtil.GetDeviceId());
            CachedDeviceId.Value = UPlayerPrefs.GetString(PrefKeys.DeviceId);
            return CachedDeviceId.Value;
        }
        set
        {
            CachedDeviceId.Value = value;
            UPlayerPrefs.SetString(PrefKeys.DeviceId, value);
        }
    }

    public static string FBUserID => Data.FireBaseData.FBUserID;

    /// <summary>
    /// The save that this computer has synchronised last. It becomes null when the player starts the game or returns to it, because they may have
    /// played on another computer. It is set again when the service has responded.
    /// </summary>
    public SyncData? LastSyncData { get; private set; }

    /// <summary>Whether the player has been informed that the number of computers is limited.</summary>
    public bool SyncFbFullTipShown
    {
        get
        {
            hasShownLimitDialog ??= UPlayerPrefs.GetInt(PrefKeys.SyncFbFullTipShown) > 0;
            return hasShownLimitDialog.Value;
        }
        set
        {
            hasShownLimitDialog = value;
            UPlayerPrefs.SetBool(PrefKeys.SyncFbFullTipShown, value);
        }
    }

    /// <summary>The highest progress that the player has seen in any save, on this computer or when choosing between two saves.</summary>
    public static Progress LastSeenProgress
    {
        get => Progress.Parse(UPlayerPrefs.GetString(PrefKeys.LastSeenProgress));
        private set => UPlayerPrefs.SetString(PrefKeys.LastSeenProgress, $"{value}");
    }

    /// <summary>When the player last received a gift on this computer, as Unix time in seconds.</summary>
    public static long LastGiftTime { get => UPlayerPrefs.GetLong(PrefKeys.LastGiftTime, 0); set => UPlayerPrefs.SetLong(PrefKeys.LastGiftTime, value); }

    /// <summary>Whether the player hasn't won or bought anything on this computer yet.</summary>
    public static bool HasNoProgress =>
        Data.LevelData.CurrentAbsUnlockLevel == 1 && Data.ScoreData.All_PlayerScore == 0 && Data.ShopData.PurchasedItems.Count == 0;

    /// <summary>
    /// Whether the saved game hasn't changed since the last synchronisation. A change of a value that is missing here is uploaded together with the next change
    /// of one of these.
    /// </summary>
    private bool IsSynced
    {
        get
        {
            var level = Data.LevelData;
            var skills = Data.SkillData;
            var currency = Data.CurrencyData;
            return LastSyncData is { } synced
                && synced.ClassicAbsUnlockedLevel() == level.CurrentAbsUnlockLevel
                && synced.UserScore == Data.ScoreData.All_PlayerScore
                && synced.Coin == currency.CurrentBalance + currency.PendingBalance
                && synced.Hint1 == skills.NormalHintRemainCount
                && synced.Hint2 == skills.SpecificHintRemainCount
                && synced.Hint3 == skills.MultiHintRemainCount
                && synced.PigLevel == Data.GoldpigData.UnlockedLevel
                && synced.PigMapLevel == Data.GoldpigData.MapUnlockedLevel
                && synced.ButterflySubworldUnlockLevel!.SequenceEqual(level.ButterflyUnlockLevelDic)
                && synced.ButterflyClaimedBox!.SequenceEqual(level.ButterflyClaimBoxDic);
        }
    }

    private static AsyncTaskManager Tasks => AppFacade.Instance.GetAsyncTaskManager;

    /// <summary>Whether the player has no id. Nothing can be synchronised then.</summary>
    private static bool IsPlayerUnknown => !IsFbLoggedIn() && IsDeviceIdInvalid();

    public static bool IsDeviceIdInvalid() => DeviceId is "" or NoDevice;

    /// <summary>
    /// Whether the player has an id, which arrives after signing in. Unlike <see cref="FaceBookManager.IsFacebookLoggedIn"/>, this stays true after "Sign out"
    /// in the settings, because the game is still saved for the same player.
    /// </summary>
    public static bool IsFbLoggedIn() => FBUserID != "";

    // ---- events that start a synchronisation ----

    /// <summary>Called when the title screen opens: at the start of the game, or when the player returns after hours.</summary>
    public void OnAppStart() => SyncUntilSuccessful(nameof(OnAppStart));

    /// <summary>
    /// Called when the player returns to the game after at least a minute. If they have played on another computer, they should choose which save to
    /// keep before they win or receive anything here.
    /// </summary>
    public void OnAppResumed() => SyncUntilSuccessful(nameof(OnAppResumed), () => StartCoroutine(OfferChoiceWhenIdle()));

    /// <summary>Called when the map opens. Synchronises the saved game if the service hasn't responded since the start.</summary>
    public void OnMapOpened()
    {
        if (LastSyncData is null && !HasPendingRequests) StartSync(nameof(OnMapOpened));
    }

    /// <summary>Called after a won level, and when the player may have received something. Synchronises the saved game if it has changed.</summary>
    public void OnCompleteLevel()
    {
        if (!IsSynced) StartSync(nameof(OnCompleteLevel));
    }

    /// <summary>Called when the player has received the daily gift.</summary>
    public void OnDailySignClaimed() => StartSync(nameof(OnDailySignClaimed));

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.PurchaseRecordChanged, OnPurchaseRecordChanged);
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookLoginedSuccessful, OnSignedIn);
        EventDispatcher.AddEventListener(GlobalEvents.SceneChanged, OnSceneChanged);
        Data.PropStatisticsData.Rewarded += OnRewarded;
    }

    protected override void OnDestroy() => Data.PropStatisticsData.Rewarded -= OnRewarded;

    private void OnPurchaseRecordChanged() => StartSync(nameof(OnPurchaseRecordChanged));

    /// <summary>Called when the player has received a reward. Synchronises it soon, because the player may continue on another computer.</summary>
    private void OnRewarded(RewardLocation location)
    {
        // Skip purchases, and rewards within a level. The game synchronises these when the purchase is complete or the level is won.
        var isSyncedElsewhere = location is RewardLocation.coin_word or RewardLocation.daily_game_catch or RewardLocation.buy;
        if (isSyncedElsewhere) return;
        // Each gift must have a later time than the previous ones, even if the computer's clock was wrong.
        LastGiftTime = Math.Max(Stage.Clock.UtcNow.ToUnixTimeSeconds(), Math.Max(LastGiftTime, LastSeenProgress.LastGiftTime) + 1);
        giftSync?.Stop();
        giftSync = StartCoroutine(SyncGifts());
    }

    private IEnumerator<Wait> SyncGifts()
    {
        yield return Wait.Seconds(GiftSyncDelaySeconds);
        // Wait for the previous request. If there were two at once, the older save could arrive last and replace the newer one.
        yield return Wait.Until(() => !HasPendingRequests);
        OnCompleteLevel();
    }

    /// <summary>Synchronises the saved game. If this fails, for example because the computer is offline, it is repeated until it succeeds.</summary>
    private void SyncUntilSuccessful(string trigger, Action? onSynced = null)
    {
        LastSyncData = null;
        repeatedSync?.Stop();
        repeatedSync = StartCoroutine(RepeatSync(trigger, onSynced));
    }

    private IEnumerator<Wait> RepeatSync(string trigger, Action? onSynced)
    {
        for (var pause = FirstRetryPause; LastSyncData is null; pause *= 2)
        {
            StartSync(trigger, onSynced);
            yield return Wait.Until(() => !HasPendingRequests);
            yield return Wait.Seconds(pause);
        }
    }

    private void StartSync(string trigger, Action? onSynced = null)
    {
        KeelLog.Log.Info(LogPrefix + trigger);
        if (IsPlayerUnknown) return;
        if (!IsChoosing) IgnoresOfferedSave = false;
        var choiceAtRequest = choiceNumber;
        DoSyncData(OnSuccess, OnError);

        void OnSuccess(SyncResult result)
        {
            if (result.OfferedSave is null) Data.PlayerData.IsUserSyncDataDone = true;
            if (!IgnoresOfferedSave && choiceAtRequest == choiceNumber) CacheWebData = result.OfferedSave;
            // In English: "Synchronised during the game. The online save is ahead: … There are too many computers: …"
            KeelLog.Log.Info($"{LogPrefix}游戏内同步完成 线上记录更高={result.OfferedSave is not null} FB绑定超限制={result.IsOverLimit}");
            onSynced?.Invoke();
        }

        // In English: "The synchronisation during the game has failed"
        static void OnError(int code, string error) => KeelLog.Log.Info($"{LogPrefix}游戏内同步失败 code={code} 内容：{error}");
    }
}
