namespace Quillet.Engine;

/// <summary>
/// Which part of the parent's rectangle a node hangs on, as fractions from the lower left corner.
/// Where the two corners differ the node stretches with the parent, and its size is what it has beyond them.
/// </summary>
public readonly record struct Anchor(Vec2 Min, Vec2 Max)
{
    public static readonly Anchor Center = At(0.5f, 0.5f);
    public static readonly Anchor Top = At(0.5f, 1);
    public static readonly Anchor Bottom = At(0.5f, 0);
    public static readonly Anchor Left = At(0, 0.5f);
    public static readonly Anchor Right = At(1, 0.5f);
    public static readonly Anchor TopLeft = At(0, 1);
    public static readonly Anchor TopRight = At(1, 1);
    public static readonly Anchor BottomLeft = At(0, 0);
    public static readonly Anchor BottomRight = At(1, 0);

    /// <summary>The whole parent.</summary>
    public static readonly Anchor Fill = new((0, 0), (1, 1));
    /// <summary>The parent's width, at its upper, middle or lower edge.</summary>
    public static readonly Anchor TopRow = new((0, 1), (1, 1));
    public static readonly Anchor MiddleRow = new((0, 0.5f), (1, 0.5f));
    public static readonly Anchor BottomRow = new((0, 0), (1, 0));

    public static Anchor At(float x, float y) => new((x, y), (x, y));
}
