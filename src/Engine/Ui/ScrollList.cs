namespace Quillet.Engine;

/// <summary>
/// A list of any length. It only has nodes for the items in view, and uses them again for other items. The owner keeps the data, and fills a node in
/// <see cref="Bind"/> when its item comes into view. With more than one item per line, the list is a grid.
/// </summary>
public class ScrollList : Scroller
{
    private readonly List<(int Index, Node Node)> visibleItems = [];

    /// <summary>Hidden nodes that are used again for the next items that come into view.</summary>
    private readonly Stack<Node> unusedNodes = new();

    /// <summary>The list's size when its content was last measured. Zero means that the content must be measured again.</summary>
    private Vec2 measuredSize;

    /// <summary>The first line in view; null if the items in view must be determined again.</summary>
    private int? firstVisibleLine;

    /// <summary>The number of items. Setting it updates all visible items.</summary>
    public int Count
    {
        get;
        set
        {
            field = Math.Max(value, 0);
            Rebind();
        }
    }

    /// <summary>The height of an item in a vertical list, or its width in a horizontal one.</summary>
    public float ItemLength { get; set; } = 100;

    public int ItemsPerLine { get; set; } = 1;

    /// <summary>The space between two lines.</summary>
    public float Spacing { get; set; }

    /// <summary>
    /// The size of an item across the scroll direction, and the space between two items of the same line. If null, the items fill the whole line, with
    /// <see cref="Spacing"/> between them.
    /// </summary>
    public (float Size, float Spacing)? Across { get; set; }

    public Edges Padding { get; set; }

    /// <summary>Creates the node for an item. <see cref="Bind"/> fills it with data later.</summary>
    public Func<Node> CreateItem { get; set; } = static () => new Node();

    /// <summary>Fills a node with the data of an item. The number is the item's index.</summary>
    public Action<int, Node> Bind { get; set; } = static (_, _) => { };

    private bool IsHorizontal => Direction == ScrollDirection.Horizontal;

    /// <summary>The padding before the first line.</summary>
    private float StartPadding => IsHorizontal ? Padding.Left : Padding.Top;

    /// <summary>The distance from the start of a line to the start of the next line.</summary>
    private float LineStep => ItemLength + Spacing;

    private int LineCapacity => Math.Max(ItemsPerLine, 1);
    private int LineCount => (Count + LineCapacity - 1) / LineCapacity;

    /// <summary>The total length of all lines, without the padding.</summary>
    private float Length => Math.Max(LineCount * LineStep - Spacing, 0);

    /// <summary>Updates all visible items. Must be called when the data has changed.</summary>
    public void Rebind()
    {
        for (var i = visibleItems.Count - 1; i >= 0; i--) Recycle(i);
        firstVisibleLine = null;
        measuredSize = Vec2.Zero;
        if (!ActiveInHierarchy) return;
        OnContentPlaced();
        // If the list has become shorter, it may be scrolled beyond its end. Without this correction, it would visibly spring back.
        var validOffset = ClampOffset(Offset);
        if (!IsDragged && validOffset != Offset) Offset = validOffset;
    }

    /// <summary>Returns the node that shows an item, or null if the item isn't visible.</summary>
    public Node? FindItem(int index)
    {
        foreach (var item in visibleItems)
            if (item.Index == index) return item.Node;
        return null;
    }

    /// <summary>Scrolls until an item is in the middle of the view, or as close to it as possible.</summary>
    public void ScrollToItem(int index, float seconds = 0)
    {
        var line = index / LineCapacity;
        var itemCenter = StartPadding + line * LineStep + ItemLength / 2;
        var offset = ClampOffset(AlongMainAxis(itemCenter - GetMainAxis(RealSize) / 2));
        if (seconds > 0) ScrollTo(offset, seconds);
        else Offset = offset;
    }

    protected override void OnContentPlaced()
    {
        if (measuredSize != RealSize) MeasureContent();
        if (LineStep <= 0) return;
        var lineAtStart = (int)MathF.Floor((GetMainAxis(Offset) - StartPadding) / LineStep);
        var firstLine = Math.Clamp(lineAtStart, 0, Math.Max(LineCount - 1, 0));
        if (firstLine == firstVisibleLine) return;
        firstVisibleLine = firstLine;
        // The first and the last line may only be partly visible, so there is one more line than fits.
        var visibleLines = (int)MathF.Ceiling(GetMainAxis(RealSize) / LineStep) + 1;
        var endLine = Math.Min(firstLine + visibleLines, LineCount);
        ShowItems(firstLine * LineCapacity, Math.Min(endLine * LineCapacity, Count));
    }

    private void MeasureContent()
    {
        measuredSize = RealSize;
        firstVisibleLine = null;
        Content.Size = CreateVector(Length + GetMainAxis(Padding.Size), GetCrossAxis(RealSize));
    }

    /// <summary>Shows all items from the start index to the one before the end index.</summary>
    private void ShowItems(int start, int end)
    {
        for (var i = visibleItems.Count - 1; i >= 0; i--)
            if (visibleItems[i].Index < start || visibleItems[i].Index >= end) Recycle(i);
        for (var index = start; index < end; index++)
        {
            if (FindItem(index) is { } visibleNode) Place(visibleNode, index);
            else ShowItem(index);
        }
    }

    private void ShowItem(int index)
    {
        var node = unusedNodes.TryPop(out var unused) ? unused : Content.Add(CreateItem());
        visibleItems.Add((index, node));
        Place(node, index);
        node.Active = true;
        Bind(index, node);
    }

    private void Place(Node node, int index)
    {
        var lineLength = GetCrossAxis(RealSize) - GetCrossAxis(Padding.Size);
        var sizeToFillLine = (lineLength - Spacing * (LineCapacity - 1)) / LineCapacity;
        var (crossSize, crossSpacing) = Across ?? (sizeToFillLine, Spacing);
        var (line, indexInLine) = Math.DivRem(index, LineCapacity);
        var (left, top) = CreateVector(line * LineStep, indexInLine * (crossSize + crossSpacing));
        PlaceChild(node, (Padding.Left + left, Padding.Top + top), CreateVector(ItemLength, crossSize));
    }

    /// <summary>Returns the X or the Y of a size, whichever lies across the scroll direction.</summary>
    private float GetCrossAxis(Vec2 size) => IsHorizontal ? size.Y : size.X;

    private Vec2 CreateVector(float alongMainAxis, float alongCrossAxis) =>
        IsHorizontal ? (alongMainAxis, alongCrossAxis) : (alongCrossAxis, alongMainAxis);

    /// <summary>Hides an item, and keeps its node for another item.</summary>
    /// <param name="position">The item's index in <see cref="visibleItems"/>.</param>
    private void Recycle(int position)
    {
        var node = visibleItems[position].Node;
        visibleItems.RemoveAt(position);
        node.Active = false;
        unusedNodes.Push(node);
    }
}
