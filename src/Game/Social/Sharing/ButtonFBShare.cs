namespace Quillet.Game;

/// <summary>Takes the picture of an area and keeps it for the player, who can then show it to others.</summary>
public sealed class ButtonFBShare : Button
{
    private bool isLoading;

    /// <param name="kind">What is shared, for the reports.</param>
    public ButtonFBShare(string kind, ShareArea share) : base(Theme.Green, "Share")
    {
        Name = "Share";
        Click = () =>
        {
            if (isLoading) return;
            isLoading = true;
            ReportDataManager.FacebookShare(kind);
            FireBaseGragh.UploadFileFirebaseStorage(share.Capture(), $"{Stage.Clock.UtcNow.ToUnixTimeSeconds()}.png", CallbackURL);
        };
    }

    private void CallbackURL(string address)
    {
        isLoading = false;
        if (address == "error") Toast.instance?.ShowMessage("The picture couldn't be shared.");
        else DialogController.instance?.Open(new SharedPictureDialog(new Uri(address).LocalPath));
    }
}
