using Quillet.Game.Tiles;

namespace Quillet.Tools.Tiles;

/// <summary>Plays a board of tiles without props. It sees only the free tiles and the tray.</summary>
/// <param name="careful">Plans a three ahead, and else takes what frees most. Others only finish what is all but done.</param>
internal sealed class TilePlayer(NormalGame game, bool careful, Random chance)
{
    private readonly List<Tile> free = [];
    private readonly int[] freeOfFace = new int[CardDeal.FaceCount];

    /// <returns>Whether it has won.</returns>
    public bool Play()
    {
        while (!game.IsWon && !game.IsFull) game.MoveToTray(Choose());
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
            freeOfFace[tile.Card]++;
        }
        var (best, top, equals) = ((Tile?)null, int.MinValue, 0);
        foreach (var tile in free)
        {
            var worth = WorthOf(tile);
            if (worth > top) (top, equals) = (worth, 0);
            // Each of the best gets the same chance.
            if (worth == top && chance.Next(++equals) == 0) best = tile;
        }
        return best!;
    }

    /// <summary>A three that was begun comes first, then one that lies free and fits in, then whatever frees most.</summary>
    private int WorthOf(Tile tile)
    {
        const int aThree = 100;
        var missing = NormalGame.MatchSize - game.CountInTray(tile.Card);
        var canFinish = missing <= (careful ? NormalGame.MatchSize : 1) && freeOfFace[tile.Card] >= missing && missing <= NormalGame.SlotCount - game.Tray.Count;
        return canFinish ? aThree - missing : careful ? game.CountUncoveredBy(tile) : 0;
    }
}
