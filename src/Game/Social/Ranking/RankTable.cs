using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A scrollable ranking. While the player's own row isn't visible, a copy of it appears at the lower edge.</summary>
public sealed class RankTable : Node, IWheelTarget
{
    private const float PinnedWidth = 680, PinnedHeight = 106, ShadowSize = 20, PinnedY = 26;

    /// <summary>The empty space below the last row. Without it, the pinned row of the player would cover the last row.</summary>
    private const float BottomPadding = 110;

    private readonly RankRow pinnedRow;
    private readonly Action<int, RankRow> bind;

    /// <param name="createRow">Creates a row. The argument is true for the player's row that is pinned to the lower edge.</param>
    /// <param name="bind">Fills a row with the data of the player at an index.</param>
    public RankTable(Func<bool, RankRow> createRow, Action<int, RankRow> bind)
    {
        this.bind = bind;
        Name = "Table";
        Anchor = Fill;
        List = Add(new Rows(this)
        {
            Anchor = Fill, ItemLength = RankRow.RowHeight, Spacing = 12, Padding = (0, 4, 0, BottomPadding),
            CreateItem = () => createRow(false), Bind = (index, row) => bind(index, (RankRow)row),
        });
        pinnedRow = Add(createRow(true));
        pinnedRow.Name = "Self";
        pinnedRow.Anchor = Bottom;
        pinnedRow.Size = (PinnedWidth + ShadowSize, PinnedHeight + ShadowSize);
        pinnedRow.Y = PinnedY;
        pinnedRow.Active = false;
    }

    public ScrollList List { get; }

    /// <summary>The index of the player's own row, or -1 if the list doesn't contain the player.</summary>
    public int PlayerIndex { get; private set; } = -1;

    public void Show(int count, int playerIndex)
    {
        PlayerIndex = playerIndex;
        List.Count = count;
        if (playerIndex >= 0) bind(playerIndex, pinnedRow);
    }

    /// <summary>Updates the row at an index, if it is visible.</summary>
    public void Refresh(int index)
    {
        if (List.FindItem(index) is RankRow row) bind(index, row);
        if (index == PlayerIndex) bind(index, pinnedRow);
    }

    /// <summary>Lets the mouse wheel scroll the list even if the pointer is over the pinned row.</summary>
    bool IWheelTarget.OnWheel(Vec2 steps) => ((IWheelTarget)List).OnWheel(steps);

    /// <summary>Shows the pinned row if the list contains the player, but their own row isn't visible.</summary>
    private void UpdatePinned() => pinnedRow.Active = PlayerIndex >= 0 && !IsFullyVisible(List.FindItem(PlayerIndex));

    private bool IsFullyVisible(Node? row)
    {
        if (row is null) return false;
        var view = List.Rect;
        var rowY = List.ToLocal(row.WorldPosition).Y;
        var bottom = rowY - RankRow.RowHeight / 2;
        var top = rowY + RankRow.RowHeight / 2;
        return bottom >= view.Y && top <= view.Max.Y;
    }

    private sealed class Rows(RankTable table) : ScrollList
    {
        protected override void OnContentPlaced()
        {
            base.OnContentPlaced();
            table.UpdatePinned();
        }
    }
}
