using Quillet.Service;

namespace Quillet.Game;

// Synchronises the saved game while the player waits: on the title screen, and after signing in.
public sealed partial class DataSyncManager
{
    /// <summary>
    /// After the player has signed in, several tasks run one after the other. This is the index of the task that synchronises the saved game.
    /// </summary>
    public const int SaveTask = 0;

    /// <summary>The index of the task that gives the player the gift for signing in.</summary>
    private const int GiftTask = 1;

    // In English: "Login gift"
    private const string LoginGiftLogPrefix = "登录奖励 ";

    private WaitDialog? waitDialog;
    private Coroutine? timeout;

    /// <summary>Whether the synchronisation on the title screen took too long. Its response is ignored then.</summary>
    private bool hasStartSyncTimedOut;

    /// <summary>
    /// Whether the synchronisation after signing in took too long. If its response contains another save, the player is asked later which one to
    /// keep.
    /// </summary>
    private bool hasLoginSyncTimedOut;

    /// <summary>Whether the synchronisation on the title screen has ended.</summary>
    public bool HasStartSyncEnded { get; private set; }

    private static PlayerData Player => Data.PlayerData;

    public bool IsWaitDialogClosed() => !waitDialog.Exists();

    // ---- the button on the title screen ----

    /// <summary>Called when the player clicks on the button on the title screen. Synchronises the saved game.</summary>
    /// <param name="onCompleted">Called once when the synchronisation has ended, successfully or not.</param>
    public void OnSyncBtnClick(Action onCompleted)
    {
        KeelLog.Log.Info(LogPrefix + nameof(OnSyncBtnClick));
        if (HasPendingChoice)
        {
            ShowCacheWebDataChoose();
            onCompleted();
            return;
        }
        if (IsPlayerUnknown)
        {
            onCompleted();
            return;
        }
        hasStartSyncTimedOut = false;
        StartWaiting(OnTimeout);
        DoSyncData(result => OnSynced(result.OfferedSave), (code, _) => OnError(code));

        void OnTimeout()
        {
            hasStartSyncTimedOut = true;
            ShowSyncFailure();
            End();
        }

        void OnSynced(SyncData? offeredSave)
        {
            if (hasStartSyncTimedOut) return;
            CacheWebData = null;
            CloseWaitDialog();
            if (offeredSave is null) Player.IsUserSyncDataDone = true;
            End();
            if (offeredSave is not null) ShowUserChooseDialog(offeredSave);
        }

        void OnError(int code)
        {
            if (hasStartSyncTimedOut) return;
            CloseWaitDialog();
            if (code == NoResponseCode) ShowSyncFailure();
            End();
        }

        void End()
        {
            onCompleted();
            HasStartSyncEnded = true;
        }
    }

    // ---- after signing in ----

    /// <summary>Waits for the player's id before synchronising. The id arrives some time after the player has signed in.</summary>
    private void OnSignedIn()
    {
        KeelLog.Log.Info(LogPrefix + "OnFBLogined and wait get user info");
        if (IsFbLoggedIn())
        {
            CompleteLoginTask(SaveTask);
            return;
        }
        // Forget earlier choices between saves, because a different player may have signed in.
        LastSeenProgress = default;
        choiceNumber++;
        hasLoginSyncTimedOut = false;
        StartWaiting(() =>
        {
            hasLoginSyncTimedOut = true;
            KeelLog.Log.Info(LoginGiftLogPrefix + "sync time out, will show");
            FailSaveTask();
        });
        KeelLog.Log.Info(LogPrefix + "OnFBLogined add event listener");
        EventDispatcher.RemoveEventListener(GlobalEvents.FaceBookUserInfoLoaded, OnPlayerIdReceived);
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookUserInfoLoaded, OnPlayerIdReceived);
    }

    private void OnPlayerIdReceived()
    {
        KeelLog.Log.Info(LogPrefix + "OnFacebookLogin and user info ready");
        EventDispatcher.RemoveEventListener(GlobalEvents.FaceBookUserInfoLoaded, OnPlayerIdReceived);
        CacheWebData = null;
        DoSyncData(OnLoginSynced, (_, error) =>
        {
            if (hasLoginSyncTimedOut) return;
            CloseWaitDialog();
            KeelLog.Log.Info(LoginGiftLogPrefix + "sync error " + error);
            FailSaveTask();
        });
    }

    private void OnLoginSynced(SyncResult result)
    {
        var offeredSave = result.OfferedSave;
        if (hasLoginSyncTimedOut)
        {
            // The player has stopped waiting and continued to play. Keep the other computer's save, and ask later which one to use.
            CacheWebData = offeredSave;
            return;
        }
        CacheWebData = null;
        CloseWaitDialog();
        if (offeredSave is null) Player.IsUserSyncDataDone = true;
        if (!result.IsFirstComputer && !Player.FbLoginGiftClaimed) SkipLoginGift();
        if (offeredSave is not null) ShowUserChooseDialog(offeredSave);
        else if (result.IsFirstComputer)
        {
            KeelLog.Log.Info(LoginGiftLogPrefix + "first time login facebook");
            CompleteLoginTask(SaveTask);
        }
    }

    /// <summary>Called if the player has already received the gift for signing in on another computer.</summary>
    private static void SkipLoginGift()
    {
        KeelLog.Log.Info(LoginGiftLogPrefix + "not first time, no gift");
        Player.FbLoginGiftClaimed = true;
        CompleteLoginTask(GiftTask);
        ShowToast("FB_ConnectTip_Des5");
    }

    private static void CompleteLoginTask(int task) => Tasks.OnAsyncTaskDone(AsyncTaskManager.FbLoginDialogShowQueue, task);
    private static void FailSaveTask() => Tasks.OnAsyncTaskFail(AsyncTaskManager.FbLoginDialogShowQueue, SaveTask);

    // ---- the dialog that blocks the game while the player waits ----

    /// <summary>Shows a dialog while the player waits for the service's response.</summary>
    /// <param name="onTimeout">Called if there is no response within <see cref="MaxTime"/>.</param>
    private void StartWaiting(Action onTimeout)
    {
        waitDialog = waitDialog.OrNull() ?? DialogController.Instance?.GetDialog(DialogType.WaitDialog) as WaitDialog;
        waitDialog?.StartWait(LanguageManager.Get("Fb_Wait_Sync_Des"));
        timeout?.Stop();
        timeout = After(MaxTime, () =>
        {
            CloseWaitDialog();
            KeelLog.Log.Info(LogPrefix + "get web sync data time out");
            onTimeout();
        });
    }

    private void CloseWaitDialog()
    {
        timeout?.Stop();
        waitDialog.OrNull()?.EndWait();
        waitDialog = null;
        timeout = null;
    }

    private static void ShowSyncFailure() => ShowToast("Sync_Data_Conn_Fail");
    private static void ShowToast(string textKey) => Toast.Instance?.ShowMessage(LanguageManager.Get(textKey), 3, ToastPositionEnum.VeryLow);
}
