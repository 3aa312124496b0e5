namespace Quillet.Game;

/// <summary>Shows where a picture lies now. Who doesn't go on from here has shared nothing.</summary>
public sealed class SharedPictureDialog(string file) : Dialog
{
    private bool shared;

    protected override Node View()
    {
        var folder = new Button(Theme.Green, "Open folder") { Name = "OpenFolder", Click = Once(() => Share(new Uri(Path.GetDirectoryName(file)!).AbsoluteUri)) };
        // Where the picture lies on this computer is nobody's business there.
        var page = new Button(Theme.Blue, "Share page") { Name = "SharePage", Click = Once(() => Share(FireBaseConfig.ShareURL.Replace("{0}", Uri.EscapeDataString(Path.GetFileName(file))))) };
        return new Card("Your picture", Theme.Blue)
        {
            Close = ClickClose, Spacing = 24,
            Children = [
                new Panel { Picture = Pictures.FromFile(file), Size = (Card.Inside, (float)Card.Inside * ShareArea.PictureHeight / ShareArea.PictureWidth) },
                new Paragraph("It's among your own pictures. Show it to anyone you like!") { TextSize = Theme.Small },
                FireBaseConfig.ShareURL == "" ? folder : new Answers(folder, page),
            ],
        };
    }

    protected override void OnClosed()
    {
        if (!shared) Toast.instance?.ShowMessage("The picture wasn't shared.");
    }

    private void Share(string address)
    {
        shared = true;
        Programs.Open(address, static () => Toast.instance?.ShowMessage("The picture couldn't be shared."), static () => Toast.instance?.ShowMessage("Your picture has been shared."));
        Close();
    }
}
