namespace Quillet.Game;

/// <summary>A list of numbered rows. Only the visible rows exist as nodes.</summary>
public sealed class ScrollMove : ScrollList
{
    public ScrollMove()
    {
        ItemLength = 40;
        Count = 50;
        CreateItem = static () => new Node { Children = [new Label("Text") { Color = Theme.Ink }] };
        Bind = static (index, row) =>
        {
            row.Name = $"item{index}";
            ((Label)row.Find("Text")!).SetNumber(index);
        };
    }

    public int ItemCount { get => Count; set => Count = value; }
    public float ItemHeight { get => ItemLength; set => ItemLength = value; }

    /// <summary>Scrolls to the first row.</summary>
    public void ScrollToStart() => Offset = Vec2.Zero;
}
