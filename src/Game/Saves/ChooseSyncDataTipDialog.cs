using Quillet.Service;

namespace Quillet.Game;

/// <summary>Shows the saved game that the player has chosen, and asks for confirmation. If the dialog is closed, the player can choose again.</summary>
public sealed class ChooseSyncDataTipDialog : SaveChoiceDialog
{
    /// <summary>The key of the dialog's parameter that says whether the player has chosen the save from another computer.</summary>
    public const string UseOnlineKey = "useOnlineData";

    private readonly SaveView chosenView = new("Chosen", "");
    private Card? card;
    private bool useOnlineData;

    private static PlayerData Player => Shortcuts.Data.PlayerData;

    public override void CloseButton()
    {
        var bothSaves = CreateParams(onlineData, localData);
        Close();
        DialogController.Instance?.ShowDialog(DialogType.ChooseSyncDataDialog, DialogShow.OVER_CURRENT, bothSaves);
    }

    public void OnConfirm()
    {
        if (onlineData is null || localData is null)
        {
            Close();
            return;
        }
        HasChosen = true;
        UPlayerPrefs.SetBool(PrefKeys.UseOnLinePData, true);
        if (useOnlineData)
        {
            SyncManager.Accept(onlineData);
            Close();
        }
        else KeepLocal(onlineData);
    }

    protected override Node CreateView() => card = new Card("Sure?", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            chosenView, new Paragraph(LanguageManager.Get("Use_Cloud_Des")) { TextSize = Theme.Small + 2 },
            new Button(Theme.Green, "Yes") { Name = "Confirm", Click = Once(OnConfirm) },
        ],
    };

    protected override void ShowSaves(SyncData online, SyncData local)
    {
        useOnlineData = dialogParams!.getExtraBool(UseOnlineKey, false);
        card!.Title = LanguageManager.Get(useOnlineData ? "Use_Cloud_Title" : "Use_Local_Title");
        chosenView.Show(useOnlineData ? online : local, date: null, isAhead: false);
    }

    private void KeepLocal(SyncData online)
    {
        SyncManager.Decline(online);
        ReportDataManager.UseLocalSyncData();
        Close();
        // In English: "Login gift"
        KeelLog.Log.Info("登录奖励 use local");
        if (Player.FbLogined) AppFacade.Instance.GetAsyncTaskManager.OnAsyncTaskDone(AsyncTaskManager.FbLoginDialogShowQueue, DataSyncManager.SaveTask);
    }
}
