namespace Quillet.Game;

/// <summary>Saves a picture of an area, and then shows the player how to share it.</summary>
public sealed class ButtonFBShare : Button
{
    private bool isLoading;

    /// <param name="kind">The kind of picture, for reports.</param>
    /// <param name="share">The area that is captured.</param>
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
