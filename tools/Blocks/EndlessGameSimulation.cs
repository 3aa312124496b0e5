using Quillet.Game.Blocks;

namespace Quillet.Tools.Blocks;

/// <summary>Simulates hundreds of endless games of the blocks. Prints how long they last and which pieces the players get.</summary>
internal static class EndlessGameSimulation
{
    private const int MaxRounds = 2000;

    public static int Run(string[] args)
    {
        var games = args.Length > 0 ? int.Parse(args[0]) : 200;
        var firstSeed = args.Length > 1 ? int.Parse(args[1]) : 0;
        var tables = new BlockFiles(".").Tables;
        foreach (var (name, player) in new[] { ("simple", BlockPlayer.Simple), ("planning", BlockPlayer.Planning) })
            Console.WriteLine($"{name,-9} {Play(tables, player, games, firstSeed)}");
        return 0;
    }

    public static Result Play(BlockTables tables, BlockPlayer player, int games, int firstSeed)
    {
        var results = new (int Rounds, bool IsDealLost, int Score, int ShortLines, int Pieces)[games];
        Parallel.For(0, games, new() { MaxDegreeOfParallelism = 3 }, index =>
        {
            var chance = new Random(firstSeed + index);
            var game = new GameManager(tables, chance);
            var shortLines = 0;
            var pieces = 0;
            // Whether the pieces of the current round can't all be placed.
            var isDoomed = false;
            game.StartNewRound += () =>
            {
                var dealt = game.PuzzlesRootData.PuzzleItemsData.Select(static item => item.PuzzleData!).ToArray();
                // The ids of straight pieces with one to three cells.
                shortLines += dealt.Count(static piece => piece.ID is 1 or 2 or 3);
                pieces += dealt.Length;
                isDoomed = !CanSurvive(game.ChessboardData.FilledCells, dealt, 0);
            };
            game.StartNewGame();
            player.Play(game, new Random(index), MaxRounds);
            var isDealLost = isDoomed && !game.GameStart && game.CurrentScore < CommonConstant.mustUnlockScore;
            results[index] = (game.BaseData.Round, isDealLost, game.CurrentScore, shortLines, pieces);
        });
        var rounds = results.Select(static result => result.Rounds).Order().ToArray();
        return new(
            MedianRounds: rounds[games / 2],
            LowRounds: rounds[games / 10],
            HighRounds: rounds[games * 9 / 10],
            LostDealShare: results.Count(static result => result.IsDealLost) / (double)games,
            ShortLineShare: results.Sum(static result => result.ShortLines) / (double)results.Sum(static result => result.Pieces),
            MedianScore: results.Select(static result => result.Score).Order().ElementAt(games / 2));
    }

    /// <summary>Whether the pieces fit on the board, one after another in any order.</summary>
    /// <param name="cells">The filled cells of the board, one bit each.</param>
    /// <param name="placedPieces">The pieces that are placed already, one bit each.</param>
    public static bool CanSurvive(ulong cells, PuzzleData[] pieces, int placedPieces)
    {
        if (placedPieces == (1 << pieces.Length) - 1) return true;
        for (var i = 0; i < pieces.Length; i++)
        {
            if ((placedPieces >> i & 1) != 0) continue;
            foreach (var place in pieces[i].Places)
                if ((place.Cells & cells) == 0 && CanSurvive(SimulateData.FillBlock(cells, place.Cells), pieces, placedPieces | 1 << i)) return true;
        }
        return false;
    }

    /// <param name="LowRounds">A tenth of the games is shorter.</param>
    /// <param name="HighRounds">A tenth of the games is longer.</param>
    /// <param name="LostDealShare">The share of games that were lost because no player could have placed the pieces.</param>
    /// <param name="ShortLineShare">The share of straight pieces with one to three cells.</param>
    public sealed record Result(int MedianRounds, int LowRounds, int HighRounds, double LostDealShare, double ShortLineShare, int MedianScore)
    {
        public override string ToString() => $"rounds {MedianRounds,4} (a tenth below {LowRounds,3}, a tenth above {HighRounds,4}), "
            + $"lost because the pieces couldn't be placed {LostDealShare,4:P0}, lines of one to three {ShortLineShare,4:P0}, score {MedianScore}";
    }
}
