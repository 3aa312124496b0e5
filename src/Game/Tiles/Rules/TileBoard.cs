namespace Quillet.Game.Tiles;

/// <summary>A tile of a game. The object stays the same while the tile moves.</summary>
public sealed class Tile(int face)
{
    /// <summary>The number of the picture on the tile. Tiles with the same face match.</summary>
    public int Face { get; set; } = face;

    /// <summary>Null if the tile isn't on the board.</summary>
    public Place? Place { get; internal set; }
}

/// <summary>The tiles on a board. This is the common base of the rules of all games with tiles.</summary>
public class TileBoard
{
    /// <summary>In lists with a face for each place, this stands for an empty place.</summary>
    public const int NoTile = -1;

    /// <summary>The tile at each place, by <see cref="Place.Index"/>.</summary>
    private readonly Tile?[] tileAtPlace;

    private readonly List<Tile> tiles = [];

    /// <param name="faces">The face of the tile at each place, or <see cref="NoTile"/>.</param>
    public TileBoard(BoardLayout layout, IReadOnlyList<int> faces)
    {
        Layout = layout;
        tileAtPlace = new Tile?[layout.Places.Count];
        foreach (var place in layout.Places)
        {
            var face = faces[place.Index];
            if (face != NoTile) PlaceTile(new(face), place);
        }
    }

    public BoardLayout Layout { get; }
    public IReadOnlyList<Tile> Tiles => tiles;

    public Tile? FindTile(Place place) => tileAtPlace[place.Index];

    /// <summary>Returns whether the tile is on the board and no other tile covers any part of it.</summary>
    public bool IsOpen(Tile tile) => tile.Place is { } place && !HasAnyTile(place.Above);

    /// <summary>Returns whether tiles cover the place completely.</summary>
    public bool IsFullyCovered(Place place) =>
        IsQuarterCovered(place, place.X, place.Y) && IsQuarterCovered(place, place.X + 1, place.Y)
            && IsQuarterCovered(place, place.X, place.Y + 1) && IsQuarterCovered(place, place.X + 1, place.Y + 1);

    /// <summary>Returns how many tiles only this one covers. They become open when it is taken.</summary>
    public int CountTilesOpenedBy(Tile tile)
    {
        var count = 0;
        foreach (var place in tile.Place?.Below ?? [])
            if (FindTile(place) is not null && CountTilesAbove(place) == 1) count++;
        return count;
    }

    /// <summary>Redistributes the faces of all tiles at random.</summary>
    public void ShuffleFaces(Func<int, int> getRandomIndex)
    {
        var faces = FaceDealer.Shuffle(tiles.Select(static tile => tile.Face), getRandomIndex);
        for (var i = 0; i < tiles.Count; i++) tiles[i].Face = faces[i];
    }

    /// <summary>
    /// Removes a tile together with an equal one from the lowest floor that has one. Returns both, or nothing if there is no equal tile.
    /// </summary>
    protected IReadOnlyList<Tile> RemoveWithPartner(Tile tile, Func<int, int> getRandomIndex)
    {
        var equalTilesByFloor = tiles.Where(other => other != tile && other.Face == tile.Face).GroupBy(static other => other.Place!.Floor);
        if (equalTilesByFloor.MinBy(static floor => floor.Key) is not { } lowestFloor) return [];
        var candidates = lowestFloor.ToList();
        var partner = candidates[getRandomIndex(candidates.Count)];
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
