using Quillet.Game.Tiles;

namespace Quillet.Tools.Tiles;

/// <summary>Simulates a player of the tiles who uses no props, and who only looks at the free tiles and the tray.</summary>
/// <param name="careful">
/// Whether the player starts a set of three if all its tiles are free, and otherwise uncovers as many tiles as possible. Careless players only
/// take the last tile of a set, and otherwise any tile.
/// </param>
internal sealed class TilePlayer(TrayBoard game, bool careful, Random chance)
{
    private readonly List<Tile> free = [];
    private readonly int[] freeOfFace = new int[FaceDealer.FaceCount];

    /// <summary>Plays until the board is cleared or the tray is full. Returns whether the game is won.</summary>
    public bool Play()
    {
        while (!game.IsWon && !game.IsTrayFull) game.MoveToTray(Choose());
        return game.IsWon;
    }

    private Tile Choose()
    {
        free.Clear();
        Array.Clear(freeOfFace);
        foreach (var tile in game.Tiles)
        {
            if (!game.IsOpen(tile)) continue;
            free.Add(tile);
            freeOfFace[tile.Face]++;
        }
        Tile? best = null;
        var bestRating = int.MinValue;
        var equalCount = 0;
        foreach (var tile in free)
        {
            var rating = Rate(tile);
            if (rating > bestRating)
            {
                bestRating = rating;
                equalCount = 0;
            }
            if (rating < bestRating) continue;
            // Reservoir sampling: all tiles with the best rating are equally likely.
            equalCount++;
            if (chance.Next(equalCount) == 0) best = tile;
        }
        return best!;
    }

    /// <summary>Sets of three that can be completed come first, those with most tiles in the tray before others.</summary>
    private int Rate(Tile tile)
    {
        const int completableSet = 100;
        var missing = TrayBoard.MatchSize - game.CountInTray(tile.Face);
        var maxMissing = careful ? TrayBoard.MatchSize : 1;
        var hasRoom = missing <= TrayBoard.SlotCount - game.Tray.Count;
        if (missing <= maxMissing && freeOfFace[tile.Face] >= missing && hasRoom) return completableSet - missing;
        return careful ? game.CountTilesOpenedBy(tile) : 0;
    }
}
