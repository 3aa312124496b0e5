namespace Quillet.Game;

/// <summary>
/// Controls the title screen. The first time after the game was started, or after the player was away for hours, it also updates the tournament
/// and the saved game and opens the dialogs that are due.
/// </summary>
public sealed class LoginSceneController : Component
{
    /// <summary>The number of the player's day from which on the title offers to sign in.</summary>
    private const int OfferSignInFromDay = 2;

    private const float UploadCheckDelay = 1, LoginReportDelay = 3;

    /// <summary>Uploads the player's progress. Only visible to players who are signed in and whose progress isn't uploaded yet.</summary>
    public Node? syncBtn { get; set; }

    private static PlayerData Player => Data.PlayerData;

    protected override void OnStart()
    {
        if (Data.ProcessData.FirstLoadLoginScene)
        {
            AppFacade.Instance.GetWeekendRankManager.OnStartApp();
            AppFacade.Instance.GetDataSyncManager.OnAppStart();
            ShowDueDialogs();
        }
        // The computer's owner may start the game after a guest has played, and would otherwise wonder where their own progress is.
        if (PlayerFolder.IsGuest)
            Toast.Instance?.ShowMessage("This is a guest's game.\n\"Sign out\" in the settings leads back.", 6, ToastPositionEnum.VeryLow, 30);
        UpdateSyncButton();
        Data.ProcessData.FirstLoadLoginScene = false;
        EventDispatcher.AddEventListener(GlobalEvents.UserSyncDataDoneChanged, UpdateSyncButton);
        After(UploadCheckDelay, static () => CUtils.CheckUploadPanel("Home"));
        After(LoginReportDelay, BQAnalyReport.UpLoadTableLogin);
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

    public void ShowScoreDialog() => DialogController.Instance?.ShowDialog(DialogType.ShareScoreDialog);

    private void UpdateSyncButton() => syncBtn.OrNull()?.Active = Player.FbLogined && !Player.IsUserSyncDataDone;

    private static void ShowDueDialogs()
    {
        if (ResourceUpdater.HasUpdated)
        {
            ResourceUpdater.HasUpdated = false;
            DialogController.Instance?.ShowDialog(DialogType.UpdateDialog);
        }
        else OfferSignIn();
        CommandBinder.DispatchBinding(GameEvent.SalePopup);
        PromoteController.Instance.ShowClaimFreeHintDialog();
    }

    /// <summary>
    /// Offers the player to sign in, from the second day on and only as often as the configuration allows. These limits don't apply right after the
    /// player has taken over the progress of another computer.
    /// </summary>
    private static void OfferSignIn()
    {
        if (AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn() || Player.FbLoginGiftClaimed || Player.FbLogined) return;
        var isWithinLimits = CUtils.GetDays() >= OfferSignInFromDay && CUtils.GetFacebookPanelCanShow();
        if (!isWithinLimits)
        {
            if (!Player.IsUserSyncCloudData) return;
            KeelLog.Log.Info("fb pop up by IsUserSyncCloudData");
        }
        DialogController.Instance?.ShowDialog(DialogType.FBSignIn);
    }
}
