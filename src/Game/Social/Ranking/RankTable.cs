using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A ranking of any length. While the player's own row isn't seen, it is pinned over the lower edge.</summary>
public sealed class RankTable : Node, IWheelTarget
{
    private const float PinnedWidth = 680, PinnedHeight = 106, Edge = 20, Room = 110, Above = 26;

    private readonly RankRow pinned;
    private readonly Action<int, RankRow> bind;

    /// <param name="make">Gets whether it is for the pinned one.</param>
    /// <param name="bind">Fills a row with what stands at an index.</param>
    public RankTable(Func<bool, RankRow> make, Action<int, RankRow> bind)
    {
        this.bind = bind;
        (Name, Anchor) = ("Table", Fill);
        List = Add(new Rows(this)
        {
            Anchor = Fill, RowSize = RankRow.RowHeight, Spacing = 12, Padding = (0, 4, 0, Room),
            CreateRow = () => make(false), Bind = (index, row) => bind(index, (RankRow)row),
        });
        pinned = Add(make(true));
        (pinned.Name, pinned.Anchor, pinned.Size, pinned.Y, pinned.Active) = ("Self", Bottom, (PinnedWidth + Edge, PinnedHeight + Edge), Above, false);
    }

    public ScrollList List { get; }

    /// <summary>Where the player stands, from 0 on; -1 for nowhere.</summary>
    public int PlayerIndex { get; private set; } = -1;

    public void Show(int count, int self)
    {
        PlayerIndex = self;
        List.Count = count;
        if (self >= 0) bind(self, pinned);
    }

    /// <summary>Fills what shows this index again, if anything does.</summary>
    public void Refresh(int index)
    {
        if (List.FindRow(index) is RankRow row) bind(index, row);
        if (index == PlayerIndex) bind(index, pinned);
    }

    private void Pin() => pinned.Active = PlayerIndex >= 0 && !(List.FindRow(PlayerIndex) is { } row && IsSeen(row));

    /// <summary>The pointer may be over the row that is pinned.</summary>
    bool IWheelTarget.OnWheel(Vec2 steps) => ((IWheelTarget)List).OnWheel(steps);

    private bool IsSeen(Node row)
    {
        var (window, at) = (List.Rect, List.ToLocal(row.WorldPosition).Y);
        return at - RankRow.RowHeight / 2 >= window.Y && at + RankRow.RowHeight / 2 <= window.Max.Y;
    }

    private sealed class Rows(RankTable table) : ScrollList
    {
        protected override void OnContentPlaced()
        {
            base.OnContentPlaced();
            table.Pin();
        }
    }
}
