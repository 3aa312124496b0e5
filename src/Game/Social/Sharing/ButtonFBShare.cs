namespace Quillet.Game;

/// <summary>A button that saves a picture of a screen area, and then shows the player how to share it.</summary>
public sealed class ButtonFBShare : Button
{
    private bool isSaving;

    /// <param name="kind">The name of the kind of picture in reports.</param>
    /// <param name="area">The area of the screen that is saved as a picture.</param>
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
