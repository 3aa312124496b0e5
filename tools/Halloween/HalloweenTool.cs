using Quillet.Tools.Butterflies;
using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tools.Halloween;

/// <summary>
/// Generates the levels of the Halloween nights. Each board is built around a Halloween word. The number of moves and butterflies is found by
/// simulation, so that careful and careless players win as often as <see cref="Nights.GetTargetWinShares"/> says.
/// </summary>
internal static class HalloweenTool
{
    private const int Players = 400, MinWords = 4;

    public static int Run(string[] _)
    {
        var lexicon = new Lexicon(Path.Combine("tools", "Words"));
        var generator = new LevelGenerator(lexicon, [new HashSet<string>()]);
        var boards = Words(".").Where(lexicon.Answers.Contains).Select(word => CreateBoard(generator, lexicon, word)).OfType<Level>()
            .DistinctBy(static level => Spelling.SortLetters(level.Letters)).Take(Nights.Levels)
            .OrderBy(static level => level.Letters.Length).ThenBy(static level => level.Words.Count).ToArray();
        if (boards.Length < Nights.Levels)
        {
            Console.WriteLine($"Only {boards.Length} Halloween words make a level, not {Nights.Levels}.");
            return 1;
        }
        var levels = new GardenLevel[Nights.Levels];
        Parallel.For(0, levels.Length, new ParallelOptions { MaxDegreeOfParallelism = 2 },
            number => levels[number] = FindBestSettings(boards[number] with { Number = number + 1 }, number));
        Nights.Write(levels);
        foreach (var line in Nights.Report(".")) Console.WriteLine(line);
        return 0;
    }

    public static string[] Words(string root) =>
        File.ReadAllText(Path.Combine(root, "tools", "Halloween", "night.txt")).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Creates a board with a Halloween word and the best-known words from its letters. Returns null if there are too few of them.</summary>
    private static Level? CreateBoard(LevelGenerator generator, Lexicon lexicon, string themeWord)
    {
        var letters = Spelling.SortLetters(themeWord);
        if (lexicon.Refused.Any(word => Spelling.CanSpell(letters, Spelling.SortLetters(word)) && word.Length == themeWord.Length)) return null;
        var others = lexicon.Answers.Where(word => word != themeWord && Spelling.CanSpell(letters, Spelling.SortLetters(word)) && !lexicon.IsPlural(word))
            .OrderBy(lexicon.GetGrade).ThenByDescending(static word => word.Length).ThenBy(static word => word, StringComparer.Ordinal).ToArray();
        for (var count = Math.Min(others.Length, themeWord.Length + 2); count >= MinWords - 1; count--)
        {
            try { return generator.Create([themeWord, .. others.Take(count)]); }
            catch (InvalidOperationException) { }
        }
        return null;
    }

    /// <summary>
    /// Tries all numbers of moves, with few or many butterflies at the start, and for each the highest target that careful players still reach.
    /// Returns the level whose win shares are closest to the intended ones.
    /// </summary>
    private static GardenLevel FindBestSettings(Level board, int number)
    {
        var (wantedCareful, wantedCareless) = Nights.GetTargetWinShares(number);
        var tries = new List<(GardenLevel Level, double Deviation)>();
        for (var moves = 2; moves <= board.Words.Count; moves++)
        {
            foreach (var (atStart, mostAtOnce) in ((int, int)[])[(2, 3), (4, 5)])
            {
                var level = new GardenLevel(board, [], moves, 2, 60, 10, atStart, mostAtOnce);
                while ((level with { Target = level.Target + 1 }).CountWins(Players, careful: true) >= wantedCareful * Players)
                    level = level with { Target = level.Target + 1 };
                var careful = level.CountWins(Players, careful: true) / (double)Players;
                var careless = level.CountWins(Players, careful: false) / (double)Players;
                tries.Add((level, Math.Abs(careful - wantedCareful) * 3 + Math.Abs(careless - wantedCareless)));
            }
        }
        return tries.MinBy(static one => one.Deviation).Level;
    }
}
