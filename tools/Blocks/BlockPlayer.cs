using Quillet.Game.Blocks;

namespace Quillet.Tools.Blocks;

/// <summary>Somebody who plays blocks by the rules of the game, and sees what any player sees.</summary>
internal abstract class BlockPlayer
{
    /// <summary>Completes a line where it can, and else lays the piece where it lies snugly.</summary>
    public static readonly BlockPlayer Simple = new SimplePlayer();
    /// <summary>Thinks about all three pieces together, in every order.</summary>
    public static readonly BlockPlayer Planning = new PlanningPlayer();

    /// <summary>How a board looks to players: rough edges and holes are bad.</summary>
    private static readonly WeightParam snug = new(-3, -4, -2, -2, 0);

    /// <summary>Lays all pieces of a round, or those that it can.</summary>
    protected abstract void PlayRound(GameManager game, Random chance);

    /// <summary>Plays until the game is over, or for so many rounds.</summary>
    public void Play(GameManager game, Random chance, int rounds = int.MaxValue)
    {
        while (game.GameStart && game.BaseData.Round <= rounds) PlayRound(game, chance);
    }

    private static int Lines(ulong cells)
    {
        var (rows, columns) = SimulateData.GetEraseCount(cells);
        return rows + columns;
    }

    private sealed class SimplePlayer : BlockPlayer
    {
        // How much a line counts, and how wrong it can be about what lies snugly
        private const int ALine = 1000, Blur = 4;

        protected override void PlayRound(GameManager game, Random chance)
        {
            var cells = game.ChessboardData.FilledCells;
            (PuzzleItemData Item, PosBlock Place, double Worth)? best = null;
            foreach (var item in game.GetCurrentPuzzles())
                foreach (var place in item.PuzzleData!.Places)
                {
                    if ((place.Cells & cells) != 0) continue;
                    var worth = Lines(cells | place.Cells) * ALine + snug.Evaluate(SimulateData.FillBlock(cells, place.Cells)) + chance.NextDouble() * Blur;
                    if (best is not { } known || worth > known.Worth) best = (item, place, worth);
                }
            game.TryPlace(best!.Value.Item, best.Value.Place.PosX, best.Value.Place.PosY);
        }
    }

    private sealed class PlanningPlayer : BlockPlayer
    {
        // How many boards it keeps in mind, and what a line is worth to it
        private const int Thoughts = 10, ALine = 6;

        protected override void PlayRound(GameManager game, Random chance)
        {
            var plans = new List<Plan> { new(game.ChessboardData.FilledCells, 0, []) };
            for (var left = game.GetCurrentPuzzles().Count(); left > 0; left--)
            {
                var next = plans.SelectMany(plan => Next(plan, game)).OrderByDescending(static plan => plan.Worth).Take(Thoughts).ToList();
                if (next.Count == 0) break;
                plans = next;
            }
            foreach (var (item, place) in plans[0].Moves)
                if (!game.TryPlace(item, place.PosX, place.PosY)) return;
        }

        private static IEnumerable<Plan> Next(Plan plan, GameManager game)
        {
            foreach (var item in game.GetCurrentPuzzles())
            {
                if (plan.Moves.Exists(move => move.Item == item)) continue;
                foreach (var place in item.PuzzleData!.Places)
                {
                    if ((place.Cells & plan.Cells) != 0) continue;
                    var after = SimulateData.FillBlock(plan.Cells, place.Cells);
                    var lines = plan.Lines + Lines(plan.Cells | place.Cells);
                    yield return new(after, lines, [.. plan.Moves, (item, place)])
                    {
                        Worth = snug.Evaluate(after) - System.Numerics.BitOperations.PopCount(after) + lines * ALine,
                    };
                }
            }
        }

        private sealed record Plan(ulong Cells, int Lines, List<(PuzzleItemData Item, PosBlock Place)> Moves)
        {
            public int Worth { get; init; }
        }
    }
}
