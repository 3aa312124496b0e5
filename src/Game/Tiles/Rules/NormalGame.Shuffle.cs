namespace Quillet.Game.Tiles;

// The shuffle of the tile game. Mostly, all tiles of one face swap positions with all tiles of another face. So a board that could be
// cleared before still can. In addition, tiles that match those in the tray are moved to positions where the player can take them.
public sealed partial class NormalGame
{
    /// <summary>A position in which a tile lies when the shuffle begins: a place on the board, or a row in a column of the recall area.</summary>
    /// <param name="IsFree">Whether the player can take a tile from there.</param>
    private sealed record Spot(Place? Place, int Column, int Row, bool IsFree);

    public void Shuffle(Func<int, int> draw)
    {
        var all = recall.SelectMany(static column => column).Concat(Tiles).ToList();
        // The positions of all tiles. Changing them moves the tiles at the end.
        var spots = all.ToDictionary(static tile => tile, GetSpot);
        // Tiles that have got a position where the player can take them. They stay there.
        var placed = new HashSet<Tile>();
        var pairs = GetFacesInTray(count: 2);
        var singles = GetFacesInTray(count: 1);

        // If a pair in the tray has a matching tile that the player can take, one such tile remains available.
        foreach (var face in pairs)
            if (PickRandom(all.Where(tile => tile.Face == face && spots[tile].IsFree)) is { } third) MakeAvailable(third);
        // One face in the tray gets all tiles that it needs for a match.
        if ((pairs.Count > 0 ? pairs : singles) is { Count: > 0 } candidates)
        {
            var face = candidates[draw(candidates.Count)];
            var matchingTiles = all.Where(tile => tile.Face == face && !placed.Contains(tile));
            for (var missing = MatchSize - CountInTray(face); missing > 0 && PickRandom(matchingTiles) is { } tile; missing--) MakeAvailable(tile);
        }
        // All other faces swap positions with faces that have the same number of tiles.
        foreach (var facesOfEqualSize in all.Except(placed).GroupBy(static tile => tile.Face).GroupBy(static face => face.Count()))
            SwapFaces([.. facesOfEqualSize.Select(static face => face.ToList())]);
        ApplySpots(spots);

        Tile? PickRandom(IEnumerable<Tile> tiles) => tiles.ToList() is { Count: > 0 } list ? list[draw(list.Count)] : null;
        void Swap(Tile a, Tile b) => (spots[a], spots[b]) = (spots[b], spots[a]);

        void MakeAvailable(Tile tile)
        {
            var free = all.Where(other => spots[other].IsFree && !placed.Contains(other)).ToList();
            // The recall area is preferred to the board.
            if (free.Exists(other => spots[other].Place is null)) free.RemoveAll(other => spots[other].Place is not null);
            // If no position is free any more, use one directly below a tile that was placed before.
            if (free.Count == 0) free = [.. all.Except(placed).Where(IsBelowPlacedTile)];
            if (PickRandom(free) is { } other) Swap(tile, other);
            placed.Add(tile);
        }

        bool IsBelowPlacedTile(Tile tile) => placed.Any(top => spots[top].Place?.Below.Contains(spots[tile].Place) == true);

        void SwapFaces(List<List<Tile>> faces)
        {
            for (var i = 0; i < faces.Count - 1; i++)
            {
                var other = i + 1 + draw(faces.Count - i - 1);
                for (var tile = 0; tile < faces[i].Count; tile++) Swap(faces[i][tile], faces[other][tile]);
                (faces[i], faces[other]) = (faces[other], faces[i]);
            }
        }
    }

    /// <summary>Returns the faces of which the tray contains this many tiles.</summary>
    private List<int> GetFacesInTray(int count) =>
        [.. tray.GroupBy(static tile => tile.Face).Where(face => face.Count() == count).Select(static face => face.Key)];

    private Spot GetSpot(Tile tile)
    {
        var column = Array.FindIndex(recall, column => column.Contains(tile));
        var row = column < 0 ? 0 : recall[column].IndexOf(tile);
        return new(tile.Place, column, row, IsFree(tile));
    }

    /// <summary>Moves all tiles to their new positions.</summary>
    private void ApplySpots(Dictionary<Tile, Spot> spots)
    {
        foreach (var tile in spots.Keys) RemoveTile(tile);
        foreach (var (tile, spot) in spots)
            if (spot.Place is { } place) PlaceTile(tile, place);
            else recall[spot.Column][spot.Row] = tile;
    }
}
