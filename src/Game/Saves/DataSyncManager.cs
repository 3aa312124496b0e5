using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Keeps the player's progress at the service, so that they can go on with another computer. It tells after each win, gift and purchase,
/// and when the player comes back after a minute, how far they are. Where another computer is ahead, or has got something at the same place,
/// the answer brings its record, and the player chooses which one to keep.
/// </summary>
public sealed partial class DataSyncManager : Component
{
    /// <summary>In seconds: nobody waits longer for an answer.</summary>
    public const float MaxTime = 5;

    private const string NoDevice = "00000000", Tag = "##DataSync##";
    /// <summary>What is given in a row is told together.</summary>
    private const float GiftPause = 1;
    /// <summary>Where no answer comes, the service is asked again after so long, then after twice as long, and so on.</summary>
    private const float FirstPause = 5;
    /// <summary>Whoever doesn't want to know of the other game isn't told of it again for so long.</summary>
    private static readonly TimeSpan rest = TimeSpan.FromHours(1);

    private static readonly PerStage<string?> _deviceId = new();
    private static readonly PerStage<bool> isChoosing = new(), ignoreResponse = new();

    private int _SyncFbFullTipShown = -1;
    private Coroutine? telling, asking;
    private DateTimeOffset? putOff;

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
    /// <summary>
    /// What the service has answered to last.
    /// None since the player came, until it does: they can have gone on with another computer meanwhile.
    /// </summary>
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

    /// <summary>Up to where the player knows of the games on their other computers: what was told from here, or chosen or refused.</summary>
    public static Progress LastSeenProgress
    {
        get => Progress.Parse(UPlayerPrefs.GetString(PrefKeys.LastSeenProgress));
        private set => UPlayerPrefs.SetString(PrefKeys.LastSeenProgress, $"{value}");
    }

    /// <summary>See <see cref="SyncData.LastGift"/>.</summary>
    public static long LastGiftTime { get => UPlayerPrefs.GetLong(PrefKeys.LastGiftTime, 0); set => UPlayerPrefs.SetLong(PrefKeys.LastGiftTime, value); }

    /// <summary>Whether a record waits from which the player has to choose.</summary>
    public bool HasPendingChoice => LastSyncData is not null && CacheWebData is { } other && IsNews(other);
    /// <summary>Whether to speak of it unasked.</summary>
    public bool ShouldOfferChoice => HasPendingChoice && !IsChoosing && !((Stage.Clock.UtcNow - putOff)?.Duration() < rest);
    /// <summary>Whether nothing would be lost with the game that lies here.</summary>
    public static bool HasNoProgress => (Data.LevelData.CurrentAbsUnlockLevel, Data.ScoreData.All_PlayerScore, Data.ShopData.PurchasedItems.Count) is (1, 0, 0);

    private bool IsTold
    {
        get
        {
            var (level, skills, money) = (Data.LevelData, Data.SkillData, Data.CurrencyData);
            return LastSyncData is { } told
                && (told.ClassicAbsUnlockedLevel(), told.UserScore) == (level.CurrentAbsUnlockLevel, Data.ScoreData.All_PlayerScore)
                && told.Coin == money.CurrentBalance + money.PendingBalance
                && (told.Hint1, told.Hint2, told.Hint3) == (skills.NormalHintRemainCount, skills.SpecificHintRemainCount, skills.MultiHintRemainCount)
                && (told.PigLevel, told.PigMapLevel) == (Data.GoldpigData.UnlockedLevel, Data.GoldpigData.MapUnlockedLevel)
                && told.ButterflySubworldUnlockLevel!.SequenceEqual(level.ButterflyUnlockLevelDic)
                && told.ButterflyClaimedBox!.SequenceEqual(level.ButterflyClaimBoxDic);
        }
    }

    private static AsyncTaskManager Tasks => AppFacade.Instance.GetAsyncTaskManager;
    private static bool IsUnknown => !IsFbLoggedIn() && IsDeviceIdInvalid();

    public static bool IsDeviceIdInvalid() => DeviceId is "" or NoDevice;
    public static bool IsFbLoggedIn() => FBUserID != "";

    // ---- when the service is told ----

    /// <summary>At the title, with the game or after hours away.</summary>
    public void OnAppStart() => SyncAnew(nameof(OnAppStart));

    /// <summary>After a minute away the player may come from another computer. They hear of it before they win or take anything here.</summary>
    public void OnAppResumed() => SyncAnew(nameof(OnAppResumed), () => StartCoroutine(OfferSoon()));

    /// <summary>Before anything is given there. A computer wakes before its network.</summary>
    public void OnMapOpened()
    {
        if (LastSyncData is null && !HasPendingRequests) SyncInGame(nameof(OnMapOpened));
    }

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
        Data.PropStatisticsData.OnRewarded += OnRewarded;
    }

    protected override void OnDestroy() => Data.PropStatisticsData.OnRewarded -= OnRewarded;

    private void OnPurchaseRecordChanged() => SyncInGame(nameof(OnPurchaseRecordChanged));

    /// <summary>Much is given outside of a level, and the player may go on from here at another computer before the next win.</summary>
    private void OnRewarded(PropStatisticsData.RewardLocation from)
    {
        // What lies on a level's letters comes with its win, and a pack by itself.
        if (from is PropStatisticsData.RewardLocation.coin_word or PropStatisticsData.RewardLocation.daily_game_catch or PropStatisticsData.RewardLocation.buy)
            return;
        // Later than all that is known, whichever clock is wrong.
        LastGiftTime = Math.Max(Stage.Clock.UtcNow.ToUnixTimeSeconds(), Math.Max(LastGiftTime, LastSeenProgress.Gift) + 1);
        telling?.Stop();
        telling = StartCoroutine(TellOfGift());
    }

    /// <summary>One question after the other, or the service could hear the older one last.</summary>
    private IEnumerator<Wait> TellOfGift()
    {
        yield return Wait.Seconds(GiftPause);
        yield return Wait.Until(() => !HasPendingRequests);
        OnCompleteLevel();
    }

    private void SyncAnew(string trigger, Action? answered = null)
    {
        LastSyncData = null;
        asking?.Stop();
        asking = StartCoroutine(AskUntilAnswered(trigger, answered));
    }

    /// <summary>A computer wakes before its network.</summary>
    private IEnumerator<Wait> AskUntilAnswered(string trigger, Action? answered)
    {
        for (var pause = FirstPause; LastSyncData is null; pause *= 2)
        {
            SyncInGame(trigger, answered);
            yield return Wait.Until(() => !HasPendingRequests);
            yield return Wait.Seconds(pause);
        }
    }

    private void SyncInGame(string trigger, Action? answered = null)
    {
        KeelLog.Log.Info(Tag + trigger);
        if (IsUnknown) return;
        if (!IsChoosing) IgnoreResponse = false;
        var asked = choices;
        DoSyncData((webData, _, isFbBindFull) =>
        {
            if (webData is null) Data.PlayerData.IsUserSyncDataDone = true;
            if (!IgnoreResponse && asked == choices) CacheWebData = webData;
            KeelLog.Log.Info($"{Tag}游戏内同步完成 线上记录更高={webData is not null} FB绑定超限制={isFbBindFull}");
            answered?.Invoke();
        }, static (code, error) => KeelLog.Log.Info($"{Tag}游戏内同步失败 code={code} 内容：{error}"));
    }

    // ---- what the player is offered ----

    /// <summary>On the maps of gardens, nights, postcards and islands. The road's (<see cref="ArrivalPopups"/>) and each level ask by themselves.</summary>
    private void OnSceneChanged()
    {
        KeelLog.Log.Info(Tag + nameof(OnSceneChanged));
        var scene = Stage.Scenes.Active;
        if (scene != SceneNames.Map && Puzzle.FindByScene(scene)?.Map == scene) StartCoroutine(OfferSoon());
    }

    /// <summary>After a stroke, a dialog, a panel or a lesson. Not into a win, nor over a level of the puzzle games, whose clock runs.</summary>
    private IEnumerator<Wait> OfferSoon()
    {
        yield return Wait.Until(static () => !Stage.Input.IsPointerHeld && StaticUI.Instance is { IsSceneCovered: false } screen
            && (screen.isWinDialogShowing || !screen.HasSomethingShow()));
        if (AppFacade.Instance.AdditionalGameManager.CurrentRun is not { IsPlaying: true } && !StaticUI.Instance.HasSomethingShow()) TryOfferChoice();
    }

    /// <summary>Tells the player of the other computer's game, unless they are leaving. Answers whether there was anything to tell.</summary>
    public bool TryOfferChoice() => ShouldOfferChoice && !AppFacade.Instance.GetSceneLoadManager.IsChangingScene && DialogController.instance is { current: null } && PromptForChoice();

    /// <summary>
    /// For whoever gives what comes only once, since it would go with the game that goes.
    /// Answers whether the player has to choose before, and asks them.
    /// </summary>
    public bool PromptForChoice()
    {
        if (!HasPendingChoice || IsChoosing || DialogController.instance is not { } dialogs) return false;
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
    public void BeginChoice() => (IsChoosing, IgnoreResponse, CacheWebData) = (true, true, null);

    /// <summary>A question has gone without a choice: the player wants another one first, or it went with its scene. It comes again.</summary>
    public void CancelChoice(SyncData? onlineData) => (IsChoosing, CacheWebData) = (false, onlineData);

    /// <summary>The player doesn't want to know of it now.</summary>
    public void PostponeChoice() => putOff = Stage.Clock.UtcNow;

    private static void Choose(SyncData onlineData, DialogShow option) => DialogController.instance?.ShowDialog(DialogType.ChooseSyncDataDialog, option,
        new DialogParams().putExtraObject("onlineData", onlineData).putExtraObject("localData", GetLocalSyncData()));

    // ---- what the player has chosen ----

    /// <summary>The player goes on with what another computer had. All of it is theirs in this frame, and the game begins again at the title.</summary>
    public void Accept(SyncData onlineData)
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
        onlineData.Apply();
        Decide(onlineData, useCloud: true);
    }

    /// <summary>The player keeps what is here.</summary>
    public void Decline(SyncData onlineData) => Decide(onlineData, useCloud: false);

    /// <summary>The other record isn't offered again before it has come further.</summary>
    private void Decide(SyncData onlineData, bool useCloud)
    {
        LastSeenProgress = onlineData.Progress;
        UploadLocal(useCloud, static (_, _) => IsChoosing = false);
    }

    /// <summary>The service keeps this game now, so the player knows of all that was told before.</summary>
    private static void Hear(SyncData told)
    {
        if (told.Progress.CompareTo(LastSeenProgress) > 0) LastSeenProgress = told.Progress;
    }

    /// <summary>Whether there is still anything to choose from: the player can have heard of it, or gone on here.</summary>
    private static bool IsNews(SyncData other) => other.Progress.CompareTo(LastSeenProgress) > 0
        && (other.MustChoose || other.Progress.CompareTo(new(Data.LevelData.CurrentAbsUnlockLevel, Data.ScoreData.All_PlayerScore, LastSeenProgress.Gift)) > 0);
}
