/*
 * Shows the online and the local save side by side, each told whether it is ahead of the other.
 * Neither button changes a save: both hand the two saves and the player's choice to the
 * confirmation dialog, which carries the choice out, or brings this dialog back with the same
 * saves if it is closed.
 */
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Lets the player choose between the saved games of two computers. The dialog can't be closed without a choice.</summary>
public sealed class ChooseSyncDataDialog : SaveChoiceDialog
{
    private readonly SaveView onlineView = new("Web", "Other computer"), localView = new("Local", "This computer");

    public ChooseSyncDataDialog() => canClose = false;

    protected override Node CreateView() => new Card("Two saved games", Theme.Blue)
    {
        Spacing = 46,
        Children = [
            new Paragraph("Which one would you like to keep?") { TextSize = Theme.Small + 2 },
            new Row { FitWidth = true, FitHeight = true, Spacing = 14, Children = [onlineView, localView] },
            new ButtonRow(
                new Button(Theme.Blue, "Take it") { Name = "UseWeb", Click = OnOnlineClick },
                new Button(Theme.Green, "Keep it") { Name = "UseLocal", Click = OnLocalClick }),
        ],
    };

    protected override void ShowSaves(SyncData online, SyncData local)
    {
        onlineView.Show(online, XUtils.TimeStampToDateTime(online.SyncDateTime), online.IsAheadOf(local));
        // The local save describes the game on this computer, so it is shown with the current time
        // instead of a stored one.
        localView.Show(local, Stage.Clock.Now, local.IsAheadOf(online));
    }

    private void OnOnlineClick() => AskForConfirmation(useOnlineData: true);

    private void OnLocalClick() => AskForConfirmation(useOnlineData: false);

    private void AskForConfirmation(bool useOnlineData)
    {
        PlayButton();
        // Both saves go along, not just the chosen one, because the confirmation needs them to
        // return here. Without the flag it would read false and keep the local save.
        DialogController.Instance?.ShowDialog(DialogType.ChooseSyncDataTipDialog, DialogShow.REPLACE_CURRENT,
            CreateParams(onlineData, localData).putExtraBool(ChooseSyncDataTipDialog.UseOnlineKey, useOnlineData));
    }
}
