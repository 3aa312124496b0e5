namespace Quillet.Game;

/// <summary>
/// Shows a saved picture. The player can open its folder, or a web page where the picture can be shared. Closing the dialog counts as not sharing.
/// </summary>
public sealed class SharedPictureDialog(string file) : Dialog
{
    private bool wasShared;

    protected override Node CreateView()
    {
        var folder = new Button(Theme.Green, "Open folder")
        {
            Name = "OpenFolder",
            Click = Once(() => Share(
                ExternalPrograms.OpenFolder, Path.GetDirectoryName(file)!, "You'll find it among your pictures, under \"Quillet\".")),
        };
        // The address contains only the name of the file, not its path on this computer.
        var pageAddress = FireBaseConfig.ShareURL.Replace("{0}", Uri.EscapeDataString(Path.GetFileName(file)));
        var page = new Button(Theme.Blue, "Share page")
        {
            Name = "SharePage",
            Click = Once(() => Share(ExternalPrograms.Open, pageAddress, "The picture couldn't be shared.", "Your picture has been shared.")),
        };
        return new Card("Your picture", Theme.Blue)
        {
            Close = ClickClose, Spacing = 24,
            Children = [
                new Panel
                {
                    Picture = Pictures.FromFile(file),
                    Size = (Card.InnerWidth, (float)Card.InnerWidth * ShareArea.PictureHeight / ShareArea.PictureWidth),
                },
                new Paragraph("It's among your own pictures. Show it to anyone you like!") { TextSize = Theme.Small },
                FireBaseConfig.ShareURL == "" ? folder : new ButtonRow(folder, page),
            ],
        };
    }

    protected override void OnClosed()
    {
        if (!wasShared) Toast.Instance?.ShowMessage("The picture wasn't shared.");
    }

    /// <param name="open">Opens the folder or the web page.</param>
    /// <param name="failureMessage">The message that the player sees if no program can open it.</param>
    /// <param name="successMessage">The message that the player sees after it has opened; null for none.</param>
    private void Share(Action<string, Action, Action?> open, string address, string failureMessage, string? successMessage = null)
    {
        wasShared = true;
        open(address, () => Toast.Instance?.ShowMessage(failureMessage),
            successMessage is null ? null : () => Toast.Instance?.ShowMessage(successMessage));
        Close();
    }
}
