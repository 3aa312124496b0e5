namespace Quillet.Game.Tiles;

// The shuffle moves tiles, not faces: whole faces trade places with others that have as many tiles left. So a board that could be
// cleared still can, and what the tray waits for comes within reach.
public sealed partial class NormalGame
{
    /// <summary>Where a tile lay when the shuffle began: on the board, or in a column.</summary>
    private sealed record Spot(Place? Place, int Column, int Row, bool Free);

    public void Shuffle(Func<int, int> draw)
    {
        var all = recall.SelectMany(static column => column).Concat(Tiles).ToList();
        var spots = all.ToDictionary(static tile => tile, SpotOf);
        var moved = new HashSet<Tile>();
        var (pairs, singles) = (FacesInTray(2), FacesInTray(1));

        // A pair of the tray keeps a third tile within reach.
        foreach (var face in pairs)
            if (Pick(all.Where(tile => tile.Card == face && spots[tile].Free)) is { } third) Raise(third);
        // And one face of the tray gets all that it lacks.
        if ((pairs.Count > 0 ? pairs : singles) is { Count: > 0 } waiting)
        {
            var face = waiting[draw(waiting.Count)];
            var others = all.Where(tile => tile.Card == face && !moved.Contains(tile));
            for (var missing = MatchSize - CountInTray(face); missing > 0 && Pick(others) is { } tile; missing--) Raise(tile);
        }
        foreach (var equals in all.Except(moved).GroupBy(static tile => tile.Card).GroupBy(static face => face.Count()))
            Exchange([.. equals.Select(static face => face.ToList())]);
        Settle(spots);

        Tile? Pick(IEnumerable<Tile> from) => from.ToList() is { Count: > 0 } list ? list[draw(list.Count)] : null;
        void Swap(Tile a, Tile b) => (spots[a], spots[b]) = (spots[b], spots[a]);

        void Raise(Tile tile)
        {
            var free = all.Where(other => spots[other].Free && !moved.Contains(other)).ToList();
            // The tops of the columns are taken first; where nothing is free any more, what lies right below will do.
            if (free.Exists(other => spots[other].Place is null)) free.RemoveAll(other => spots[other].Place is not null);
            if (free.Count == 0) free = [.. all.Except(moved).Where(other => moved.Any(top => spots[top].Place?.Below.Contains(spots[other].Place) == true))];
            if (Pick(free) is { } better) Swap(tile, better);
            moved.Add(tile);
        }

        void Exchange(List<List<Tile>> faces)
        {
            for (var i = 0; i < faces.Count - 1; i++)
            {
                var other = i + 1 + draw(faces.Count - i - 1);
                for (var tile = 0; tile < faces[i].Count; tile++) Swap(faces[i][tile], faces[other][tile]);
                (faces[i], faces[other]) = (faces[other], faces[i]);
            }
        }
    }

    private List<int> FacesInTray(int count) =>
        [.. tray.GroupBy(static tile => tile.Card).Where(face => face.Count() == count).Select(static face => face.Key)];

    private Spot SpotOf(Tile tile)
    {
        var column = Array.FindIndex(recall, column => column.Contains(tile));
        return new(tile.Place, column, column < 0 ? 0 : recall[column].IndexOf(tile), IsFree(tile));
    }

    private void Settle(Dictionary<Tile, Spot> spots)
    {
        foreach (var tile in spots.Keys) RemoveTile(tile);
        foreach (var (tile, spot) in spots)
            if (spot.Place is { } place) PlaceTile(tile, place);
            else recall[spot.Column][spot.Row] = tile;
    }
}
