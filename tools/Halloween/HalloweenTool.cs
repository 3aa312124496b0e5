using Quillet.Tools.Butterflies;
using Quillet.Tools.Check;
using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tools.Halloween;

/// <summary>
/// Generates the levels of the Halloween nights. Each board is built around a Halloween word. Existing boards that are still valid stay as they are.
/// Simulated games show how many moves and butterflies a level needs, so that players win about as often as intended. The intended shares of wins come
/// from <see cref="Nights.GetTargetWinShares"/>.
/// </summary>
internal static class HalloweenTool
{
    private const int Players = 400, MinWords = 4;

    public static int Run(string[] _)
    {
        var boards = CreateBoards();
        if (boards.Length < Nights.LevelCount)
        {
            Console.WriteLine($"Only {boards.Length} Halloween words make a level, not {Nights.LevelCount}.");
            return 1;
        }
        var levels = new GardenLevel[Nights.LevelCount];
        Parallel.For(0, levels.Length, new ParallelOptions { MaxDegreeOfParallelism = 2 },
            number => levels[number] = FindBestSettings(boards[number], number));
        Nights.Write(levels);
        foreach (var line in Nights.Report(".")) Console.WriteLine(line);
        return 0;
    }

    /// <summary>Returns the boards of all levels. Existing ones that are still valid stay as they are, and new ones take the places of the others.</summary>
    public static Level[] CreateBoards()
    {
        var lexicon = new Lexicon(Path.Combine("tools", "Words"));
        var generator = new LevelGenerator(lexicon, [new HashSet<string>()]);
        var rules = new LevelRules(lexicon);
        var themeWords = ReadWords(".");
        Level[] existingBoards = File.Exists(Nights.GetPath(".")) ? [.. Nights.Read(".").Select(static level => level.Level)] : [];
        var validBoards = existingBoards.Where(board => !HalloweenCheck.FindBoardErrors(board, rules, themeWords).Any()).ToArray();
        var usedWheels = validBoards.Select(static board => board.SortedLetters).ToHashSet();
        // If possible, a new board has as many letters as the one that it replaces: the first nights have small wheels.
        var neededLengths = existingBoards.Except(validBoards).Select(static board => board.Letters.Length).ToHashSet();
        var newBoards = themeWords.Where(word => lexicon.AnswerWords.Contains(word) && !usedWheels.Contains(Spelling.SortLetters(word)))
            .OrderByDescending(word => neededLengths.Contains(word.Length))
            .Select(word => CreateBoard(generator, lexicon, word)).OfType<Level>()
            .DistinctBy(static board => board.SortedLetters).Take(Nights.LevelCount - validBoards.Length)
            .OrderBy(static board => board.Letters.Length).ThenBy(static board => board.Words.Count);
        var freeNumbers = Enumerable.Range(1, Nights.LevelCount).Except(validBoards.Select(static board => board.Number));
        var numberedBoards = freeNumbers.Zip(newBoards, static (number, board) => board with { Number = number });
        return [.. validBoards.Concat(numberedBoards).OrderBy(static board => board.Number)];
    }

    public static string[] ReadWords(string root) =>
        File.ReadAllText(Path.Combine(root, "tools", "Halloween", "night.txt")).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Creates a board with a Halloween word and the best-known words from its letters. Returns null if there are too few of them.</summary>
    private static Level? CreateBoard(LevelGenerator generator, Lexicon lexicon, string themeWord)
    {
        var letters = Spelling.SortLetters(themeWord);
        if (lexicon.IsWheelRefused(letters)) return null;
        var others = lexicon.AnswerWords
            .Where(word => word != themeWord && Spelling.CanSpell(letters, Spelling.SortLetters(word)) && !lexicon.HasAddedS(word))
            .OrderBy(lexicon.GetGrade).ThenByDescending(static word => word.Length).ThenBy(static word => word, StringComparer.Ordinal).ToArray();
        for (var count = Math.Min(others.Length, themeWord.Length + 2); count >= MinWords - 1; count--)
        {
            try { return generator.Create([themeWord, .. others.Take(count)]); }
            // These words can't be laid out. With fewer words it is easier.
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
        var attempts = new List<(GardenLevel Level, double Deviation)>();
        for (var moves = 2; moves <= board.Words.Count; moves++)
        {
            foreach (var (atStart, maxButterflies) in ((int, int)[])[(2, 3), (4, 5)])
            {
                var level = new GardenLevel(board, [], moves, Target: 2, ChainChance: 60, MinChainChance: 10, atStart, maxButterflies)
                    .RaiseTarget(Players, wantedCareful);
                var careful = level.CountWins(Players, careful: true) / (double)Players;
                var careless = level.CountWins(Players, careful: false) / (double)Players;
                attempts.Add((level, Math.Abs(careful - wantedCareful) * 3 + Math.Abs(careless - wantedCareless)));
            }
        }
        return attempts.MinBy(static attempt => attempt.Deviation).Level;
    }
}
