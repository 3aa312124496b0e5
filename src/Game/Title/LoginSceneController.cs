namespace Quillet.Game;

/// <summary>
/// Controls the title screen. After the start, or after the player was away for hours, it also updates the tournament and the saved game, and opens
/// dialogs that are due.
/// </summary>
public sealed class LoginSceneController : Component
{
    /// <summary>The title screen doesn't offer to sign in before this day. The player's first day is day 1.</summary>
    private const int OfferSignInFromDay = 2;

    private const float UploadCheckDelay = 1;
    private const float LoginReportDelay = 3;

    /// <summary>
    /// The button that uploads the player's progress. Only visible if the player is signed in and has progress that isn't uploaded yet.
    /// </summary>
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
        // The last player may have been a guest. This message tells the owner of the computer why their own progress isn't shown.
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
            // The player's progress was loaded from another computer. Tutorials that the player has already passed aren't shown again.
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
    /// Offers the player to sign in, from the second day on and only as often as the configuration allows. These limits don't apply after progress
    /// was loaded from another computer.
    /// </summary>
    private static void OfferSignIn()
    {
        var hasEverSignedIn = AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn() || Player.FbLoginGiftClaimed || Player.FbLogined;
        if (hasEverSignedIn) return;
        var isWithinLimits = CUtils.GetDays() >= OfferSignInFromDay && CUtils.GetFacebookPanelCanShow();
        if (!isWithinLimits && !Player.IsUserSyncCloudData) return;
        if (!isWithinLimits) KeelLog.Log.Info("fb pop up by IsUserSyncCloudData");
        DialogController.Instance?.ShowDialog(DialogType.FBSignIn);
    }
}
