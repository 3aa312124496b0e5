namespace Quillet.Engine;

/// <summary>
/// The parent of a user interface. It fills the window and defines the units for everything below it. By default, an area of
/// <see cref="ReferenceSize"/> just fits into the window, and the canvas is usually wider or higher than this area. One world unit equals 128 units
/// of the word game's canvas, or 192 units of the canvas of the other games.
/// </summary>
public class Canvas : Node
{
    public static readonly Vec2 WordGameSize = (720, 1280);
    public static readonly Vec2 SideGamesSize = (1080, 1920);
    public const float WordGameUnitsPerWorldUnit = 128;

    public Canvas(string name = "Canvas") : base(name) { }

    public Vec2 ReferenceSize { get; init; } = WordGameSize;

    /// <summary>
    /// Which side of the canvas has the length from <see cref="ReferenceSize"/>: 0 for the width, 1 for the height, or a mix of both. With null, the
    /// whole reference size fits into the window.
    /// </summary>
    public float? MatchWidthOrHeight { get; set; }

    protected override void OnActiveChanged(bool isActive)
    {
        if (isActive)
        {
            Stage.Screen.Resized += Fit;
            Fit();
        }
        else Stage.Screen.Resized -= Fit;
    }

    /// <summary>Returns the size that a canvas has in the current window.</summary>
    /// <param name="reference">The <see cref="ReferenceSize"/> of the canvas.</param>
    /// <param name="match">The <see cref="MatchWidthOrHeight"/> of the canvas.</param>
    public static Vec2 GetFittedSize(Vec2 reference, float? match)
    {
        var ratio = Stage.Screen.Size / reference;
        var pixelsPerUnit = match is { } weight
            ? MathF.Pow(2, float.Lerp(MathF.Log2(ratio.X), MathF.Log2(ratio.Y), weight))
            : Math.Min(ratio.X, ratio.Y);
        return Stage.Screen.Size / pixelsPerUnit;
    }

    private void Fit()
    {
        Size = GetFittedSize(ReferenceSize, MatchWidthOrHeight);
        // Makes the canvas as high as the camera's view. The scale is set in world units, because the canvas may be inside another one with different
        // units.
        var scale = Stage.UiCamera.RealViewHeight / Size.Y;
        WorldScale = (scale, scale);
    }
}
