using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Synchronises the saved game with the service, so that the player can continue on another computer. This happens after each win, gift and
/// purchase, and when the player returns after a minute. If another computer has a save that is ahead, or one at the same level that has
/// received a gift, the response contains it, and the player chooses which save to keep.
/// </summary>
public sealed partial class DataSyncManager : Component
{
    /// <summary>How many seconds the player waits for a response at most.</summary>
    public const float MaxTime = 5;

    private const string NoDevice = "00000000", LogPrefix = "##DataSync##";

    /// <summary>Gifts that follow each other within this time are synchronised together.</summary>
    private const float GiftSyncDelaySeconds = 1;

    /// <summary>How many seconds the game waits before it repeats a failed synchronisation. The pause doubles after each attempt.</summary>
    private const float FirstRetryPause = 5;

    /// <summary>How long the player isn't asked again to choose between two saves after closing the dialog.</summary>
    private static readonly TimeSpan PostponeDuration = TimeSpan.FromHours(1);

    private static readonly PerStage<string?> CachedDeviceId = new();
    private static readonly PerStage<bool> IsChoosingPerStage = new(), IgnoreResponsePerStage = new();

    /// <summary>The cached value of <see cref="SyncFbFullTipShown"/>. Null until the stored value has been read.</summary>
    private bool? hasShownLimitDialog;

    private Coroutine? giftSync, repeatedSync;
    private DateTimeOffset? postponedAt;

    /// <summary>The id of this computer in saved games.</summary>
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

    /// <summary>Whether the player is choosing between two saves, or is being asked to.</summary>
    public static bool IsChoosing { get => IsChoosingPerStage.Value; set => IsChoosingPerStage.Value = value; }

    /// <summary>Whether saves in responses are ignored, because the player is already choosing.</summary>
    private static bool IgnoreResponse { get => IgnoreResponsePerStage.Value; set => IgnoreResponsePerStage.Value = value; }

    /// <summary>The save from another computer that the player hasn't been offered yet.</summary>
    public SyncData? CacheWebData { get; set; }

    /// <summary>
    /// The save of this computer that was synchronised last. It is null after the player has started the game or returned to it, until the service
    /// responds: they may have played on another computer before.
    /// </summary>
    public SyncData? LastSyncData { get; private set; }

    /// <summary>Whether the player has ever replaced the save on this computer by one from another computer.</summary>
    private static bool HasReplacedSave
    {
        get => CPlayerPrefs.GetBool(PrefKeys.HasReplacedSave, false);
        set => CPlayerPrefs.SetBool(PrefKeys.HasReplacedSave, value);
    }

    /// <summary>Whether the player knows that they can only be signed in on a limited number of computers.</summary>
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

    /// <summary>The highest progress that the player knows of: they have reached it here, or chosen or declined a save with it.</summary>
    public static Progress LastSeenProgress
    {
        get => Progress.Parse(UPlayerPrefs.GetString(PrefKeys.LastSeenProgress));
        private set => UPlayerPrefs.SetString(PrefKeys.LastSeenProgress, $"{value}");
    }

    /// <summary>When this game last received a gift, as Unix time in seconds.</summary>
    public static long LastGiftTime { get => UPlayerPrefs.GetLong(PrefKeys.LastGiftTime, 0); set => UPlayerPrefs.SetLong(PrefKeys.LastGiftTime, value); }

    /// <summary>Whether there is a save from another computer that the player has to decide about.</summary>
    public bool HasPendingChoice => LastSyncData is not null && CacheWebData is { } other && IsWorthOffering(other);

    /// <summary>Whether the game should ask the player to choose now.</summary>
    public bool ShouldOfferChoice => HasPendingChoice && !IsChoosing && !IsPostponed;

    /// <summary>Whether the player hasn't reached or bought anything on this computer yet.</summary>
    public static bool HasNoProgress =>
        Data.LevelData.CurrentAbsUnlockLevel == 1 && Data.ScoreData.All_PlayerScore == 0 && Data.ShopData.PurchasedItems.Count == 0;

    /// <summary>Whether the player has closed the dialog within the last hour. The duration is absolute, in case the clock was set back.</summary>
    private bool IsPostponed => postponedAt is { } time && (Stage.Clock.UtcNow - time).Duration() < PostponeDuration;

    /// <summary>Whether nothing has changed since the last synchronisation.</summary>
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

    /// <summary>Whether there is nothing that identifies the player, so that nothing can be synchronised.</summary>
    private static bool IsPlayerUnknown => !IsFbLoggedIn() && IsDeviceIdInvalid();

    public static bool IsDeviceIdInvalid() => DeviceId is "" or NoDevice;
    public static bool IsFbLoggedIn() => FBUserID != "";

    // ---- events that start a synchronisation ----

    /// <summary>Called on the title screen, after a start or after hours away.</summary>
    public void OnAppStart() => SyncUntilSuccessful(nameof(OnAppStart));

    /// <summary>
    /// Called when the player returns after at least a minute. They may have played on another computer, and should choose before they win or
    /// receive anything here.
    /// </summary>
    public void OnAppResumed() => SyncUntilSuccessful(nameof(OnAppResumed), () => StartCoroutine(OfferWhenIdle()));

    /// <summary>Called when the map opens, where the player gets rewards. Synchronises again if the service hasn't responded yet.</summary>
    public void OnMapOpened()
    {
        if (LastSyncData is null && !HasPendingRequests) StartSync(nameof(OnMapOpened));
    }

    /// <summary>Called after a win, and whenever the player may have received something. Does nothing if the save hasn't changed.</summary>
    public void OnCompleteLevel()
    {
        if (!IsSynced) StartSync(nameof(OnCompleteLevel));
    }

    /// <summary>Called when the player has taken the daily gift.</summary>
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

    /// <summary>
    /// Synchronises gifts that the player receives outside of levels. This doesn't wait for the next win, because the player may continue on another
    /// computer before that.
    /// </summary>
    private void OnRewarded(PropStatisticsData.RewardLocation location)
    {
        // Rewards within a level are synchronised with the win, and purchases by an event of their own.
        var isSyncedElsewhere = location is PropStatisticsData.RewardLocation.coin_word or PropStatisticsData.RewardLocation.daily_game_catch
            or PropStatisticsData.RewardLocation.buy;
        if (isSyncedElsewhere) return;
        // Always later than the gifts that are already known, even if a clock was wrong.
        LastGiftTime = Math.Max(Stage.Clock.UtcNow.ToUnixTimeSeconds(), Math.Max(LastGiftTime, LastSeenProgress.LastGiftTime) + 1);
        giftSync?.Stop();
        giftSync = StartCoroutine(SyncGifts());
    }

    private IEnumerator<Wait> SyncGifts()
    {
        yield return Wait.Seconds(GiftSyncDelaySeconds);
        // With two requests at once, the older save could arrive last.
        yield return Wait.Until(() => !HasPendingRequests);
        OnCompleteLevel();
    }

    /// <summary>Starts a synchronisation that is repeated until the service responds, because the computer may not be online yet.</summary>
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
        if (!IsChoosing) IgnoreResponse = false;
        var choiceAtRequest = choiceNumber;
        DoSyncData((offeredSave, _, isOverLimit) =>
        {
            if (offeredSave is null) Data.PlayerData.IsUserSyncDataDone = true;
            if (!IgnoreResponse && choiceAtRequest == choiceNumber) CacheWebData = offeredSave;
            // "Synchronised during the game. The online save is ahead: … There are too many computers: …"
            KeelLog.Log.Info($"{LogPrefix}游戏内同步完成 线上记录更高={offeredSave is not null} FB绑定超限制={isOverLimit}");
            onSynced?.Invoke();
        }, static (code, error) =>
        {
            // "The synchronisation during the game has failed"
            KeelLog.Log.Info($"{LogPrefix}游戏内同步失败 code={code} 内容：{error}");
        });
    }

    // ---- asking the player ----

    /// <summary>
    /// Offers the choice between two saves when the map of a puzzle game opens. The main map (<see cref="ArrivalPopups"/>) and the levels offer it
    /// themselves.
    /// </summary>
    private void OnSceneChanged()
    {
        KeelLog.Log.Info(LogPrefix + nameof(OnSceneChanged));
        var scene = Stage.Scenes.Active;
        if (scene != SceneNames.Map && Puzzle.FindByScene(scene)?.Map == scene) StartCoroutine(OfferWhenIdle());
    }

    /// <summary>
    /// Waits until the player has finished dragging and nothing covers the scene. The choice isn't offered during the win of a level, nor in a
    /// level of the puzzle games, where the time is running.
    /// </summary>
    private IEnumerator<Wait> OfferWhenIdle()
    {
        yield return Wait.Until(static () => !Stage.Input.IsPointerHeld && StaticUI.Instance is { IsSceneCovered: false } screen
            && (screen.isWinDialogShowing || !screen.HasSomethingShow()));
        var isPlayingSideGame = AppFacade.Instance.AdditionalGameManager.CurrentRun is { IsPlaying: true };
        if (!isPlayingSideGame && !StaticUI.Instance.HasSomethingShow()) TryOfferChoice();
    }

    /// <summary>Asks the player to choose if there is something to choose from and no dialog is open. Returns whether they were asked.</summary>
    public bool TryOfferChoice() => ShouldOfferChoice && !AppFacade.Instance.GetSceneLoadManager.IsChangingScene
        && DialogController.Instance is { Current: null } && PromptForChoice();

    /// <summary>
    /// Asks the player to choose if there is something to choose from. Returns whether they were asked. Called before the player gets something
    /// that is given only once, because it would be lost if they then replaced this save.
    /// </summary>
    public bool PromptForChoice()
    {
        if (!HasPendingChoice || IsChoosing || DialogController.Instance is not { } dialogs) return false;
        IsChoosing = true;
        IgnoreResponse = true;
        KeelLog.Log.Info(LogPrefix + "ShowUserChooseDialog after scene changed");
        dialogs.ShowDialog(DialogType.TipSyncDataChooseDialog, DialogShow.OVER_CURRENT);
        return true;
    }

    public void ShowUserChooseDialog(SyncData onlineData) => ShowChoiceDialog(onlineData, DialogShow.OVER_CURRENT);

    public void ShowCacheWebDataChoose()
    {
        if (CacheWebData is { } cached) ShowChoiceDialog(cached, DialogShow.REPLACE_CURRENT);
    }

    /// <summary>Called when the dialog with the two saves opens.</summary>
    public void BeginChoice()
    {
        IsChoosing = true;
        IgnoreResponse = true;
        CacheWebData = null;
    }

    /// <summary>Called when a dialog was closed without a choice, by the player or with its scene. The player is asked again later.</summary>
    public void CancelChoice(SyncData? onlineData)
    {
        IsChoosing = false;
        CacheWebData = onlineData;
    }

    /// <summary>Called when the player has closed the dialog that asks them to compare the two saves.</summary>
    public void PostponeChoice() => postponedAt = Stage.Clock.UtcNow;

    private static void ShowChoiceDialog(SyncData onlineData, DialogShow option) => DialogController.Instance?.ShowDialog(
        DialogType.ChooseSyncDataDialog, option,
        SaveChoiceDialog.CreateParams(onlineData, GetLocalSyncData()));

    // ---- after the choice ----

    /// <summary>Replaces the save on this computer by the one from another computer. The game then starts again on the title screen.</summary>
    public void Accept(SyncData onlineData)
    {
        onlineData.ApplyToGame();
        StoreChoice(onlineData, useCloud: true);
        HasReplacedSave = true;
        ReportDataManager.UseCloudSyncData();
        Player.IsUserSyncCloudData = true;
        if (Player.FbLogined) Data.ProcessData.DoFbLoginDialogShowQueueFinish = true;
        AppResetDataManager.ResetData();
    }

    /// <summary>Keeps the save on this computer.</summary>
    public void Decline(SyncData onlineData) => StoreChoice(onlineData, useCloud: false);

    /// <summary>Stores the choice. The other save isn't offered again until it has more progress.</summary>
    private void StoreChoice(SyncData onlineData, bool useCloud)
    {
        LastSeenProgress = onlineData.Progress;
        UploadLocal(useCloud, static (_, _) => IsChoosing = false);
    }

    /// <summary>Called when the service has stored a save from here, so that the player knows its progress.</summary>
    private static void UpdateLastSeenProgress(SyncData stored)
    {
        if (stored.Progress.CompareTo(LastSeenProgress) > 0) LastSeenProgress = stored.Progress;
    }

    /// <summary>Whether the player should still be asked about another save. They may know its progress already, or have overtaken it here.</summary>
    private static bool IsWorthOffering(SyncData other)
    {
        if (other.Progress.CompareTo(LastSeenProgress) <= 0) return false;
        var ownProgress = new Progress(Data.LevelData.CurrentAbsUnlockLevel, Data.ScoreData.All_PlayerScore, LastSeenProgress.LastGiftTime);
        return other.MustChoose || other.Progress.CompareTo(ownProgress) > 0;
    }
}
