namespace Quillet.Engine;

/// <summary>
/// The point or area of the parent to which a node is attached, in fractions of the parent's size, counted from its lower left corner. If the two
/// corners differ, the node stretches with the parent, and <see cref="Node.Size"/> is added to the stretched size.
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

    /// <summary>Stretches over the whole parent.</summary>
    public static readonly Anchor Fill = new((0, 0), (1, 1));

    // These anchors stretch over the parent's width only.
    public static readonly Anchor TopRow = new((0, 1), (1, 1));
    public static readonly Anchor MiddleRow = new((0, 0.5f), (1, 0.5f));
    public static readonly Anchor BottomRow = new((0, 0), (1, 0));

    public static Anchor At(float x, float y) => new((x, y), (x, y));
}
