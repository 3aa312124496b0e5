namespace Quillet.Engine;

/// <summary>
/// The surface that widgets lie on. It fills the window: at least its reference size in both directions, more on
/// the longer side. 128 units of the word game's canvas are one world unit, or 192 of the other games'.
/// </summary>
public class Canvas : Node
{
    public static readonly Vec2 WordGameSize = (720, 1280);
    public static readonly Vec2 SideGamesSize = (1080, 1920);
    public const float WordGameUnitsPerWorldUnit = 128;

    public Canvas(string name = "Canvas") : base(name) { }

    public Vec2 ReferenceSize { get; init; } = WordGameSize;

    /// <summary>Which side of the window keeps the reference's length: 0 its width, 1 its height; null the scarcer one.</summary>
    public float? MatchWidthOrHeight { get; set; }

    protected override void OnActiveChanged(bool alive)
    {
        if (alive)
        {
            Stage.Screen.Resized += Fit;
            Fit();
        }
        else Stage.Screen.Resized -= Fit;
    }

    /// <summary>How many units of a reference fit into the window.</summary>
    public static Vec2 GetFittedSize(Vec2 reference, float? match)
    {
        var ratio = Stage.Screen.Size / reference;
        var scale = match is { } m
            ? MathF.Pow(2, float.Lerp(MathF.Log2(ratio.X), MathF.Log2(ratio.Y), m))
            : Math.Min(ratio.X, ratio.Y);
        return Stage.Screen.Size / scale;
    }

    private void Fit()
    {
        Size = GetFittedSize(ReferenceSize, MatchWidthOrHeight);
        // Whatever its own units and those of a canvas around it, it covers what the camera of the widgets sees.
        var scale = Stage.UiCamera.RealViewHeight / Size.Y;
        WorldScale = (scale, scale);
    }
}
