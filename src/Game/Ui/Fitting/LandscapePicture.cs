namespace Quillet.Game;

/// <summary>
/// The picture of a landscape, as large as the window. A wide window shows only its middle, and that much larger; for those lies
/// another picture beside it, "-wide", which nobody else reads.
/// </summary>
public sealed class LandscapePicture : Panel
{
    private const string Folder = Const.BackgroundFolder + "/", Wide = "-wide";
    /// <summary>The shape of those pictures, width by height.</summary>
    private const float Shape = 4 / 3f;

    private Picture? whole, middle;

    public LandscapePicture(string name) : base(name) => (Anchor, Fit) = (Anchor.Fill, PictureFit.Cover);

    /// <summary>Makes ready what this window will show of it.</summary>
    public static void ReadAhead(string picture) => Stage.Pictures.ReadAhead(IsWide(Stage.Screen.Size) ? Middle(picture) ?? picture : picture);

    protected override Picture? PictureFor(Vec2 size)
    {
        if (whole != Picture) (whole, middle) = (Picture, Picture is { } land && Middle(land.Name) is { } name ? name : Picture);
        // On a card in a narrow window it isn't enlarged.
        return IsWide(size) && IsWide(Stage.Screen.Size) ? middle : whole;
    }

    private static bool IsWide(Vec2 size) => size.X >= size.Y * Shape;

    /// <summary>Those from the web have none.</summary>
    private static string? Middle(string picture) =>
        picture.StartsWith(Folder, StringComparison.Ordinal)
            && Stage.Bundles.Load(Const.BackgroundFolder)?.Has(picture[Folder.Length..] + Wide) == true
            ? picture + Wide
            : null;
}
