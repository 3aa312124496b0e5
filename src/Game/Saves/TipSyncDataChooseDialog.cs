namespace Quillet.Game;

/// <summary>Informs the player that there is a saved game from another computer, and offers to compare the two. If closed, it opens again later.</summary>
public sealed class TipSyncDataChooseDialog : Dialog
{
    private static DataSyncManager SyncManager => AppFacade.Instance.GetDataSyncManager;

    public void OnCompareClick()
    {
        PlayButton();
        // There may no longer be another saved game to compare.
        if (SyncManager.CacheWebData is null) Close();
        else SyncManager.ShowCacheWebDataChoose();
    }

    public override void CloseButton()
    {
        SyncManager.PostponeChoice();
        Close();
    }

    protected override Node CreateView() => new Card("Your other computer", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-cloud", Size = (130, 130) },
            new Paragraph("You've played there too. First, choose which game to continue."),
            new Button(Theme.Green, "Compare") { Name = "Compare", Click = OnCompareClick },
        ],
    };

    protected override void OnClosed() => SyncManager.CancelChoice(SyncManager.CacheWebData);

    // When the scene changes, the dialog is destroyed without being closed first.
    protected override void OnDialogDestroy()
    {
        if (IsOpen) OnClosed();
    }
}
