using Quillet.Game.Blocks;

namespace Quillet.Tools.Blocks;

/// <summary>Lets players play hundreds of endless games, and tells how long they last and what the pieces were like.</summary>
internal static class EndlessGameSimulation
{
    private const int MostRounds = 2000;

    public static int Run(string[] args)
    {
        var (games, first) = (args.Length > 0 ? int.Parse(args[0]) : 200, args.Length > 1 ? int.Parse(args[1]) : 0);
        var tables = new BlockFiles(".").Tables;
        foreach (var (name, player) in new[] { ("simple", BlockPlayer.Simple), ("planning", BlockPlayer.Planning) })
            Console.WriteLine($"{name,-9} {Play(tables, player, games, first)}");
        return 0;
    }

    public static Result Play(BlockTables tables, BlockPlayer player, int games, int first)
    {
        var results = new (int Rounds, bool Doomed, int Score, int Lines, int Pieces)[games];
        Parallel.For(0, games, new() { MaxDegreeOfParallelism = 3 }, index =>
        {
            var chance = new Random(first + index);
            var game = new GameManager(tables, chance);
            var (doomed, lines, pieces) = (false, 0, 0);
            game.StartNewRound += () =>
            {
                var dealt = game.PuzzlesRootData.PuzzleItemsData.Select(static item => item.PuzzleData!).ToArray();
                lines += dealt.Count(static piece => piece.ID is 1 or 2 or 3);
                pieces += dealt.Length;
                doomed = !CanSurvive(game.ChessboardData.FilledCells, dealt, 0);
            };
            game.StartNewGame();
            player.Play(game, new Random(index), MostRounds);
            var lost = doomed && !game.GameStart && game.CurrentScore < CommonConstant.mustUnlockScore;
            results[index] = (game.BaseData.Round, lost, game.CurrentScore, lines, pieces);
        });
        var rounds = results.Select(static result => result.Rounds).Order().ToArray();
        return new(rounds[games / 2], rounds[games / 10], rounds[games * 9 / 10], results.Count(static result => result.Doomed) / (double)games,
            results.Sum(static result => result.Lines) / (double)results.Sum(static result => result.Pieces),
            results.Select(static result => result.Score).Order().ElementAt(games / 2));
    }

    /// <summary>Whether all pieces can be laid in some order.</summary>
    public static bool CanSurvive(ulong cells, PuzzleData[] pieces, int laid)
    {
        if (laid == (1 << pieces.Length) - 1) return true;
        for (var i = 0; i < pieces.Length; i++)
        {
            if ((laid >> i & 1) != 0) continue;
            foreach (var place in pieces[i].Places)
                if ((place.Cells & cells) == 0 && CanSurvive(SimulateData.FillBlock(cells, place.Cells), pieces, laid | 1 << i)) return true;
        }
        return false;
    }

    public sealed record Result(int Median, int Tenth, int Ninth, double Doomed, double ShortLines, int Score)
    {
        public override string ToString() => $"rounds {Median,4} (a tenth below {Tenth,3}, a tenth above {Ninth,4}), "
            + $"lost to a round that nobody survives {Doomed,4:P0}, lines of one to three {ShortLines,4:P0}, score {Score}";
    }
}
