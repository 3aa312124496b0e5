namespace Quillet.Game;

/// <summary>
/// A landscape that fills the window. Wide windows only show the middle of the picture. For them, there can be a sharper picture whose name ends in
/// "-wide".
/// </summary>
public sealed class LandscapePicture : Panel
{
    private const string Folder = Const.BackgroundFolder + "/";
    private const string WideSuffix = "-wide";

    /// <summary>A window counts as wide if its width divided by its height is at least this. The wide pictures have the same ratio.</summary>
    private const float WideRatio = 4 / 3f;

    /// <summary>The picture whose wide version is stored in <see cref="widePicture"/>.</summary>
    private Picture? normalPicture;

    private Picture? widePicture;

    public LandscapePicture(string name) : base(name)
    {
        Anchor = Anchor.Fill;
        Fit = PictureFit.Cover;
    }

    /// <summary>Loads a landscape before it is shown, in the version that the current window needs.</summary>
    public static void ReadAhead(string picture)
    {
        var widePicture = IsWide(Stage.Screen.Size) ? FindWidePicture(picture) : null;
        Stage.Pictures.ReadAhead(widePicture ?? picture);
    }

    protected override Picture? GetPicture(Vec2 size)
    {
        if (normalPicture != Picture)
        {
            normalPicture = Picture;
            widePicture = Picture is not null && FindWidePicture(Picture.Name) is { } name ? name : Picture;
        }
        // In a narrow window, even a wide panel is too small to need the sharper picture.
        return IsWide(size) && IsWide(Stage.Screen.Size) ? widePicture : normalPicture;
    }

    private static bool IsWide(Vec2 size) => size.X >= size.Y * WideRatio;

    /// <summary>Returns the name of the wide picture, or null if there is none. Downloaded landscapes don't have one.</summary>
    private static string? FindWidePicture(string picture)
    {
        if (!picture.StartsWith(Folder, StringComparison.Ordinal)) return null;
        var fileName = picture[Folder.Length..] + WideSuffix;
        return Stage.Bundles.Load(Const.BackgroundFolder)?.Has(fileName) == true ? picture + WideSuffix : null;
    }
}
