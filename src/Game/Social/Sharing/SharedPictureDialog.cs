namespace Quillet.Game;

/// <summary>Shows where a picture lies now. Who doesn't go there has shared nothing.</summary>
public sealed class SharedPictureDialog(string file) : Dialog
{
    private bool opened;

    protected override Node View() => new Card("Your picture", Theme.Blue)
    {
        Close = ClickClose, Spacing = 24,
        Children = [
            new Panel { Picture = Pictures.FromFile(file), Size = (Card.Inside, (float)Card.Inside * ShareArea.PictureHeight / ShareArea.PictureWidth) },
            new Paragraph("It lies among your own pictures. Show it to whom you like!") { TextSize = Theme.Small },
            new Button(Theme.Green, "Open folder") { Name = "OpenFolder", Click = Once(OpenFolder) },
        ],
    };

    protected override void OnClosed()
    {
        if (!opened) Toast.instance?.ShowMessage("Share Cancelled");
    }

    private void OpenFolder()
    {
        opened = true;
        Programs.Open(new Uri(Path.GetDirectoryName(file)!).AbsoluteUri, static () => Toast.instance?.ShowMessage("Share Failed"));
        Close();
    }
}
