namespace Quillet.Engine;

/// <summary>
/// Arranges its children whenever one of them is added, removed or resized. Between these changes, tweens can move the children freely. A label
/// without a width or height takes up as much room as its text. The scale of a child isn't considered.
/// </summary>
public abstract class Layout : Surface, IWidget
{
    /// <summary>
    /// A hash of everything that matters for the arrangement, when the children were last arranged. If the hash changes, they are arranged again.
    /// </summary>
    private int arrangedHash;

    /// <summary>The free space between the edges of the layout and its children.</summary>
    public Edges Padding { get; set; }

    /// <summary>Where the children are placed if the layout is larger than all of them together.</summary>
    public Anchor Align { get; set; } = Anchor.Center;

    /// <summary>Whether the layout is always as wide as its children need.</summary>
    public bool FitWidth { get; set; }

    /// <summary>Whether the layout is always as high as its children need.</summary>
    public bool FitHeight { get; set; }

    /// <summary>Arranges the children now, even if nothing has changed.</summary>
    public void Arrange()
    {
        UpdateInnerLayouts();
        var extent = Measure() + Padding.Size;
        Size = new(FitWidth ? extent.X : Size.X, FitHeight ? extent.Y : Size.Y);
        var rect = Rect;
        var freeSpace = rect.Size - extent;
        var corner = new Vec2(rect.X + Padding.Left + freeSpace.X * Align.Min.X, rect.Y + Padding.Bottom + freeSpace.Y * Align.Min.Y);
        PlaceChildren(new Rect(corner, extent - Padding.Size));
        arrangedHash = ComputeHash();
    }

    /// <summary>Arranges the children if anything has changed. Called at the end of each frame.</summary>
    public void UpdateLayout()
    {
        UpdateInnerLayouts();
        if (ComputeHash() != arrangedHash) Arrange();
    }

    /// <summary>Returns the size that the children need together, without the padding.</summary>
    protected abstract Vec2 Measure();

    /// <summary>Places the children in an area of the size that <see cref="Measure"/> has returned.</summary>
    protected abstract void PlaceChildren(Rect area);

    /// <summary>
    /// Adds the settings of the derived class to the hash, such as the spacing. When the hash changes, the children are arranged again.
    /// </summary>
    protected abstract void AddToHash(ref HashCode hash);

    protected override void OnActiveChanged(bool isActive)
    {
        if (!isActive) return;
        Stage.Widgets.Add(this);
        Arrange();
    }

    /// <summary>Whether the layout places a child and reserves space for it.</summary>
    protected static bool IsArranged(Node child) => child is { Active: true, IgnoresLayout: false };

    /// <summary>Returns the size that the layout reserves for a child.</summary>
    protected static Vec2 GetChildSize(Node child)
    {
        var size = child.RealSize;
        if (child is not Label label || (size.X > 0 && size.Y > 0)) return size;
        var text = label.TextExtent;
        return new(size.X > 0 ? size.X : text.X, size.Y > 0 ? size.Y : text.Y);
    }

    /// <summary>Moves a child so that its lower left corner is at the given point, relative to the layout's pivot.</summary>
    protected static void PlaceAt(Node child, Vec2 corner, Vec2 size)
    {
        var pivot = child.Pivot;
        if (child is Label label)
        {
            // A label without a size places its text around the pivot, depending on the alignment.
            if (child.RealSize.X <= 0) pivot = pivot with { X = label.AlignShare };
            if (child.RealSize.Y <= 0) pivot = pivot with { Y = label.VerticalAlign };
        }
        child.LocalPosition = corner + size * pivot;
    }

    private void UpdateInnerLayouts()
    {
        foreach (var child in ChildList)
            if (child is Layout { Active: true } inner) inner.UpdateLayout();
    }

    /// <summary>Returns a hash of everything that the children's positions depend on.</summary>
    private int ComputeHash()
    {
        var hash = new HashCode();
        hash.Add(RealSize);
        hash.Add(Padding);
        hash.Add(Align);
        AddToHash(ref hash);
        foreach (var child in ChildList)
        {
            if (!IsArranged(child)) continue;
            hash.Add(child);
            hash.Add(GetChildSize(child));
        }
        return hash.ToHashCode();
    }
}

/// <summary>
/// The widths of the borders at the four sides of a rectangle. One number stands for all sides, and two numbers for left and right, top and bottom.
/// </summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public Vec2 Size => new(Left + Right, Top + Bottom);

    public static implicit operator Edges(float all) => new(all, all, all, all);
    public static implicit operator Edges((float Sides, float Ends) pair) => new(pair.Sides, pair.Ends, pair.Sides, pair.Ends);
    public static implicit operator Edges((float Left, float Top, float Right, float Bottom) all) => new(all.Left, all.Top, all.Right, all.Bottom);
}
