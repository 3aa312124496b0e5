using Quillet.Service;

namespace Quillet.Game;

/// <summary>Asks once more before one record takes the place of the other. Its way out leads back to the two.</summary>
public sealed class ChooseSyncDataTipDialog : SaveChoiceDialog
{
    private readonly SaveView chosen = new("Chosen", "");
    private Card? card;
    private bool useOnlineData;

    /// <summary>What the player would go on with.</summary>
    public SyncData? Data => useOnlineData ? onlineData : localData;

    private static PlayerData Player => Shortcuts.Data.PlayerData;

    public override void CloseButton()
    {
        var records = CreateDialogParams();
        Close();
        DialogController.instance?.ShowDialog(DialogType.ChooseSyncDataDialog, DialogShow.OVER_CURRENT, records);
    }

    public void OnConfirm()
    {
        if (onlineData is null || localData is null)
        {
            Close();
            return;
        }
        IsDecided = true;
        UPlayerPrefs.SetBool(PrefKeys.UseOnLinePData, true);
        if (!useOnlineData) KeepLocal(onlineData);
        else
        {
            Saves.Accept(onlineData);
            Close();
        }
    }

    protected override Node CreateView() => card = new Card("Sure?", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            chosen, new Paragraph(LanguageManager.Get("Use_Cloud_Des")) { TextSize = Theme.Small + 2 },
            new Button(Theme.Green, "Yes") { Name = "Confirm", Click = Once(OnConfirm) },
        ],
    };

    protected override void Fill(SyncData online, SyncData local)
    {
        useOnlineData = dialogParams!.getExtraBool("useOnlineData", false);
        card!.Title = LanguageManager.Get(useOnlineData ? "Use_Cloud_Title" : "Use_Local_Title");
        chosen.Show(useOnlineData ? online : local, null, false);
    }

    private void KeepLocal(SyncData online)
    {
        Saves.Decline(online);
        ReportDataManager.UseLocalSyncData();
        Close();
        KeelLog.Log.Info("登录奖励 use local");
        if (Player.FbLogined) AppFacade.Instance.GetAsyncTaskManager.OnAsyncTaskDone(AsyncTaskManager.FbLoginDialogShowQueue, 0);
    }
}
