namespace Quillet.Game;

/// <summary>The title: Play leads to the map. On the first visit after a start, or after hours away, it starts what looks after the player's return.</summary>
public sealed class LoginSceneController : Component
{
    private const int OfferLoginFromDay = 2;
    private const float UploadCheckDelay = 1, TransferReportDelay = 3;

    /// <summary>Whether the offers of this start have had their turn.</summary>
    public bool isShowPromoteDialog { get; private set; }
    /// <summary>Sends the progress to the cloud; only there for who has logged in and isn't done.</summary>
    public Node? syncBtn { get; set; }

    private static PlayerData Player => Data.PlayerData;

    protected override void OnStart()
    {
        if (Data.ProcessData.FirstLoadLoginScene)
        {
            AppFacade.Instance.GetWeekendRankManager.OnStartApp();
            AppFacade.Instance.GetDataSyncManager.OnAppStart();
            _CheckToShowDialog();
        }
        // Whose computer it is may start the game after a guest, and finds that one's.
        if (PlayerFolder.IsGuest)
            Toast.instance?.ShowMessage("This is a guest's game.\n\"Sign out\" in the settings leads back.", 6, ToastPositionEnum.verylow, 30);
        updateSyncBtn();
        Data.ProcessData.FirstLoadLoginScene = false;
        EventDispatcher.AddEventListener(GlobalEvents.UserSyncDataDoneChanged, updateSyncBtn);
        CheckUploadPanel();
        After(TransferReportDelay, BQAnalyReport.UpLoadTableLogin);
    }

    public void ClickPlayButton()
    {
        if (Player.IsUserSyncCloudData)
        {
            Data.GuideData.CheckToClose();
            Player.IsUserSyncCloudData = false;
        }
        ReportDataManager.HomeGamePlay();
        ReportDataManager.NewFeatureUser();
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
    }

    public void DoSync()
    {
        AppFacade.Instance.GetDataSyncManager.OnSyncBtnClick(updateSyncBtn);
        ReportDataManager.SyncButtonClick();
    }

    public void ShowScoreDialog() => DialogController.instance?.ShowDialog(DialogType.ShareScoreDialog);

    public void updateSyncBtn() => syncBtn.OrNull()?.Active = Player.FbLogined && !Player.IsUserSyncDataDone;

    public void CheckUploadPanel() => After(UploadCheckDelay, static () => CUtils.CheckUploadPanel("Home"));

    private void _CheckToShowDialog()
    {
        if (ResourceUpdater.updated)
        {
            ResourceUpdater.updated = false;
            DialogController.instance?.ShowDialog(DialogType.UpdateDialog);
        }
        else _CheckToShowFbSignDisloag();
        if (isShowPromoteDialog) return;
        CommandBinder.DispatchBinding(GameEvent.SalePopup);
        PromoteController.Instance.ShowClaimFreeHintDialog();
        isShowPromoteDialog = true;
    }

    /// <summary>Offers to log in, from the second day on and only so many times.</summary>
    private static void _CheckToShowFbSignDisloag()
    {
        if (AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn() || Player.FbLoginGiftClaimed || Player.FbLogined) return;
        if (CUtils.GetDays() < OfferLoginFromDay || !CUtils.GetFacebookPanelCanShow())
        {
            if (!Player.IsUserSyncCloudData) return;
            KeelLog.Log.Info("fb pop up by IsUserSyncCloudData");
        }
        DialogController.instance?.ShowDialog(DialogType.FBSignIn);
    }
}
