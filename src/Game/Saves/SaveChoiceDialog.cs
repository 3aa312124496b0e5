using Quillet.Service;

namespace Quillet.Game;

/// <summary>Base class of the dialogs in which the player chooses between two saves. If one closes without a choice, the player is asked again.</summary>
public abstract class SaveChoiceDialog : Dialog
{
    private const string OnlineKey = "onlineData", LocalKey = "localData";

    private const float CloseDelaySeconds = 1;

    /// <summary>The save from another computer.</summary>
    protected SyncData? onlineData { get; private set; }

    /// <summary>The save on this computer.</summary>
    protected SyncData? localData { get; private set; }

    /// <summary>Whether the player has made the choice.</summary>
    protected bool HasChosen { get; set; }

    protected static DataSyncManager SyncManager => AppFacade.Instance.GetDataSyncManager;

    /// <summary>Shows the two saves. If one is missing, the dialog closes itself.</summary>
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

    /// <summary>Creates the parameters with which these dialogs are opened.</summary>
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
