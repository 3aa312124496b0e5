namespace Quillet.Game;

/// <summary>
/// A list or grid in which only the visible items exist as nodes. The owner keeps the data, and fills an item in <see cref="onInitializeItem"/>.
/// </summary>
public sealed class UIWarpContent : ScrollList
{
    public UIWarpContent() => Direction = ScrollDirection.Horizontal;

    /// <summary>Called with an item and its index when the item must be filled.</summary>
    public Action<Node, int>? onInitializeItem { get; set; }

    /// <summary>Called by <see cref="UIWarpContentItem.NotifyDataChanged"/> when the data of an item have changed.</summary>
    public Action<Node, int>? onItemChange { get; set; }

    /// <summary>Creates an empty item.</summary>
    public required Func<Node> goItemPrefab { get; init; }

    public float cellWidth { get; set; } = 200;
    public float cellHeight { get; set; } = 200;

    /// <summary>The horizontal space between two items.</summary>
    public float cellWidthSpace { get; set; }

    /// <summary>The vertical space between two items.</summary>
    public float cellHeightSpace { get; set; }

    /// <summary>Creates the list. Does nothing if there are no data.</summary>
    public void Init(int dataCount)
    {
        if (dataCount < 1) return;
        if (Direction == ScrollDirection.Horizontal)
        {
            ItemLength = cellWidth;
            Spacing = cellWidthSpace;
            Across = (cellHeight, cellHeightSpace);
        }
        else
        {
            ItemLength = cellHeight;
            Spacing = cellHeightSpace;
            Across = (cellWidth, cellWidthSpace);
        }
        CreateItem = CreateCell;
        Bind = static (index, item) => item.Get<UIWarpContentItem>()!.Index = index;
        Count = dataCount;
    }

    /// <summary>Must be called after the owner has inserted data at an index.</summary>
    public void AddItem(int newIndex)
    {
        if (newIndex >= 0 && newIndex <= Count) Count++;
    }

    /// <summary>Must be called after the owner has removed the data at an index.</summary>
    public void DelItem(int delIndex)
    {
        if (delIndex >= 0 && delIndex < Count) Count--;
    }

    private Node CreateCell()
    {
        var item = goItemPrefab();
        item.AddComponent(new UIWarpContentItem { List = this });
        return item;
    }
}

/// <summary>Stores which data an item of the list displays.</summary>
public sealed class UIWarpContentItem : Component
{
    public required UIWarpContent List { get; init; }

    /// <summary>The index of the displayed data. Setting it fills the item.</summary>
    public int Index
    {
        get;
        set
        {
            field = value;
            Node.Name = $"{value:00}";
            List.onInitializeItem?.Invoke(Node, value);
        }
    }

    public void NotifyDataChanged() => List.onItemChange?.Invoke(Node, Index);
}
