using Quillet.Service;

namespace Quillet.Game;

/// <summary>Two records side by side. Either answer leads on, and there is no other way out.</summary>
public sealed class ChooseSyncDataDialog : SaveChoiceDialog
{
    private readonly SaveView web = new("Web", "Other computer"), local = new("Local", "This computer");

    public ChooseSyncDataDialog() => canClose = false;

    public void OnChooseOnlineData() => Choose(true);
    public void OnChooseLocalData() => Choose(false);

    protected override Node CreateView() => new Card("Two saved games", Theme.Blue)
    {
        Spacing = 46,
        Children = [
            new Paragraph("Which one would you like to keep?") { TextSize = Theme.Small + 2 },
            new Row { FitWidth = true, FitHeight = true, Spacing = 14, Children = [web, local] },
            new ButtonRow(
                new Button(Theme.Blue, "Take it") { Name = "UseWeb", Click = OnChooseOnlineData },
                new Button(Theme.Green, "Keep it") { Name = "UseLocal", Click = OnChooseLocalData }),
        ],
    };

    protected override void Fill(SyncData online, SyncData here)
    {
        web.Show(online, XUtils.TimeStampToDateTime(online.SyncDateTime), online.IsAheadOf(here));
        local.Show(here, Stage.Clock.Now, here.IsAheadOf(online));
    }

    private void Choose(bool online)
    {
        PlayButton();
        DialogController.instance?.ShowDialog(DialogType.ChooseSyncDataTipDialog, DialogShow.REPLACE_CURRENT, CreateDialogParams().putExtraBool("useOnlineData", online));
    }
}
