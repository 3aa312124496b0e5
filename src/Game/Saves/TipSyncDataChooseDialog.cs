namespace Quillet.Game;

/// <summary>Tells that there is something new on another computer. Whoever doesn't want to know now is told again later.</summary>
public sealed class TipSyncDataChooseDialog : Dialog
{
    private static DataSyncManager Saves => AppFacade.Instance.GetDataSyncManager;

    public void ShowChooseDialog()
    {
        PlayButton();
        // The player can have chosen meanwhile.
        if (Saves.CacheWebData is null) Close();
        else Saves.ShowCacheWebDataChoose();
    }

    public override void CloseButton()
    {
        Saves.PostponeChoice();
        Close();
    }

    protected override Node CreateView() => new Card("Your other computer", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-cloud", Size = (130, 130) },
            new Paragraph("You've played there too. First, choose which game to continue."),
            new Button(Theme.Green, "Compare") { Name = "Compare", Click = ShowChooseDialog },
        ],
    };

    protected override void OnClosed() => Saves.CancelChoice(Saves.CacheWebData);

    // It can come while the player is leaving.
    protected override void OnDialogDestroy()
    {
        if (IsOpen) OnClosed();
    }
}
