namespace Quillet.Game.Tiles;

// Shuffles the tiles of the tile game, in a way that helps the player.
public sealed partial class NormalGame
{
    /// <summary>Moves all tiles to new positions, except those in the tray.</summary>
    public void Shuffle(Func<int, int> getRandomIndex) => new Shuffler(this, getRandomIndex).Shuffle();

    /// <summary>A position in which a tile lies when the shuffle begins: a place on the board, or a row in one of the columns above the tray.</summary>
    /// <param name="IsFree">Whether the player can take a tile from there.</param>
    private sealed record Spot(Place? Place, int Column, int Row, bool IsFree);

    /// <summary>
    /// Carries out a shuffle. Mostly, all tiles of one face swap positions with all tiles of another face. So a board that could be cleared
    /// before still can. In addition, tiles that match those in the tray are moved to positions where the player can take them.
    /// </summary>
    private sealed class Shuffler
    {
        private readonly NormalGame game;
        private readonly Func<int, int> getRandomIndex;
        private readonly List<Tile> tiles;

        /// <summary>The position of each tile. Changes take effect at the end.</summary>
        private readonly Dictionary<Tile, Spot> spots;

        /// <summary>Tiles that have got a position where the player can take them. They stay there.</summary>
        private readonly HashSet<Tile> placedTiles = [];

        public Shuffler(NormalGame game, Func<int, int> getRandomIndex)
        {
            this.game = game;
            this.getRandomIndex = getRandomIndex;
            tiles = [.. game.recallColumns.SelectMany(static column => column), .. game.Tiles];
            spots = tiles.ToDictionary(static tile => tile, game.GetSpot);
        }

        public void Shuffle()
        {
            var pairs = game.GetFacesInTray(count: 2);
            var singles = game.GetFacesInTray(count: 1);
            foreach (var face in pairs) KeepAvailable(face);
            CompleteMatch(pairs.Count > 0 ? pairs : singles);
            SwapOtherFaces();
            game.ApplySpots(spots);
        }

        /// <summary>If the player can take a tile with this face, one such tile remains available.</summary>
        private void KeepAvailable(int face)
        {
            var available = tiles.Where(tile => tile.Face == face && spots[tile].IsFree);
            if (PickRandom(available) is { } tile) MakeAvailable(tile);
        }

        /// <summary>Chooses one of the faces in the tray, and makes all tiles available that it needs for a match.</summary>
        private void CompleteMatch(List<int> facesInTray)
        {
            if (facesInTray.Count == 0) return;
            var face = facesInTray[getRandomIndex(facesInTray.Count)];
            var missing = MatchSize - game.CountInTray(face);
            for (var i = 0; i < missing; i++)
            {
                if (PickRandom(tiles.Where(tile => tile.Face == face && !placedTiles.Contains(tile))) is not { } matchingTile) return;
                MakeAvailable(matchingTile);
            }
        }

        /// <summary>Moves a tile to a position where the player can take it.</summary>
        private void MakeAvailable(Tile tile)
        {
            var candidates = tiles.FindAll(other => spots[other].IsFree && !placedTiles.Contains(other));
            // Positions above the tray are preferred to those on the board.
            if (candidates.Exists(IsInRecallArea)) candidates.RemoveAll(other => !IsInRecallArea(other));
            // If no position is free any more, use one directly below a tile that was placed before.
            if (candidates.Count == 0) candidates = [.. tiles.Except(placedTiles).Where(IsBelowPlacedTile)];
            if (PickRandom(candidates) is { } other) Swap(tile, other);
            placedTiles.Add(tile);
        }

        /// <summary>Lets the faces of all other tiles swap positions. This is possible between faces with the same number of tiles.</summary>
        private void SwapOtherFaces()
        {
            var tilesByFace = tiles.Except(placedTiles).GroupBy(static tile => tile.Face);
            foreach (var facesOfEqualSize in tilesByFace.GroupBy(static face => face.Count()))
            {
                var faces = facesOfEqualSize.Select(static face => face.ToList()).ToList();
                for (var i = 0; i < faces.Count - 1; i++)
                {
                    var other = i + 1 + getRandomIndex(faces.Count - i - 1);
                    foreach (var (tile, otherTile) in faces[i].Zip(faces[other])) Swap(tile, otherTile);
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
        private bool IsBelowPlacedTile(Tile tile) => placedTiles.Any(top => spots[top].Place?.Below.Contains(spots[tile].Place) == true);
    }

    /// <summary>Returns the faces of which the tray contains this many tiles.</summary>
    private List<int> GetFacesInTray(int count) =>
        [.. tray.GroupBy(static tile => tile.Face).Where(face => face.Count() == count).Select(static face => face.Key)];

    private Spot GetSpot(Tile tile)
    {
        var column = Array.FindIndex(recallColumns, column => column.Contains(tile));
        var row = column < 0 ? 0 : recallColumns[column].IndexOf(tile);
        return new(tile.Place, column, row, IsFree(tile));
    }

    /// <summary>Moves all tiles to their new positions.</summary>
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
