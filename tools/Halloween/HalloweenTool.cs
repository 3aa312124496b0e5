using Quillet.Tools.Butterflies;
using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tools.Halloween;

/// <summary>
/// Makes the levels of the Halloween nights. Around each word of the night a board is laid; moves and butterflies follow from
/// playing it again and again, so that careful and careless players win as often as that night's plan says.
/// </summary>
internal static class HalloweenTool
{
    private const int Players = 400, FewestWords = 4;

    public static int Run(string[] _)
    {
        var lexicon = new Lexicon(Path.Combine("tools", "Words"));
        var maker = new LevelGenerator(lexicon, [new HashSet<string>()]);
        var boards = Words(".").Where(lexicon.Answers.Contains).Select(word => Lay(maker, lexicon, word)).OfType<Level>()
            .DistinctBy(static level => Spelling.Sorted(level.Letters)).Take(Nights.Levels)
            .OrderBy(static level => level.Letters.Length).ThenBy(static level => level.Words.Count).ToArray();
        if (boards.Length < Nights.Levels)
        {
            Console.WriteLine($"Only {boards.Length} words of the night make a level.");
            return 1;
        }
        var levels = new GardenLevel[Nights.Levels];
        Parallel.For(0, levels.Length, new ParallelOptions { MaxDegreeOfParallelism = 2 },
            number => levels[number] = Tune(boards[number] with { Number = number + 1 }, number));
        Nights.Write(levels);
        foreach (var line in Nights.Report(".")) Console.WriteLine(line);
        return 0;
    }

    public static string[] Words(string root) =>
        File.ReadAllText(Path.Combine(root, "tools", "Halloween", "night.txt")).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>The best known words that its letters make. None where there are too few of them.</summary>
    private static Level? Lay(LevelGenerator maker, Lexicon lexicon, string night)
    {
        var letters = Spelling.Sorted(night);
        if (lexicon.Refused.Any(word => Spelling.CanSpell(letters, Spelling.Sorted(word)) && word.Length == night.Length)) return null;
        var others = lexicon.Answers.Where(word => word != night && Spelling.CanSpell(letters, Spelling.Sorted(word)) && !lexicon.IsPlural(word))
            .OrderBy(lexicon.GetGrade).ThenByDescending(static word => word.Length).ThenBy(static word => word, StringComparer.Ordinal).ToArray();
        for (var count = Math.Min(others.Length, night.Length + 2); count >= FewestWords - 1; count--)
        {
            try { return maker.Create([night, .. others.Take(count)]); }
            catch (InvalidOperationException) { }
        }
        return null;
    }

    /// <summary>Of all moves and beginnings those that treat careless players as planned, each with as many butterflies as careful ones manage.</summary>
    private static GardenLevel Tune(Level board, int number)
    {
        var (careful, careless) = Nights.GetTargetWinShares(number);
        var tries = new List<(GardenLevel Level, double Miss)>();
        for (var moves = 2; moves <= board.Words.Count; moves++)
        {
            foreach (var (start, most) in ((int, int)[])[(2, 3), (4, 5)])
            {
                var level = new GardenLevel(board, [], moves, 2, 60, 10, start, most);
                while ((level with { Target = level.Target + 1 }).CountWins(Players, careful: true) >= careful * Players)
                    level = level with { Target = level.Target + 1 };
                var (with, without) = (level.CountWins(Players, careful: true) / (double)Players, level.CountWins(Players, careful: false) / (double)Players);
                tries.Add((level, Math.Abs(with - careful) * 3 + Math.Abs(without - careless)));
            }
        }
        return tries.MinBy(static one => one.Miss).Level;
    }
}
