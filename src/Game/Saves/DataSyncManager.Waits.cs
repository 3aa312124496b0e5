using Quillet.Service;

namespace Quillet.Game;

// Where the player waits for the answer: after the title's button, and after signing in.
public sealed partial class DataSyncManager
{
    private const int SaveInLine = 0, GiftInLine = 1;

    private WaitDialog? wait;
    private Coroutine? limit;

    /// <summary>Whether the player has asked once by the title's button, and that has ended.</summary>
    public bool StartSyncOver { get; private set; }
    /// <summary>Whether an answer to that button would come too late.</summary>
    public bool isAppStartWaitTimeOut { get; private set; }
    /// <summary>Whether one to the question after signing in would.</summary>
    public bool isFbLoginWaitTimeOut { get; private set; }

    private static PlayerData Player => Data.PlayerData;

    public void ShowWait()
    {
        wait = wait.OrNull() ?? DialogController.instance?.GetDialog(DialogType.WaitDialog) as WaitDialog;
        wait?.StartWait(LanguageManager.Get("Fb_Wait_Sync_Des"));
    }

    public void EndWait()
    {
        limit?.Stop();
        wait.OrNull()?.EndWait();
        (wait, limit) = (null, null);
    }

    public bool IsWaitEnd() => !wait.Exists();

    public static void SyncFailToast() => Toast.instance?.ShowMessage(LanguageManager.Get("Sync_Data_Conn_Fail"), 3, ToastPositionEnum.verylow);
    public static void NoFbGiftToast() => Toast.instance?.ShowMessage(LanguageManager.Get("FB_ConnectTip_Des5"), 3, ToastPositionEnum.verylow);

    // ---- the title's button ----

    /// <param name="OnEndWait">Called once it is known how it ended.</param>
    public void OnSyncBtnClick(Action OnEndWait)
    {
        KeelLog.Log.Info(Tag + nameof(OnSyncBtnClick));
        var waits = HasPendingChoice;
        if (waits) ShowCacheWebDataChoose();
        if (waits || IsUnknown)
        {
            OnEndWait();
            return;
        }
        isAppStartWaitTimeOut = false;
        BeginWait(() =>
        {
            isAppStartWaitTimeOut = true;
            SyncFailToast();
            End();
        });
        DoSyncData((webData, _, _) =>
        {
            if (isAppStartWaitTimeOut) return;
            CacheWebData = null;
            EndWait();
            if (webData is null) Player.IsUserSyncDataDone = true;
            End();
            if (webData is not null) ShowUserChooseDialog(webData);
        }, (code, _) =>
        {
            if (isAppStartWaitTimeOut) return;
            EndWait();
            if (code == Unreadable) SyncFailToast();
            End();
        });

        void End()
        {
            OnEndWait();
            StartSyncOver = true;
        }
    }

    // ---- after signing in ----

    /// <summary>Who the player is comes after that. One login asks once.</summary>
    private void OnFBLogined()
    {
        KeelLog.Log.Info(Tag + "OnFBLogined and wait get user info");
        if (IsFbLoggedIn())
        {
            Tasks.OnAsyncTaskDone(AsyncTaskManager.FbLoginDialogShowQueue, SaveInLine);
            return;
        }
        // Whoever that is, they have chosen nothing yet.
        LastSeenProgress = default;
        choices++;
        isFbLoginWaitTimeOut = false;
        BeginWait(() =>
        {
            isFbLoginWaitTimeOut = true;
            KeelLog.Log.Info("登录奖励 sync time out, will show");
            Tasks.OnAsyncTaskFail(AsyncTaskManager.FbLoginDialogShowQueue, SaveInLine);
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
            if (isFbLoginWaitTimeOut) return;
            EndWait();
            KeelLog.Log.Info("登录奖励 sync error " + error);
            Tasks.OnAsyncTaskFail(AsyncTaskManager.FbLoginDialogShowQueue, SaveInLine);
        });
    }

    private void OnLoginSynced(SyncData? webData, bool isFirstFbBind, bool isFbBindFull)
    {
        if (isFbLoginWaitTimeOut)
        {
            // It is offered at the next occasion.
            CacheWebData = webData;
            return;
        }
        CacheWebData = null;
        EndWait();
        if (webData is null) Player.IsUserSyncDataDone = true;
        if (!isFirstFbBind && !Player.FbLoginGiftClaimed) RefuseGift();
        if (webData is not null) ShowUserChooseDialog(webData);
        else if (isFirstFbBind)
        {
            KeelLog.Log.Info("登录奖励 first time login facebook");
            Tasks.OnAsyncTaskDone(AsyncTaskManager.FbLoginDialogShowQueue, SaveInLine);
        }
    }

    /// <summary>The player got it when they first signed in, on another computer.</summary>
    private static void RefuseGift()
    {
        KeelLog.Log.Info("登录奖励 not first time, no gift");
        Player.FbLoginGiftClaimed = true;
        Tasks.OnAsyncTaskDone(AsyncTaskManager.FbLoginDialogShowQueue, GiftInLine);
        NoFbGiftToast();
    }

    /// <param name="tooLong">Called when there was no answer in time.</param>
    private void BeginWait(Action tooLong)
    {
        ShowWait();
        limit?.Stop();
        limit = After(MaxTime, () =>
        {
            EndWait();
            KeelLog.Log.Info(Tag + "get web sync data time out");
            tooLong();
        });
    }
}
