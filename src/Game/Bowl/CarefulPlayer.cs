namespace Quillet.Game.Bowl;

/// <summary>
/// A computer player for the bowl game, which plays like a careful person. It measures how difficult levels are. Like a person, it overlooks some
/// tiles.
/// </summary>
/// <param name="overlookChance">The probability of overlooking a visible tile, from 0 to 1.</param>
public sealed class CarefulPlayer(Random random, double overlookChance = 0.3)
{
    /// <summary>The computer player only notices tiles of which more than this share is visible.</summary>
    private const float MinVisibleShare = 0.35f;

    /// <summary>
    /// After this many attempts to find a good tile, the computer player takes a tile even if it can't see two others of the same kind.
    /// </summary>
    private const int AttemptsBeforeNewMatch = 4;

    /// <summary>If the computer player finds no good tile this many times in a row, it risks filling the tray.</summary>
    private const int AttemptsBeforeRisk = 12;

    private readonly VisibilityMap visibilityMap = new();
    private int failedAttempts;

    /// <summary>
    /// Returns the tile to take next. Returns null if there is no good one. The caller can then try again, because the computer player overlooks
    /// other tiles each time.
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
            // Prefer tiles that can complete three equal ones. After that, prefer goals of the level and tiles that match the tray. Chance decides between
            // equally good tiles.
            var isGoal = game.GoalCards.GetValueOrDefault(kind.Key) > 0;
            var score = (canComplete ? 10 : 0) + (isGoal ? 4 : 0) + countInTray * 3 + random.NextDouble();
            if (score <= bestScore) continue;
            best = kind.MaxBy(static visible => visible.VisibleShare);
            bestScore = score;
        }
        failedAttempts = best is null ? failedAttempts + 1 : 0;
        return best;
    }

    /// <summary>Returns whether to take a tile even if too few others of the same kind are visible.</summary>
    private bool CanRisk(int countInTray, int missing, int freeSlots)
    {
        if (countInTray == 0 && failedAttempts < AttemptsBeforeNewMatch) return false;
        var reservedSlots = countInTray == 0 ? 2 : 0;
        return freeSlots >= missing + reservedSlots || failedAttempts >= AttemptsBeforeRisk;
    }
}
