namespace Quillet.Game;

/// <summary>Saves a picture of an area, and then shows the player how to share it.</summary>
public sealed class ButtonFBShare : Button
{
    private bool isSaving;

    /// <param name="kind">The kind of picture, for reports.</param>
    /// <param name="area">The area that is captured.</param>
    public ButtonFBShare(string kind, ShareArea area) : base(Theme.Green, "Share")
    {
        Name = "Share";
        Click = () =>
        {
            if (isSaving) return;
            isSaving = true;
            ReportDataManager.FacebookShare(kind);
            FireBaseGragh.UploadFileFirebaseStorage(area.Capture(), $"{Stage.Clock.UtcNow.ToUnixTimeSeconds()}.png", OnPictureSaved);
        };
    }

    private void OnPictureSaved(string address)
    {
        isSaving = false;
        if (address == "error") Toast.Instance?.ShowMessage("The picture couldn't be shared.");
        else DialogController.Instance?.Open(new SharedPictureDialog(new Uri(address).LocalPath));
    }
}
