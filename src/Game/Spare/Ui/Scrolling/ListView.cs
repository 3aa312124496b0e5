namespace Quillet.Game;

/// <summary>A vertical list with an adapter. It isn't implemented completely, and displays no items. Use <see cref="ScrollList"/> instead.</summary>
public sealed class ListView : Component
{
    private readonly List<ListViewItem> listItem = [];
    private readonly Queue<ListViewItem> unUseItem = new();
    private ListAdapter? adapter;

    /// <summary>If left out, the node to which this component is attached.</summary>
    public Scroller? scrollRect { get; set; }

    public Node? content { get; private set; }
    public int viewCount { get; init; } = 5;
    public Node? divider { get; init; }
    public Color dividerColor { get; init; }
    public float dividerHeight { get; init; }

    public void SetAdapter(ListAdapter listAdapter) => adapter = listAdapter;
    public void NotifyDataSetChanged() { }

    protected override void OnStart()
    {
        scrollRect ??= Node as Scroller;
        content = scrollRect?.Content;
        if (scrollRect is null || content is null)
        {
            KeelLog.Log.Error("ListView属性配置错误");
            return;
        }
        scrollRect.Direction = ScrollDirection.Vertical;
        scrollRect.Scrolled = OnScroll;
    }

    private void OnScroll() { }
}
