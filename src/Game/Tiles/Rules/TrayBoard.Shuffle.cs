namespace Quillet.Game.Tiles;

// Shuffles the tiles in a way that helps the player.
public sealed partial class TrayBoard
{
    /// <summary>Shuffles all tiles except those in the tray.</summary>
    public void Shuffle(Func<int, int> getRandomIndex) => new Shuffler(this, getRandomIndex).Shuffle();

    /// <summary>The position of a tile: a place on the board, or a column and row above the tray.</summary>
    /// <param name="IsFree">Whether the player can take a tile from this position.</param>
    private sealed record Spot(Place? Place, int Column, int Row, bool IsFree);

    /// <summary>
    /// Shuffles the tiles. Mostly, all tiles with one face swap positions with all tiles with another face. So a board that the player could clear
    /// before the shuffle can still be cleared. Tiles that match those in the tray also move to positions where the player can take them.
    /// </summary>
    private sealed class Shuffler
    {
        private readonly TrayBoard board;
        private readonly Func<int, int> getRandomIndex;
        private readonly List<Tile> tiles;

        /// <summary>The new position of each tile. The tiles move there at the end of the shuffle.</summary>
        private readonly Dictionary<Tile, Spot> spots;

        /// <summary>Tiles that have been moved to where the player can take them. The shuffle doesn't move them again.</summary>
        private readonly HashSet<Tile> freedTiles = [];

        public Shuffler(TrayBoard board, Func<int, int> getRandomIndex)
        {
            this.board = board;
            this.getRandomIndex = getRandomIndex;
            tiles = [.. board.recallColumns.SelectMany(static column => column), .. board.Tiles];
            spots = tiles.ToDictionary(static tile => tile, board.GetSpot);
        }

        public void Shuffle()
        {
            var pairs = board.GetFacesInTray(count: 2);
            var singles = board.GetFacesInTray(count: 1);
            foreach (var face in pairs) KeepFree(face);
            CompleteMatch(pairs.Count > 0 ? pairs : singles);
            SwapOtherFaces();
            board.ApplySpots(spots);
        }

        /// <summary>Makes sure that the player can still take a tile with this face after the shuffle, if they could before.</summary>
        private void KeepFree(int face)
        {
            var freeTiles = tiles.Where(tile => tile.Face == face && spots[tile].IsFree);
            if (PickRandom(freeTiles) is { } tile) MakeFree(tile);
        }

        /// <summary>
        /// Chooses a face that is already in the tray. Then lets the player take the tiles that are missing for three tiles with this face.
        /// </summary>
        private void CompleteMatch(List<int> facesInTray)
        {
            if (facesInTray.Count == 0) return;
            var face = facesInTray[getRandomIndex(facesInTray.Count)];
            var missing = MatchSize - board.CountInTray(face);
            for (var i = 0; i < missing; i++)
            {
                var matchingTile = PickRandom(tiles.Where(tile => tile.Face == face && !freedTiles.Contains(tile)));
                if (matchingTile is null) return;
                MakeFree(matchingTile);
            }
        }

        /// <summary>Moves a tile to a position where the player can take it.</summary>
        private void MakeFree(Tile tile)
        {
            var candidates = tiles.FindAll(other => spots[other].IsFree && !freedTiles.Contains(other));
            // Prefer positions above the tray to those on the board.
            if (candidates.Exists(IsInRecallArea)) candidates.RemoveAll(other => !IsInRecallArea(other));
            // If no free position is left, choose one directly below a tile that the player can take after the shuffle.
            if (candidates.Count == 0) candidates = [.. tiles.Except(freedTiles).Where(IsBelowFreedTile)];
            if (PickRandom(candidates) is { } other) Swap(tile, other);
            freedTiles.Add(tile);
        }

        /// <summary>
        /// Shuffles all tiles except <see cref="freedTiles"/>. All tiles with one face swap positions with all tiles with another face, if there are
        /// equally many of both.
        /// </summary>
        private void SwapOtherFaces()
        {
            var tilesByFace = tiles.Except(freedTiles).GroupBy(static tile => tile.Face);
            foreach (var facesOfEqualSize in tilesByFace.GroupBy(static face => face.Count()))
            {
                var faces = facesOfEqualSize.Select(static face => face.ToList()).ToList();
                for (var i = 0; i < faces.Count - 1; i++)
                {
                    var other = i + 1 + getRandomIndex(faces.Count - i - 1);
                    foreach (var (tile, otherTile) in faces[i].Zip(faces[other])) Swap(tile, otherTile);
                    // The tiles with the other face have their final positions now. Those with this face can still swap again.
                    (faces[i], faces[other]) = (faces[other], faces[i]);
                }
            }
        }

        private Tile? PickRandom(IEnumerable<Tile> candidates)
        {
            var list = candidates.ToList();
            return list.Count > 0 ? list[getRandomIndex(list.Count)] : null;
        }

        private void Swap(Tile a, Tile b) => (spots[a], spots[b]) = (spots[b], spots[a]);
        private bool IsInRecallArea(Tile tile) => spots[tile].Place is null;

        private bool IsBelowFreedTile(Tile tile)
        {
            var place = spots[tile].Place;
            return place is not null && freedTiles.Any(top => spots[top].Place?.Below.Contains(place) == true);
        }
    }

    /// <summary>Returns the faces that are on exactly this number of tiles in the tray.</summary>
    private List<int> GetFacesInTray(int count) =>
        [.. tray.GroupBy(static tile => tile.Face).Where(face => face.Count() == count).Select(static face => face.Key)];

    private Spot GetSpot(Tile tile)
    {
        var column = Array.FindIndex(recallColumns, column => column.Contains(tile));
        var row = column < 0 ? 0 : recallColumns[column].IndexOf(tile);
        return new(tile.Place, column, row, IsFree(tile));
    }

    /// <summary>Moves all shuffled tiles to their new positions.</summary>
    private void ApplySpots(Dictionary<Tile, Spot> spots)
    {
        foreach (var tile in spots.Keys) RemoveTile(tile);
        foreach (var (tile, spot) in spots)
        {
            if (spot.Place is { } place) PlaceTile(tile, place);
            else recallColumns[spot.Column][spot.Row] = tile;
        }
    }
}
