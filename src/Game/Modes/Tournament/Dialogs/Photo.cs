namespace Quillet.Game;

/// <summary>
/// Brings a picture from the web in place of a player's avatar. The address is what another player said, so it names no file here,
/// and nothing but a picture is taken.
/// </summary>
public sealed class Photo(string address, Panel face) : Component
{
    private const string Folder = "faces";

    protected override void OnCreate()
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var url) || url.Scheme is not ("http" or "https")) return;
        var folder = Directory.CreateDirectory(Path.Combine(UPlayerPrefs.savepath, Folder)).FullName;
        Run(XUtils.LoadPicture(address, Path.Combine(folder, XUtils.GetMD5(address)), Show, useCached: true));
    }

    private void Show(Picture picture)
    {
        face.Picture = null;
        face.Color = Color.Clear;
        face.Add(new Mask { Picture = "ui/dot", Anchor = Anchor.Fill, Children = [new Panel { Picture = picture, Fit = PictureFit.Cover, Anchor = Anchor.Fill }] });
    }
}
