namespace Quillet.Game.Bowl;

/// <summary>
/// Chooses as a careful person would: sees only what lies open, overlooks some of it at each look, and finishes a three where that
/// can be done. The levels are measured by it.
/// </summary>
/// <param name="overlooks">Which share of what lies open isn't noticed.</param>
public sealed class CarefulPlayer(Random chance, double overlooks = 0.3)
{
    private const float OpenShare = 0.35f;
    /// <summary>After so many looks in vain something new is begun without seeing its end, and later at any risk.</summary>
    private const int Patient = 4, Brave = 12;

    private readonly VisibilityMap sight = new();
    private int looks;

    /// <summary>What to touch next; none if another look is better.</summary>
    public VisibleTile? Choose(Tile3dController game)
    {
        var open = sight.FindVisibleTiles(game.ChessboradItems)
            .Where(seen => seen.VisibleShare > OpenShare && chance.NextDouble() >= overlooks).ToLookup(static seen => seen.Tile.Id);
        var (best, most) = (default(VisibleTile?), double.MinValue);
        foreach (var kind in open)
        {
            var has = game.eliminateAreaItems.Count(tile => tile.Id == kind.Key);
            var lacks = Tile3dConst.Group - has;
            if (lacks > game.RemainSpace || (kind.Count() < lacks && !Dares(has, lacks, game.RemainSpace))) continue;
            // A three that can be finished now comes first, then what is asked for, then what has begun.
            var worth = (kind.Count() >= lacks ? 10 : 0) + (game.GoalCards.GetValueOrDefault(kind.Key) > 0 ? 4 : 0) + has * 3 + chance.NextDouble();
            if (worth > most) (best, most) = (kind.MaxBy(static seen => seen.VisibleShare), worth);
        }
        looks = best is null ? looks + 1 : 0;
        return best;
    }

    /// <summary>Whether to begin what may not come to an end soon.</summary>
    private bool Dares(int has, int lacks, int space) =>
        (has > 0 || looks >= Patient) && (space >= lacks + (has == 0 ? 2 : 0) || looks >= Brave);
}
