namespace Quillet.Game.Tiles;

/// <summary>A tile with a picture, called its face. Tiles with the same face match.</summary>
public sealed class Tile(int face)
{
    /// <summary>The number of the picture on the tile.</summary>
    public int Face { get; set; } = face;

    /// <summary>The tile's place on the board. Null if the tile isn't on the board, for example because the player has taken it.</summary>
    public Place? Place { get; internal set; }
}

/// <summary>A board with tiles. The rules of each game with tiles are in a subclass.</summary>
public class TileBoard
{
    /// <summary>Marks an empty place in lists that contain the face of each tile.</summary>
    public const int NoTile = -1;

    /// <summary>The tile at each place of the board, or null if the place is empty.</summary>
    private readonly Tile?[] tileAtPlace;

    private readonly List<Tile> tiles = [];

    /// <param name="faces">The face of the tile at each place. Empty places contain <see cref="NoTile"/>.</param>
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

    /// <summary>Returns whether a tile is on the board, and no other tile covers it.</summary>
    public bool IsOpen(Tile tile) => tile.Place is { } place && !HasAnyTile(place.Above);

    /// <summary>Returns whether tiles in higher layers cover the whole place.</summary>
    public bool IsFullyCovered(Place place) =>
        IsQuarterCovered(place, place.X, place.Y) && IsQuarterCovered(place, place.X + 1, place.Y)
            && IsQuarterCovered(place, place.X, place.Y + 1) && IsQuarterCovered(place, place.X + 1, place.Y + 1);

    /// <summary>Returns how many tiles would no longer be covered if the player took this tile.</summary>
    public int CountTilesOpenedBy(Tile tile)
    {
        var count = 0;
        foreach (var place in tile.Place?.Below ?? [])
            if (FindTile(place) is not null && CountTilesAbove(place) == 1) count++;
        return count;
    }

    /// <summary>Shuffles the faces of all tiles. The tiles stay where they are.</summary>
    public void ShuffleFaces(Func<int, int> getRandomIndex)
    {
        var faces = FaceDealer.Shuffle(tiles.Select(static tile => tile.Face), getRandomIndex);
        for (var i = 0; i < tiles.Count; i++) tiles[i].Face = faces[i];
    }

    /// <summary>
    /// Removes a tile and another one with the same face from the lowest possible layer. Returns both tiles, or an empty list if there is no other one.
    /// </summary>
    protected IReadOnlyList<Tile> RemoveWithPartner(Tile tile, Func<int, int> getRandomIndex)
    {
        var equalTiles = tiles.Where(other => other != tile && other.Face == tile.Face);
        var lowestFloor = equalTiles.GroupBy(static other => other.Place!.Floor).MinBy(static floor => floor.Key);
        if (lowestFloor is null) return [];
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

    /// <summary>Returns whether a quarter of the place is covered by a tile in a higher layer.</summary>
    private bool IsQuarterCovered(Place place, int x, int y)
    {
        foreach (var above in place.Above)
        {
            // Positions count half tiles, so a place is two units wide and two units high.
            var isInside = x >= above.X && x < above.X + 2 && y >= above.Y && y < above.Y + 2;
            if (isInside && FindTile(above) is not null) return true;
        }
        return false;
    }
}
