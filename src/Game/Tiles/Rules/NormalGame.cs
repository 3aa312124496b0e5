namespace Quillet.Game.Tiles;

/// <summary>
/// The rules of the tiles, apart from everything that is seen: three equal ones in the tray are gone, and a full tray is lost.
/// Page, robots and tools play by them.
/// </summary>
/// <param name="cards">The face for each place; -1 leaves it empty.</param>
public sealed partial class NormalGame(BoardLayout heap, IReadOnlyList<int> cards) : TileBoard(heap, cards)
{
    public const int SlotCount = 7, MatchSize = 3, ColumnCount = 5;

    private readonly List<Tile> tray = [];
    private readonly List<Tile>[] recall = [[], [], [], [], []];

    /// <summary>Equal faces lie side by side.</summary>
    public IReadOnlyList<Tile> Tray => tray;
    /// <summary>What was taken back, column by column from the bottom up.</summary>
    public IReadOnlyList<IReadOnlyList<Tile>> Recall => recall;

    public bool IsFull => tray.Count >= SlotCount;
    public bool IsWon => RemainingCount == 0;
    /// <summary>How many tiles aren't cleared yet.</summary>
    public int RemainingCount => Tiles.Count + tray.Count + recall.Sum(static column => column.Count);

    /// <summary>What a tap can take.</summary>
    public IEnumerable<Tile> FreeTiles => Tiles.Where(IsOpen).Concat(recall.Where(static column => column.Count > 0).Select(static column => column[^1]));

    public bool IsFree(Tile tile) => IsOpen(tile) || Array.Exists(recall, column => column.Count > 0 && column[^1] == tile);

    /// <summary>Whether another tile of the board or of its column has to go first.</summary>
    public bool IsCovered(Tile tile) => tile.Place is not null ? !IsOpen(tile) : Array.Exists(recall, column => column.Contains(tile) && column[^1] != tile);

    public int CountInTray(int card)
    {
        var count = 0;
        foreach (var tile in tray)
            if (tile.Card == card) count++;
        return count;
    }

    /// <summary>Puts back what lay beside a stored board.</summary>
    public void Restore(IEnumerable<(int Column, int Card)> recalled, IEnumerable<int> inTray)
    {
        foreach (var (column, card) in recalled) recall[column].Add(new(card));
        tray.AddRange(inTray.Select(static card => new Tile(card)));
    }

    /// <summary>Moves a free tile into the tray.</summary>
    /// <returns>The three that are gone by it; usually none.</returns>
    public IReadOnlyList<Tile> MoveToTray(Tile tile)
    {
        if (IsFull || !IsFree(tile)) throw new InvalidOperationException("That tile can't be taken");
        Leave(tile);
        tray.Insert(tray.FindLastIndex(other => other.Card == tile.Card) is var last and >= 0 ? last + 1 : tray.Count, tile);
        if (CountInTray(tile.Card) < MatchSize) return [];
        var set = tray.FindAll(other => other.Card == tile.Card);
        tray.RemoveAll(set.Contains);
        return set;
    }

    /// <summary>Takes the last tiles of the tray back, each to the lowest column.</summary>
    public IReadOnlyList<Tile> Undo(int count = 3)
    {
        var back = new List<Tile>();
        while (back.Count < count && tray.Count > 0)
        {
            recall.MinBy(static column => column.Count)!.Add(tray[^1]);
            back.Add(tray[^1]);
            tray.RemoveAt(tray.Count - 1);
        }
        return back;
    }

    /// <summary>Clears a tile and the two that belong to it, wherever they lie. The first one is that which was asked for.</summary>
    /// <returns>None when there aren't three of them.</returns>
    public IReadOnlyList<Tile> Magnet(Tile tile, Func<int, int> draw)
    {
        var all = new List<Tile> { tile };
        all.AddRange(tray.Where(IsPartner));
        foreach (var floor in Tiles.Where(IsPartner).GroupBy(static other => other.Place!.Floor).OrderBy(static floor => floor.Key)) Add(floor);
        for (var row = recall.Max(static column => column.Count) - 1; row >= 0; row--)
            Add(recall.Where(column => column.Count > row).Select(column => column[row]).Where(IsPartner));
        if (all.Count < MatchSize) return [];
        foreach (var one in all) Leave(one);
        return all;

        bool IsPartner(Tile other) => other != tile && other.Card == tile.Card;
        void Add(IEnumerable<Tile> from)
        {
            var left = from.ToList();
            for (; all.Count < MatchSize && left.Count > 0; left.RemoveAt(0))
            {
                var chosen = draw(left.Count);
                (left[0], left[chosen]) = (left[chosen], left[0]);
                all.Add(left[0]);
            }
        }
    }

    /// <summary>Whether this tile still has enough partners for a magnet.</summary>
    public bool HasMatch(Tile tile) => tray.Concat(Tiles).Concat(recall.SelectMany(static column => column)).Count(other => other.Card == tile.Card) >= MatchSize;

    private void Leave(Tile tile)
    {
        RemoveTile(tile);
        tray.Remove(tile);
        foreach (var column in recall) column.Remove(tile);
    }
}
