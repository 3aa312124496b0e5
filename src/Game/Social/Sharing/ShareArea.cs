using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The content of a picture that the player can share. The background is the landscape of the player's current sub-world.</summary>
public sealed class ShareArea : Node
{
    public const int PictureWidth = 640, PictureHeight = 315;

    public ShareArea(params Node[] content)
    {
        Name = "ShareArea";
        Size = (Card.InnerWidth + 40, (Card.InnerWidth + 40f) * PictureHeight / PictureWidth);
        ClipsChildren = true;
        var level = Data.LevelData;
        var place = Data.MapData?.GetReferenceResWorldLocation(level.UnlockedWorld, level.UnlockedSubWorld) ?? default;
        Add(Landscape.CreatePanel(place.PictureName));
        foreach (var part in content) Add(part);
        Add(new Caption("Quillet", Theme.Small + 2, Theme.Purple) { Anchor = BottomRight, Position = (-58, 22) });
    }

    /// <summary>Returns a picture of this area as a PNG file.</summary>
    public byte[] Capture() => Snapshots.CaptureArea(Picking.LocalToScreen(this, Rect.Min), Picking.LocalToScreen(this, Rect.Max), PictureWidth, PictureHeight);
}
