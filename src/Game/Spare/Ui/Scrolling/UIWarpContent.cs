namespace Quillet.Game;

/// <summary>
/// A list or grid of any length, of whose items only those in view exist. The owner keeps the data and fills an item when it
/// is told its index.
/// </summary>
public sealed class UIWarpContent : ScrollList
{
    public UIWarpContent() => Direction = ScrollDirection.Horizontal;

    public Action<Node, int>? onInitializeItem { get; set; }
    /// <summary>Told by an item that its data have changed.</summary>
    public Action<Node, int>? onItemChange { get; set; }

    /// <summary>Makes an empty item.</summary>
    public required Func<Node> goItemPrefab { get; init; }

    public ScrollDirection arrangement { get => Direction; set => Direction = value; }
    public int maxPerLine { get => PerLine; set => PerLine = value; }
    public float cellWidth { get; set; } = 200;
    public float cellHeight { get; set; } = 200;
    public float cellWidthSpace { get; set; }
    public float cellHeightSpace { get; set; }
    public int dataCount => Count;

    /// <summary>Lays the list out anew. One without any data stays as it is.</summary>
    public void Init(int dataCount)
    {
        if (dataCount < 1) return;
        var (wide, high) = ((cellWidth, cellWidthSpace), (cellHeight, cellHeightSpace));
        ((RowSize, Spacing), Across) = Direction == ScrollDirection.Horizontal ? (wide, high) : (high, wide);
        CreateRow = MakeItem;
        Bind = static (index, item) => item.Get<UIWarpContentItem>()!.Index = index;
        Count = dataCount;
    }

    /// <summary>The owner has put something in at this index.</summary>
    public void AddItem(int newIndex)
    {
        if (newIndex >= 0 && newIndex <= Count) Count++;
    }

    /// <summary>The owner has taken out what stood at this index.</summary>
    public void DelItem(int delIndex)
    {
        if (delIndex >= 0 && delIndex < Count) Count--;
    }

    private Node MakeItem()
    {
        var item = goItemPrefab();
        item.AddComponent(new UIWarpContentItem { WarpContent = this });
        return item;
    }
}

/// <summary>Tells an item of the list what it shows.</summary>
public sealed class UIWarpContentItem : Component
{
    public required UIWarpContent WarpContent { get; init; }

    /// <summary>Its place in the data. Setting it fills the item.</summary>
    public int Index
    {
        get;
        set
        {
            field = value;
            Node.Name = $"{value:00}";
            WarpContent.onInitializeItem?.Invoke(Node, value);
        }
    }

    public void ReInit() => WarpContent.onItemChange?.Invoke(Node, Index);
}
