using Quillet.Service;

namespace Quillet.Game;

/// <summary>A step of the choice between two records. If it goes without one, the player is asked again.</summary>
public abstract class SaveChoiceDialog : Dialog
{
    private const float Farewell = 1;

    /// <summary>What another computer has told.</summary>
    protected SyncData? onlineData { get; private set; }
    /// <summary>How the player stands on this one.</summary>
    protected SyncData? localData { get; private set; }
    /// <summary>Whether one of them is kept.</summary>
    protected bool IsDecided { get; set; }

    protected static DataSyncManager Saves => AppFacade.Instance.GetDataSyncManager;

    /// <summary>Without both records there is nothing to choose from.</summary>
    public override void RefreshData()
    {
        onlineData = dialogParams?.getExtraObject("onlineData", null) as SyncData;
        localData = dialogParams?.getExtraObject("localData", null) as SyncData;
        if (onlineData is null || localData is null)
        {
            After(Farewell, Close);
            return;
        }
        Saves.BeginChoice();
        Fill(onlineData, localData);
    }

    protected abstract void Fill(SyncData online, SyncData local);

    protected DialogParams CreateDialogParams() => new DialogParams().putExtraObject("onlineData", onlineData).putExtraObject("localData", localData);

    protected override void OnClosed()
    {
        if (!IsDecided && onlineData is not null && localData is not null) Saves.CancelChoice(onlineData);
    }

    // It can come while the player is leaving.
    protected override void OnDialogDestroy()
    {
        if (IsOpen) OnClosed();
    }
}
