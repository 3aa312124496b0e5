namespace Quillet.Game.Tiles;

/// <summary>A tile. It keeps its face and changes its place.</summary>
public sealed class Tile(int card)
{
    public int Card { get; set; } = card;
    /// <summary>None when it isn't on the board.</summary>
    public Place? Place { get; internal set; }
}

/// <summary>The tiles that lie on a heap's places: what all games with such tiles have in common.</summary>
public class TileBoard
{
    private readonly Tile?[] at;
    private readonly List<Tile> tiles = [];

    /// <param name="cards">The face for each place; -1 leaves it empty.</param>
    public TileBoard(BoardLayout heap, IReadOnlyList<int> cards)
    {
        Layout = heap;
        at = new Tile?[heap.Places.Count];
        foreach (var place in heap.Places)
            if (cards[place.Index] >= 0) PlaceTile(new(cards[place.Index]), place);
    }

    public BoardLayout Layout { get; }
    public IReadOnlyList<Tile> Tiles => tiles;

    public Tile? FindTile(Place place) => at[place.Index];

    /// <summary>Whether nothing lies on it.</summary>
    public bool IsOpen(Tile tile) => tile.Place is { } place && !HasAnyTile(place.Above);

    /// <summary>Whether not the smallest corner of a place can be seen.</summary>
    public bool IsHidden(Place place)
    {
        for (var corner = 0; corner < 4; corner++)
            if (!IsCovered(place, place.X + corner % 2, place.Y + corner / 2)) return false;
        return true;
    }

    /// <summary>How many tiles would lie open without this one.</summary>
    public int CountUncoveredBy(Tile tile)
    {
        var count = 0;
        foreach (var place in tile.Place?.Below ?? [])
            if (FindTile(place) is not null && CountOn(place) == 1) count++;
        return count;
    }

    /// <summary>Lets the tiles change places.</summary>
    public void ShuffleFaces(Func<int, int> draw)
    {
        foreach (var (index, card) in CardDeal.Shuffled(tiles.Select(static tile => tile.Card), draw).Index()) tiles[index].Card = card;
    }

    /// <summary>Takes a tile and its partner from as far below as there is one; none without a partner.</summary>
    protected IReadOnlyList<Tile> RemoveWithPartner(Tile tile, Func<int, int> draw)
    {
        var lowest = tiles.Where(other => other != tile && other.Card == tile.Card)
            .GroupBy(static other => other.Place!.Floor).MinBy(static floor => floor.Key)?.ToList();
        if (lowest is null) return [];
        var partner = lowest[draw(lowest.Count)];
        RemoveTile(tile);
        RemoveTile(partner);
        return [tile, partner];
    }

    protected bool HasAnyTile(IReadOnlyList<Place> places)
    {
        for (var i = 0; i < places.Count; i++)
            if (at[places[i].Index] is not null) return true;
        return false;
    }

    protected void PlaceTile(Tile tile, Place place)
    {
        (at[place.Index], tile.Place) = (tile, place);
        tiles.Add(tile);
    }

    protected void RemoveTile(Tile tile)
    {
        if (tile.Place is not { } place) return;
        (at[place.Index], tile.Place) = (null, null);
        tiles.Remove(tile);
    }

    private int CountOn(Place place)
    {
        var count = 0;
        foreach (var above in place.Above)
            if (FindTile(above) is not null) count++;
        return count;
    }

    private bool IsCovered(Place place, int x, int y)
    {
        foreach (var above in place.Above)
            if (FindTile(above) is not null && x - above.X is 0 or 1 && y - above.Y is 0 or 1) return true;
        return false;
    }
}
