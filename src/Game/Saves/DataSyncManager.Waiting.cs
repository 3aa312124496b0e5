using Quillet.Service;

namespace Quillet.Game;

// The synchronisations for which the player waits: after the button on the title screen, and after signing in.
public sealed partial class DataSyncManager
{
    /// <summary>The positions of tasks in <see cref="AsyncTaskManager.FbLoginDialogShowQueue"/>.</summary>
    private const int SaveTask = 0, GiftTask = 1;

    private WaitDialog? waitDialog;
    private Coroutine? timeout;

    /// <summary>Whether a synchronisation that was started on the title screen has ended.</summary>
    public bool HasStartSyncEnded { get; private set; }

    /// <summary>Whether the synchronisation on the title screen took too long. Its response is then ignored.</summary>
    public bool HasStartSyncTimedOut { get; private set; }

    /// <summary>Whether the synchronisation after signing in took too long.</summary>
    public bool HasLoginSyncTimedOut { get; private set; }

    private static PlayerData Player => Data.PlayerData;

    public void ShowWaitDialog()
    {
        waitDialog = waitDialog.OrNull() ?? DialogController.instance?.GetDialog(DialogType.WaitDialog) as WaitDialog;
        waitDialog?.StartWait(LanguageManager.Get("Fb_Wait_Sync_Des"));
    }

    public void CloseWaitDialog()
    {
        timeout?.Stop();
        waitDialog.OrNull()?.EndWait();
        waitDialog = null;
        timeout = null;
    }

    public bool IsWaitDialogClosed() => !waitDialog.Exists();

    public static void ShowSyncFailure() => Toast.instance?.ShowMessage(LanguageManager.Get("Sync_Data_Conn_Fail"), 3, ToastPositionEnum.verylow);
    public static void ShowNoLoginGift() => Toast.instance?.ShowMessage(LanguageManager.Get("FB_ConnectTip_Des5"), 3, ToastPositionEnum.verylow);

    // ---- the button on the title screen ----

    /// <param name="OnEndWait">Called once when the synchronisation has ended, successfully or not.</param>
    public void OnSyncBtnClick(Action OnEndWait)
    {
        KeelLog.Log.Info(Tag + nameof(OnSyncBtnClick));
        var hasPendingChoice = HasPendingChoice;
        if (hasPendingChoice) ShowCacheWebDataChoose();
        if (hasPendingChoice || IsPlayerUnknown)
        {
            OnEndWait();
            return;
        }
        HasStartSyncTimedOut = false;
        StartWaiting(() =>
        {
            HasStartSyncTimedOut = true;
            ShowSyncFailure();
            End();
        });
        DoSyncData((webData, _, _) =>
        {
            if (HasStartSyncTimedOut) return;
            CacheWebData = null;
            CloseWaitDialog();
            if (webData is null) Player.IsUserSyncDataDone = true;
            End();
            if (webData is not null) ShowUserChooseDialog(webData);
        }, (code, _) =>
        {
            if (HasStartSyncTimedOut) return;
            CloseWaitDialog();
            if (code == NoResponseCode) ShowSyncFailure();
            End();
        });

        void End()
        {
            OnEndWait();
            HasStartSyncEnded = true;
        }
    }

    // ---- after signing in ----

    /// <summary>Starts to wait for the player's id, which arrives some time after the login. The synchronisation needs it.</summary>
    private void OnFBLogined()
    {
        KeelLog.Log.Info(Tag + "OnFBLogined and wait get user info");
        if (IsFbLoggedIn())
        {
            Tasks.OnAsyncTaskDone(AsyncTaskManager.FbLoginDialogShowQueue, SaveTask);
            return;
        }
        // This can be a different player than before, who hasn't chosen anything yet.
        LastSeenProgress = default;
        choiceNumber++;
        HasLoginSyncTimedOut = false;
        StartWaiting(() =>
        {
            HasLoginSyncTimedOut = true;
            KeelLog.Log.Info("登录奖励 sync time out, will show");
            Tasks.OnAsyncTaskFail(AsyncTaskManager.FbLoginDialogShowQueue, SaveTask);
        });
        KeelLog.Log.Info(Tag + "OnFBLogined add event listener");
        EventDispatcher.RemoveEventListener(GlobalEvents.FaceBookUserInfoLoaded, OnFacebookLogin);
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookUserInfoLoaded, OnFacebookLogin);
    }

    private void OnFacebookLogin()
    {
        KeelLog.Log.Info(Tag + "OnFacebookLogin and user info ready");
        EventDispatcher.RemoveEventListener(GlobalEvents.FaceBookUserInfoLoaded, OnFacebookLogin);
        CacheWebData = null;
        DoSyncData(OnLoginSynced, (_, error) =>
        {
            if (HasLoginSyncTimedOut) return;
            CloseWaitDialog();
            KeelLog.Log.Info("登录奖励 sync error " + error);
            Tasks.OnAsyncTaskFail(AsyncTaskManager.FbLoginDialogShowQueue, SaveTask);
        });
    }

    private void OnLoginSynced(SyncData? webData, bool isFirstFbBind, bool isFbBindFull)
    {
        if (HasLoginSyncTimedOut)
        {
            // The player has already continued, and is asked at the next opportunity.
            CacheWebData = webData;
            return;
        }
        CacheWebData = null;
        CloseWaitDialog();
        if (webData is null) Player.IsUserSyncDataDone = true;
        if (!isFirstFbBind && !Player.FbLoginGiftClaimed) SkipLoginGift();
        if (webData is not null) ShowUserChooseDialog(webData);
        else if (isFirstFbBind)
        {
            KeelLog.Log.Info("登录奖励 first time login facebook");
            Tasks.OnAsyncTaskDone(AsyncTaskManager.FbLoginDialogShowQueue, SaveTask);
        }
    }

    /// <summary>Called if the player already got the gift for signing in on another computer.</summary>
    private static void SkipLoginGift()
    {
        KeelLog.Log.Info("登录奖励 not first time, no gift");
        Player.FbLoginGiftClaimed = true;
        Tasks.OnAsyncTaskDone(AsyncTaskManager.FbLoginDialogShowQueue, GiftTask);
        ShowNoLoginGift();
    }

    /// <summary>Shows the dialog that blocks the game until there is a response or the time is over.</summary>
    private void StartWaiting(Action onTimeout)
    {
        ShowWaitDialog();
        timeout?.Stop();
        timeout = After(MaxTime, () =>
        {
            CloseWaitDialog();
            KeelLog.Log.Info(Tag + "get web sync data time out");
            onTimeout();
        });
    }
}
