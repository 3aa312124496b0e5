using Quillet.Game.Tiles;

namespace Quillet.Tools.Tiles;

/// <summary>Plays a board of tiles without props. It sees only the free tiles and the tray.</summary>
/// <param name="careful">Plans a three ahead, and else takes what frees most. Others only finish what is all but done.</param>
internal sealed class TilePlayer(NormalGame game, bool careful, Random chance)
{
    /// <returns>Whether it has won.</returns>
    public bool Play()
    {
        while (!game.IsWon && !game.IsFull) game.Tap(Choose([.. game.Free]));
        return game.IsWon;
    }

    private Tile Choose(Tile[] free)
    {
        var needs = careful ? NormalGame.Set : 1;
        var nearest = free.Where(tile => Missing(tile) is var missing && missing <= needs && missing <= NormalGame.Slots - game.Tray.Count
            && free.Count(other => other.Card == tile.Card) >= missing);
        // A three that was begun comes first.
        return Any(nearest, tile => -Missing(tile)) ?? Any(free, careful ? game.Frees : static _ => 0)!;
    }

    private int Missing(Tile tile) => NormalGame.Set - game.InTray(tile.Card);

    /// <summary>One of the best; none when there is none.</summary>
    private Tile? Any(IEnumerable<Tile> from, Func<Tile, int> worth)
    {
        var (best, top) = (new List<Tile>(), int.MinValue);
        foreach (var tile in from)
        {
            var value = worth(tile);
            if (value > top) best.Clear();
            if (value < top) continue;
            top = value;
            best.Add(tile);
        }
        return best.Count == 0 ? null : best[chance.Next(best.Count)];
    }
}
