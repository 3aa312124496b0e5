using System.Numerics;
using Quillet.Game.Blocks;

namespace Quillet.Tools.Blocks;

/// <summary>Simulates a player of the blocks. It uses only information that real players have.</summary>
internal abstract class BlockPlayer
{
    /// <summary>Places one piece at a time: where it completes lines, or else where it fits well.</summary>
    public static readonly BlockPlayer Simple = new SimplePlayer();

    /// <summary>Plans the moves of all three pieces together, in any order.</summary>
    public static readonly BlockPlayer Planning = new PlanningPlayer();

    /// <summary>Rates boards. Rough edges and holes are bad.</summary>
    private static readonly WeightParam BoardWeights = new(-3, -4, -2, -2, 0);

    /// <summary>Places the pieces of a round, as far as there is room.</summary>
    protected abstract void PlayRound(GameManager game, Random chance);

    /// <summary>Plays until the game is over or the last round is finished.</summary>
    public void Play(GameManager game, Random chance, int rounds = int.MaxValue)
    {
        while (game.GameStart && game.BaseData.Round <= rounds) PlayRound(game, chance);
    }

    private static int CountLines(ulong cells)
    {
        var (rows, columns) = SimulateData.GetFullLineCounts(cells);
        return rows + columns;
    }

    private sealed class SimplePlayer : BlockPlayer
    {
        /// <summary>The value of a completed line, and the range of a random error in judging how well a piece fits.</summary>
        private const int LineValue = 1000, MaxError = 4;

        protected override void PlayRound(GameManager game, Random chance)
        {
            var cells = game.ChessboardData.FilledCells;
            (PuzzleItemData Item, PosBlock Place, double Value)? best = null;
            foreach (var item in game.GetCurrentPuzzles())
                foreach (var place in item.PuzzleData!.Places)
                {
                    if ((place.Cells & cells) != 0) continue;
                    var value = CountLines(cells | place.Cells) * LineValue + BoardWeights.Rate(SimulateData.FillBlock(cells, place.Cells))
                        + chance.NextDouble() * MaxError;
                    if (best is not { } bestSoFar || value > bestSoFar.Value) best = (item, place, value);
                }
            game.TryPlace(best!.Value.Item, best.Value.Place.PosX, best.Value.Place.PosY);
        }
    }

    private sealed class PlanningPlayer : BlockPlayer
    {
        /// <summary>How many plans are kept after each piece, and the value of a completed line.</summary>
        private const int MaxPlans = 10, LineValue = 6;

        protected override void PlayRound(GameManager game, Random chance)
        {
            var plans = new List<Plan> { new(game.ChessboardData.FilledCells, 0, []) };
            for (var piecesLeft = game.GetCurrentPuzzles().Count(); piecesLeft > 0; piecesLeft--)
            {
                var next = plans.SelectMany(plan => ExtendPlan(plan, game)).OrderByDescending(static plan => plan.Value).Take(MaxPlans).ToList();
                if (next.Count == 0) break;
                plans = next;
            }
            foreach (var (item, place) in plans[0].Moves)
                if (!game.TryPlace(item, place.PosX, place.PosY)) return;
        }

        private static IEnumerable<Plan> ExtendPlan(Plan plan, GameManager game)
        {
            foreach (var item in game.GetCurrentPuzzles())
            {
                if (plan.Moves.Exists(move => move.Item == item)) continue;
                foreach (var place in item.PuzzleData!.Places)
                {
                    if ((place.Cells & plan.Cells) != 0) continue;
                    var cellsAfter = SimulateData.FillBlock(plan.Cells, place.Cells);
                    var lines = plan.Lines + CountLines(plan.Cells | place.Cells);
                    yield return new(cellsAfter, lines, [.. plan.Moves, (item, place)])
                    {
                        Value = BoardWeights.Rate(cellsAfter) - BitOperations.PopCount(cellsAfter) + lines * LineValue,
                    };
                }
            }
        }

        /// <param name="Cells">The filled cells after the moves, one bit each.</param>
        /// <param name="Lines">How many lines the moves complete.</param>
        private sealed record Plan(ulong Cells, int Lines, List<(PuzzleItemData Item, PosBlock Place)> Moves)
        {
            public int Value { get; init; }
        }
    }
}
