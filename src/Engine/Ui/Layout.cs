namespace Quillet.Engine;

/// <summary>
/// Places its children by itself. It does so when one of them comes, goes or changes its size; in between, their
/// places are free for tweens. A label without a width or a height gets what its text needs.
/// </summary>
public abstract class Layout : Surface, IWidget
{
    private int seen;

    /// <summary>The room that is left free at the sides.</summary>
    public Edges Padding { get; set; }
    /// <summary>Where the children stand when there is room to spare.</summary>
    public Anchor Align { get; set; } = Anchor.Center;

    // Whether the own size follows the children's.
    public bool FitWidth { get; set; }
    public bool FitHeight { get; set; }

    /// <summary>Places the children now.</summary>
    public void Arrange()
    {
        foreach (var child in ChildList)
            if (child is Layout { Active: true } inner) inner.UpdateLayout();
        var extent = Measure() + Padding.Size;
        Size = new(FitWidth ? extent.X : Size.X, FitHeight ? extent.Y : Size.Y);
        var rect = Rect;
        var room = rect.Size - extent;
        PlaceAll(new(rect.X + Padding.Left + room.X * Align.Min.X, rect.Y + Padding.Bottom + room.Y * Align.Min.Y,
            extent.X - Padding.Size.X, extent.Y - Padding.Size.Y));
        seen = Look();
    }

    /// <summary>How much room the children take.</summary>
    protected abstract Vec2 Measure();

    /// <summary>Puts the children into a rectangle of that size.</summary>
    protected abstract void PlaceAll(Rect into);

    protected override void OnActiveChanged(bool alive)
    {
        if (!alive) return;
        Stage.Widgets.Add(this);
        Arrange();
    }

    /// <summary>Places the children now if anything has changed. Each frame ends with it.</summary>
    public void UpdateLayout()
    {
        foreach (var child in ChildList)
            if (child is Layout { Active: true } inner) inner.UpdateLayout();
        if (Look() != seen) Arrange();
    }

    /// <summary>A number that changes with all that the places hang on.</summary>
    private int Look()
    {
        var hash = new HashCode();
        hash.Add(RealSize);
        hash.Add(Padding);
        hash.Add(Align);
        AddToHash(ref hash);
        foreach (var child in ChildList)
        {
            if (!TakesRoom(child)) continue;
            hash.Add(child);
            hash.Add(GetChildSize(child));
        }
        return hash.ToHashCode();
    }

    /// <summary>The own measures that the places hang on.</summary>
    protected abstract void AddToHash(ref HashCode hash);

    protected static bool TakesRoom(Node child) => child is { Active: true, OutOfLayout: false };

    protected static Vec2 GetChildSize(Node child)
    {
        var size = child.RealSize;
        if (child is not Label label || (size.X > 0 && size.Y > 0)) return size;
        var text = label.TextExtent;
        return new(size.X > 0 ? size.X : text.X, size.Y > 0 ? size.Y : text.Y);
    }

    /// <summary>Puts a child's lower left corner at a place around the own pivot.</summary>
    protected static void PlaceAt(Node child, Vec2 corner, Vec2 size)
    {
        var (x, y) = (child.Pivot.X, child.Pivot.Y);
        if (child is Label label)
        {
            // A label without a size stands about a point, by its alignment.
            if (child.RealSize.X <= 0) x = (int)label.Align * 0.5f;
            if (child.RealSize.Y <= 0) y = label.VerticalAlign;
        }
        child.LocalPosition = corner + size * (x, y);
    }
}

/// <summary>What is left free at each side: <c>Padding = 20</c>, <c>(20, 10)</c> for the sides and top and bottom, or all four.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public Vec2 Size => new(Left + Right, Top + Bottom);

    public static implicit operator Edges(float all) => new(all, all, all, all);
    public static implicit operator Edges((float Sides, float Ends) pair) => new(pair.Sides, pair.Ends, pair.Sides, pair.Ends);
    public static implicit operator Edges((float Left, float Top, float Right, float Bottom) all) => new(all.Left, all.Top, all.Right, all.Bottom);
}
