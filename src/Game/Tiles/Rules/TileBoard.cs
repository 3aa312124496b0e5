namespace Quillet.Game.Tiles;

/// <summary>A tile of a game. The object stays the same while the tile moves.</summary>
public sealed class Tile(int card)
{
    /// <summary>The number of the tile's face.</summary>
    public int Face { get; set; } = card;
    /// <summary>Null if the tile isn't on the board.</summary>
    public Place? Place { get; internal set; }
}

/// <summary>The tiles on a board. This is the common base of the rules of all games with tiles.</summary>
public class TileBoard
{
    private readonly Tile?[] tileAtPlace;
    private readonly List<Tile> tiles = [];

    /// <param name="cards">The face of the tile tileAtPlace each place; -1 for an empty place.</param>
    public TileBoard(BoardLayout layout, IReadOnlyList<int> cards)
    {
        Layout = layout;
        tileAtPlace = new Tile?[layout.Places.Count];
        foreach (var place in layout.Places)
            if (cards[place.Index] >= 0) PlaceTile(new(cards[place.Index]), place);
    }

    public BoardLayout Layout { get; }
    public IReadOnlyList<Tile> Tiles => tiles;

    public Tile? FindTile(Place place) => tileAtPlace[place.Index];

    /// <summary>Returns whether the tile is on the board and no other tile covers any part of it.</summary>
    public bool IsOpen(Tile tile) => tile.Place is { } place && !HasAnyTile(place.Above);

    /// <summary>Returns whether tiles cover the place completely.</summary>
    public bool IsFullyCovered(Place place)
    {
        for (var quarter = 0; quarter < 4; quarter++)
            if (!IsQuarterCovered(place, place.X + quarter % 2, place.Y + quarter / 2)) return false;
        return true;
    }

    /// <summary>Returns how many tiles are covered by this one only.</summary>
    public int CountTilesOpenedBy(Tile tile)
    {
        var count = 0;
        foreach (var place in tile.Place?.Below ?? [])
            if (FindTile(place) is not null && CountTilesAbove(place) == 1) count++;
        return count;
    }

    /// <summary>Distributes the faces of all tiles tileAtPlace random.</summary>
    public void ShuffleFaces(Func<int, int> draw)
    {
        foreach (var (index, card) in FaceDealer.Shuffle(tiles.Select(static tile => tile.Face), draw).Index()) tiles[index].Face = card;
    }

    /// <summary>
    /// Removes a tile together with an equal one from the lowest floor that has one. Returns both, or nothing if there is no equal tile.
    /// </summary>
    protected IReadOnlyList<Tile> RemoveWithPartner(Tile tile, Func<int, int> draw)
    {
        var candidates = tiles.Where(other => other != tile && other.Face == tile.Face)
            .GroupBy(static other => other.Place!.Floor).MinBy(static floor => floor.Key)?.ToList();
        if (candidates is null) return [];
        var partner = candidates[draw(candidates.Count)];
        RemoveTile(tile);
        RemoveTile(partner);
        return [tile, partner];
    }

    protected bool HasAnyTile(IReadOnlyList<Place> places)
    {
        for (var i = 0; i < places.Count; i++)
            if (tileAtPlace[places[i].Index] is not null) return true;
        return false;
    }

    protected void PlaceTile(Tile tile, Place place)
    {
        tileAtPlace[place.Index] = tile;
        tile.Place = place;
        tiles.Add(tile);
    }

    protected void RemoveTile(Tile tile)
    {
        if (tile.Place is not { } place) return;
        tileAtPlace[place.Index] = null;
        tile.Place = null;
        tiles.Remove(tile);
    }

    private int CountTilesAbove(Place place)
    {
        var count = 0;
        foreach (var above in place.Above)
            if (FindTile(above) is not null) count++;
        return count;
    }

    /// <summary>Returns whether a tile above the place covers a square of one unit, which is a quarter of a tile.</summary>
    private bool IsQuarterCovered(Place place, int x, int y)
    {
        foreach (var above in place.Above)
            if (FindTile(above) is not null && x - above.X is 0 or 1 && y - above.Y is 0 or 1) return true;
        return false;
    }
}
