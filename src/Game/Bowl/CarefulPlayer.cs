namespace Quillet.Game.Bowl;

/// <summary>
/// Plays the bowl game like a careful person, to measure how difficult levels are. It takes only tiles that are clearly visible, overlooks
/// some of them, and prefers matches that it can complete.
/// </summary>
/// <param name="overlookChance">The probability of overlooking a visible tile, from 0 to 1.</param>
public sealed class CarefulPlayer(Random random, double overlookChance = 0.3)
{
    /// <summary>Tiles are noticed only if more than this share of them is visible.</summary>
    private const float MinVisibleShare = 0.35f;

    /// <summary>If no good tile was visible this many times in a row, the player starts a match whose third tile isn't visible yet.</summary>
    private const int AttemptsBeforeNewMatch = 4;

    /// <summary>If no good tile was visible this many times in a row, the player no longer keeps slots of the tray free for other tiles.</summary>
    private const int AttemptsBeforeRisk = 12;

    private readonly VisibilityMap visibilityMap = new();
    private int failedAttempts;

    /// <summary>
    /// Returns the tile to take next, or null if no tile looks good. The caller should try again, because each time other tiles are overlooked.
    /// </summary>
    public VisibleTile? ChooseTile(Tile3dController game)
    {
        var noticedTiles = visibilityMap.FindVisibleTiles(game.ChessboradItems)
            .Where(visible => visible.VisibleShare > MinVisibleShare && random.NextDouble() >= overlookChance)
            .ToLookup(static visible => visible.Tile.Id);
        VisibleTile? best = null;
        var bestScore = double.MinValue;
        foreach (var kind in noticedTiles)
        {
            var countInTray = game.eliminateAreaItems.Count(tile => tile.Id == kind.Key);
            var missing = Tile3dConst.MatchSize - countInTray;
            if (missing > game.RemainSpace) continue;
            var canComplete = kind.Count() >= missing;
            if (!canComplete && !CanRisk(countInTray, missing, game.RemainSpace)) continue;
            // A match that can be completed counts most, then a goal or a match that has begun. The random part decides between equal scores.
            var isGoal = game.GoalCards.GetValueOrDefault(kind.Key) > 0;
            var score = (canComplete ? 10 : 0) + (isGoal ? 4 : 0) + countInTray * 3 + random.NextDouble();
            if (score <= bestScore) continue;
            best = kind.MaxBy(static visible => visible.VisibleShare);
            bestScore = score;
        }
        failedAttempts = best is null ? failedAttempts + 1 : 0;
        return best;
    }

    /// <summary>Returns whether to take a tile although its match can't be completed with the visible tiles.</summary>
    private bool CanRisk(int countInTray, int missing, int freeSlots)
    {
        if (countInTray == 0 && failedAttempts < AttemptsBeforeNewMatch) return false;
        var reservedSlots = countInTray == 0 ? 2 : 0;
        return freeSlots >= missing + reservedSlots || failedAttempts >= AttemptsBeforeRisk;
    }
}
