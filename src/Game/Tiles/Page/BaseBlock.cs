namespace Quillet.Game.Tiles;

/// <summary>Displays a tile. The other parts of this class move the tile, and react to taps on it.</summary>
public sealed partial class BaseBlock : Node
{
    /// <summary>
    /// Tiles that the player can't take are darkened by this amount. 0 would leave them as they are, and 1 would make them completely dark.
    /// </summary>
    public const float MASK_A = 0.65f;

    /// <summary>After the player has used a flashlight, tiles that they can't take are darkened by this amount, from 0 to 1.</summary>
    public const float MASK_FLASHLIGHT = 0.35f;

    /// <summary>
    /// In the game of pairs, tiles that lie below others are darkened by this amount, from 0 to 1. This only applies while the player isn't using
    /// the flashlight.
    /// </summary>
    public const float SlightShade = 0.16f;

    /// <summary>The scale of tiles that the player has taken out of the tray again.</summary>
    public const float recallScale = 0.8f;

    /// <summary>The scale of tiles in the tray.</summary>
    public const float selectScale = 0.94f;

    public const float FlipDuration = 37 / 120f;

    private const float ShadeDuration = 0.25f, VanishDuration = 0.3f;

    private static readonly Color ShadeColor = "#3c49a8";
    private static readonly Picture BackPicture = "tiles/back", ShadePicture = "tiles/shade", SelectionPicture = "tiles/rim";
    private static readonly Picture HintPicture = "tiles/rim-hint", HintIconPicture = $"props/{TileGamePropId.TILE_HINTNEW_ID}";
    private static readonly Vec2 HintIconSize = (44, 44);
    private static readonly Picture[] FacePictures = [.. Enumerable.Range(0, FaceDealer.FaceCount).Select(static face => (Picture)$"tiles/{face}")];

    private Tween? shadeTween, flipTween;

    public BaseBlock(Tile tile, Vec2 size, Action<BaseBlock> onTap)
    {
        Tile = tile;
        this.onTap = onTap;
        Name = $"{tile.Place?.Index}";
        Size = size;
        Touchable = true;
    }

    public Tile Tile { get; }

    /// <summary>The shape of the bright area around a tile to which a tutorial points.</summary>
    public static Picture OutlinePicture => ShadePicture;

    /// <summary>How dark the tile is, from 0 to 1.</summary>
    public float Shade { get; private set; }

    /// <summary>1 if the tile lies face up, 0 if it lies face down. With a value between them, the face shines through the back.</summary>
    public float FaceVisibility { get; set; } = 1;

    /// <summary>Whether the player has selected the tile.</summary>
    public bool IsHighlighted { get; set; }

    /// <summary>Whether a hint points at the tile.</summary>
    public bool IsHinted { get; set; }

    public static Picture GetFacePicture(int face) => FacePictures[Math.Clamp(face, 0, FacePictures.Length - 1)];

    /// <summary>Darkens or brightens the tile with an animation.</summary>
    public void ShadeTo(float shade)
    {
        if (Math.Abs(shade - Shade) < 0.001f && shadeTween is not { IsDone: false }) return;
        shadeTween?.Kill();
        shadeTween = this.TweenValue(Shade, shade, ShadeDuration, value => Shade = value);
    }

    public void SetShade(float shade)
    {
        shadeTween?.Kill();
        Shade = shade;
    }

    /// <summary>Turns the tile over.</summary>
    /// <param name="faceVisibility">1 to turn the tile face up, 0 to turn it face down.</param>
    public void FlipTo(float faceVisibility)
    {
        flipTween?.Kill();
        var oldVisibility = FaceVisibility;
        flipTween = this.TweenValue(0, 1, FlipDuration, progress =>
        {
            FaceVisibility = progress >= 0.5f ? faceVisibility : oldVisibility;
            // The tile narrows until only its edge is visible, and widens again.
            var relativeWidth = Math.Max(Math.Abs(1 - 2 * progress), 0.02f);
            Scale = (Scale.Y * relativeWidth, Scale.Y);
        }).Ease(Ease.SineInOut);
    }

    /// <summary>Shrinks the tile, and then destroys it.</summary>
    public void Vanish()
    {
        Touchable = false;
        this.ScaleTo(0, VanishDuration).Ease(Ease.BackIn).Then(Destroy);
    }

    protected override void Draw(Painter painter, Vec2 size)
    {
        var rect = Rect;
        if (FaceVisibility > 0) painter.DrawPicture(GetFacePicture(Tile.Face), rect, Color.White);
        if (FaceVisibility < 1) painter.DrawPicture(BackPicture, rect, Color.White.Fade(1 - FaceVisibility));
        if (IsHighlighted) painter.DrawPicture(SelectionPicture, rect, Color.White);
        else if (IsHinted) painter.DrawPicture(HintPicture, rect, Color.White);
        if (IsHinted) DrawHintIcon(painter, rect.Max - HintIconSize / 2);
        if (Shade > 0) painter.DrawPicture(ShadePicture, rect, ShadeColor.Fade(Shade));
    }

    /// <summary>Draws a pulsating icon on a tile to which a hint points.</summary>
    private static void DrawHintIcon(Painter painter, Vec2 center)
    {
        var pulsatingScale = 1.1f + 0.2f * MathF.Sin(Stage.Scenes.AnimationTime * 6);
        var size = HintIconSize * pulsatingScale;
        painter.DrawPicture(HintIconPicture, new(center - size / 2, size), Color.White);
    }
}
