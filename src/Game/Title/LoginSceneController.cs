namespace Quillet.Game;

/// <summary>
/// Controls the title screen. The first time after the game was started, or after the player was away for hours, it also updates the tournament
/// and the saved game and opens the dialogs that are due.
/// </summary>
public sealed class LoginSceneController : Component
{
    private const int OfferLoginFromDay = 2;
    private const float UploadCheckDelay = 1, TransferReportDelay = 3;

    /// <summary>Whether the special offers were already triggered.</summary>
    public bool HasShownOffers { get; private set; }

    /// <summary>Uploads the player's progress. Only visible to players who are signed in and whose progress isn't uploaded yet.</summary>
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
        // The computer's owner may start the game after a guest has played, and would otherwise wonder where their own progress is.
        if (PlayerFolder.IsGuest)
            Toast.instance?.ShowMessage("This is a guest's game.\n\"Sign out\" in the settings leads back.", 6, ToastPositionEnum.verylow, 30);
        UpdateSyncButton();
        Data.ProcessData.FirstLoadLoginScene = false;
        EventDispatcher.AddEventListener(GlobalEvents.UserSyncDataDoneChanged, UpdateSyncButton);
        CheckUploadPanel();
        After(TransferReportDelay, BQAnalyReport.UpLoadTableLogin);
    }

    public void ClickPlayButton()
    {
        if (Player.IsUserSyncCloudData)
        {
            // The progress comes from another computer. Tutorials for what the player has already passed aren't shown again.
            Data.GuideData.CheckToClose();
            Player.IsUserSyncCloudData = false;
        }
        ReportDataManager.HomeGamePlay();
        ReportDataManager.NewFeatureUser();
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
    }

    public void DoSync()
    {
        AppFacade.Instance.GetDataSyncManager.OnSyncBtnClick(UpdateSyncButton);
        ReportDataManager.SyncButtonClick();
    }

    public void ShowScoreDialog() => DialogController.instance?.ShowDialog(DialogType.ShareScoreDialog);

    public void UpdateSyncButton() => syncBtn.OrNull()?.Active = Player.FbLogined && !Player.IsUserSyncDataDone;

    public void CheckUploadPanel() => After(UploadCheckDelay, static () => CUtils.CheckUploadPanel("Home"));

    private void _CheckToShowDialog()
    {
        if (ResourceUpdater.updated)
        {
            ResourceUpdater.updated = false;
            DialogController.instance?.ShowDialog(DialogType.UpdateDialog);
        }
        else _CheckToShowFbSignDisloag();
        if (HasShownOffers) return;
        CommandBinder.DispatchBinding(GameEvent.SalePopup);
        PromoteController.Instance.ShowClaimFreeHintDialog();
        HasShownOffers = true;
    }

    /// <summary>
    /// Offers the player to sign in, from the second day on and only as often as the configuration allows. These limits don't apply right after the
    /// player has taken over the progress of another computer.
    /// </summary>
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
