namespace Quillet.Game;

/// <summary>A vertical list with an adapter. It isn't implemented completely, and displays no items. Use <see cref="ScrollList"/> instead.</summary>
public sealed class ListView : Component
{
    private readonly List<ListViewItem> rows = [];
    private readonly Queue<ListViewItem> recycledRows = new();
    private ListAdapter? adapter;

    /// <summary>If left out, the node to which this component is attached.</summary>
    public Scroller? Scroller { get; set; }

    public Node? Content { get; private set; }
    public int VisibleRows { get; init; } = 5;
    public Node? Divider { get; init; }
    public Color DividerColor { get; init; }
    public float DividerHeight { get; init; }

    public void SetAdapter(ListAdapter newAdapter) => adapter = newAdapter;
    public void NotifyDataSetChanged() { }

    protected override void OnStart()
    {
        Scroller ??= Node as Scroller;
        Content = Scroller?.Content;
        if (Scroller is null || Content is null)
        {
            // "The properties of the ListView are configured wrongly"
            KeelLog.Log.Error("ListView属性配置错误");
            return;
        }
        Scroller.Direction = ScrollDirection.Vertical;
        Scroller.Scrolled = OnScroll;
    }

    private void OnScroll() { }
}
