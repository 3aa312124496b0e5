namespace Quillet.Engine;

/// <summary>
/// A list of any length that keeps only the rows that are seen. The owner keeps the data and fills a row when it
/// comes into view. With more than one row a line it is a grid.
/// </summary>
public class ScrollList : Scroller
{
    private readonly List<(int Index, Node Node)> rows = [];
    private readonly Stack<Node> spare = new();
    private Vec2 laidFor;
    private int firstShown = -1;

    /// <summary>How many rows there are. Setting it fills those in view again.</summary>
    public int Count
    {
        get;
        set
        {
            field = Math.Max(value, 0);
            Rebind();
        }
    }

    /// <summary>How much of the way one row takes.</summary>
    public float RowSize { get; set; } = 100;
    public int PerLine { get; set; } = 1;
    public float Spacing { get; set; }
    /// <summary>How large a row is across, and what lies between two of a line; all the room there is, and the same as between lines, if left out.</summary>
    public (float Size, float Spacing)? Across { get; set; }
    public Edges Padding { get; set; }

    /// <summary>Makes an empty row.</summary>
    public Func<Node> CreateRow { get; set; } = static () => new Node();
    /// <summary>Fills a row with what stands at an index.</summary>
    public Action<int, Node> Bind { get; set; } = static (_, _) => { };

    /// <summary>Fills all rows in view again, after the data have changed.</summary>
    public void Rebind()
    {
        for (var i = rows.Count - 1; i >= 0; i--) PutAway(i);
        firstShown = -1;
        laidFor = default;
        if (!ActiveInHierarchy) return;
        OnContentPlaced();
        // A list that has become short must not roll back all the way.
        if (!Held && ClampOffset(Offset) is var inside && inside != Offset) Offset = inside;
    }

    /// <summary>The row that shows an index, if it is in view.</summary>
    public Node? FindRow(int index)
    {
        foreach (var row in rows)
            if (row.Index == index) return row.Node;
        return null;
    }

    /// <summary>Brings a row into the middle, as far as the ends allow.</summary>
    public void ScrollToRow(int index, float seconds = 0)
    {
        var place = Start + index / Lines.Per * Step + RowSize / 2 - GetMainAxis(RealSize) / 2;
        var to = ClampOffset(AlongMainAxis(place));
        if (seconds > 0) ScrollTo(to, seconds);
        else Offset = to;
    }

    private float Step => RowSize + Spacing;
    private float Start => Direction == ScrollDirection.Horizontal ? Padding.Left : Padding.Top;

    private (int Count, int Per) Lines
    {
        get
        {
            var per = Math.Max(PerLine, 1);
            return ((Count + per - 1) / per, per);
        }
    }

    protected override void OnContentPlaced()
    {
        if (laidFor != RealSize)
        {
            laidFor = RealSize;
            firstShown = -1;
            Content.Size = Direction == ScrollDirection.Horizontal ? (Length + Padding.Size.X, RealSize.Y) : (RealSize.X, Length + Padding.Size.Y);
        }
        if (Step <= 0) return;
        var (count, per) = Lines;
        var first = Math.Clamp((int)MathF.Floor((GetMainAxis(Offset) - Start) / Step), 0, Math.Max(count - 1, 0));
        if (first == firstShown) return;
        firstShown = first;
        var last = Math.Min(first + (int)MathF.Ceiling(GetMainAxis(RealSize) / Step) + 1, count);
        Fill(first * per, Math.Min(last * per, Count));
    }

    private float Length => Math.Max(Lines.Count * Step - Spacing, 0);

    private void Fill(int from, int to)
    {
        for (var i = rows.Count - 1; i >= 0; i--)
            if (rows[i].Index < from || rows[i].Index >= to) PutAway(i);
        for (var index = from; index < to; index++)
        {
            if (FindRow(index) is { } standing)
            {
                Place(standing, index);
                continue;
            }
            var node = spare.TryPop(out var used) ? used : Content.Add(CreateRow());
            rows.Add((index, node));
            Place(node, index);
            node.Active = true;
            Bind(index, node);
        }
    }

    private void Place(Node node, int index)
    {
        var per = Lines.Per;
        var room = Direction == ScrollDirection.Horizontal ? RealSize.Y - Padding.Size.Y : RealSize.X - Padding.Size.X;
        var (breadth, gap) = Across ?? ((room - Spacing * (per - 1)) / per, Spacing);
        var (along, aside) = (index / per * Step, index % per * (breadth + gap));
        var (left, top) = Direction == ScrollDirection.Horizontal ? (along, aside) : (aside, along);
        node.Anchor = Anchor.TopLeft;
        node.Size = Direction == ScrollDirection.Horizontal ? (RowSize, breadth) : (breadth, RowSize);
        node.Position = (Padding.Left + left + node.Pivot.X * node.Width, -Padding.Top - top - (1 - node.Pivot.Y) * node.Height);
    }

    private void PutAway(int row)
    {
        var node = rows[row].Node;
        rows.RemoveAt(row);
        node.Active = false;
        spare.Push(node);
    }
}
