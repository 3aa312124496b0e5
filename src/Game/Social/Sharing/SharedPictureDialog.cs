namespace Quillet.Game;

/// <summary>Shows where a picture lies now. Who doesn't go on from here has shared nothing.</summary>
public sealed class SharedPictureDialog(string file) : Dialog
{
    private bool shared;

    protected override Node CreateView()
    {
        var folder = new Button(Theme.Green, "Open folder")
        {
            Name = "OpenFolder",
            Click = Once(() => Share(new Uri(Path.GetDirectoryName(file)!).AbsoluteUri, "You'll find it among your pictures, under \"Quillet\".")),
        };
        // Where the picture lies on this computer is nobody's business there.
        var page = new Button(Theme.Blue, "Share page")
        {
            Name = "SharePage",
            Click = Once(() => Share(
                FireBaseConfig.ShareURL.Replace("{0}", Uri.EscapeDataString(Path.GetFileName(file))), "The picture couldn't be shared.")),
        };
        return new Card("Your picture", Theme.Blue)
        {
            Close = ClickClose, Spacing = 24,
            Children = [
                new Panel { Picture = Pictures.FromFile(file), Size = (Card.InnerWidth, (float)Card.InnerWidth * ShareArea.PictureHeight / ShareArea.PictureWidth) },
                new Paragraph("It's among your own pictures. Show it to anyone you like!") { TextSize = Theme.Small },
                FireBaseConfig.ShareURL == "" ? folder : new ButtonRow(folder, page),
            ],
        };
    }

    protected override void OnClosed()
    {
        if (!shared) Toast.instance?.ShowMessage("The picture wasn't shared.");
    }

    /// <param name="refused">What is said if no program opens it.</param>
    private void Share(string address, string refused)
    {
        shared = true;
        ExternalPrograms.Open(address, () => Toast.instance?.ShowMessage(refused), static () => Toast.instance?.ShowMessage("Your picture has been shared."));
        Close();
    }
}
