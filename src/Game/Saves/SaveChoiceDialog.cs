using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Base class of the dialogs in which the player chooses between the saved games of two computers. If a dialog closes without a choice, the game asks
/// again later.
/// </summary>
public abstract class SaveChoiceDialog : Dialog
{
    private const string OnlineKey = "onlineData", LocalKey = "localData";

    private const float CloseDelaySeconds = 1;

    /// <summary>The saved game from another computer.</summary>
    protected SyncData? onlineData { get; private set; }

    /// <summary>The saved game on this computer.</summary>
    protected SyncData? localData { get; private set; }

    /// <summary>Whether the player has chosen one of the two saved games.</summary>
    protected bool HasChosen { get; set; }

    protected static DataSyncManager SyncManager => AppFacade.Instance.GetDataSyncManager;

    /// <summary>Shows both saved games. If one of them is missing, the dialog closes.</summary>
    public override void RefreshData()
    {
        onlineData = dialogParams?.getExtraObject(OnlineKey, null) as SyncData;
        localData = dialogParams?.getExtraObject(LocalKey, null) as SyncData;
        if (onlineData is null || localData is null)
        {
            After(CloseDelaySeconds, Close);
            return;
        }
        SyncManager.BeginChoice();
        ShowSaves(onlineData, localData);
    }

    /// <summary>Creates the parameters for opening one of these dialogs.</summary>
    public static DialogParams CreateParams(SyncData? online, SyncData? local) =>
        new DialogParams().putExtraObject(OnlineKey, online).putExtraObject(LocalKey, local);

    protected abstract void ShowSaves(SyncData online, SyncData local);

    protected override void OnClosed()
    {
        if (!HasChosen && onlineData is not null && localData is not null) SyncManager.CancelChoice(onlineData);
    }

    // When the scene changes, the dialog is destroyed without being closed first.
    protected override void OnDialogDestroy()
    {
        if (IsOpen) OnClosed();
    }
}
