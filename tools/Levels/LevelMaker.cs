/*
 * Builds numbered crossword levels, either from words chosen by hand or from an aim and a world's
 * theme. For an aim, the wheels are filtered and rated, the best get a series of random boards,
 * and the board with the highest total wins. Both ways end in Finish, which numbers the level,
 * records its words and retires its wheel. Later ratings read these records and all draws share
 * one random generator, so the levels depend on the order of the calls.
 */
using Quillet.Tools.Words;

namespace Quillet.Tools.Levels;

/// <summary>Makes one level after the other and remembers what stood in those before.</summary>
internal sealed class LevelMaker(Lexicon lexicon, IReadOnlyList<IReadOnlySet<string>> themes)
{
    /// <summary>An answer of four letters or more doesn't come back within so many levels.</summary>
    public const int Rest = 8;

    public const int MostRows = 8, MostColumns = 9;

    /// <summary>
    /// For each number of words tried, at most 8 * 60 = 480 boards are laid out.
    /// </summary>
    private const int Wheels = 8, Boards = 60;

    private readonly Random chance = new(7);
    /// <summary>
    /// The number of the latest level with a word, and how many levels had it. Finish writes both
    /// before it changes words to upper case, so lookups match the lexicon's spelling.
    /// </summary>
    private readonly Dictionary<string, int> lastSeen = [], timesSeen = [];
    private readonly Dictionary<string, string[]> wheels = FindWheels(lexicon);
    /// <summary>
    /// Counts of known bonus words before answers are subtracted, by letters and shortest length,
    /// such as "aeinrt3".
    /// </summary>
    private readonly Dictionary<string, int> bonus = [];
    /// <summary>
    /// The number of finished levels. While a level is being made, this is still the number of the
    /// one before.
    /// </summary>
    private int number;

    /// <summary>Lays out a level whose words were chosen by hand.</summary>
    public Level Make(string[] words)
    {
        var longest = words.MaxBy(word => word.Length)!;
        // Except also drops duplicates, so a list with a repeated word never reaches words.Length
        // and ends in the exception. So do two plurals, or a word with its own plural, because Lay
        // refuses them.
        var board = Enumerable.Range(0, 400).Select(_ => Lay(longest, words.Except([longest]), words.Length))
            .Where(board => board.Count == words.Length).MaxBy(Beauty)
            ?? throw new InvalidOperationException($"{string.Join(' ', words)} can't be laid out");
        return Finish(board, longest, false);
    }

    /// <summary>
    /// Looks for the best board for the aim. If no board is whole, it starts again with one word
    /// fewer, while the letters and the shortest length stay.
    /// </summary>
    public Level Make(Aim aim, int world)
    {
        for (; ; aim = aim with { Words = aim.Words - 1 })
        {
            // Usable keeps the longest words first, so Words[0] shows whether a word with all the
            // letters is left. Promise and Lay need one.
            var best = wheels.Where(wheel => wheel.Key.Length == aim.Letters)
                .Select(wheel => (Words: Usable(wheel.Value, aim), wheel.Key))
                .Where(wheel => wheel.Words.Count >= aim.Words && wheel.Words[0].Length == aim.Letters)
                .Select(wheel => (wheel.Words, Score: Promise(wheel.Key, wheel.Words, aim, world)))
                .OrderByDescending(wheel => wheel.Score).Take(Wheels)
                .SelectMany(wheel => Enumerable.Range(0, Boards).Select(_ => (Board: Lay(wheel.Words, aim, world), wheel.Score)))
                .Where(made => IsWhole(made.Board, aim))
                .OrderByDescending(made => made.Score + Beauty(made.Board) + Charm(made.Board, world)).FirstOrDefault();
            if (best.Board is not null) return Finish(best.Board, best.Board.Words.MaxBy(word => word.Word.Length)!.Word, aim.Coin);
        }
    }

    /// <summary>Every choice of letters that an answer uses up, with all answers in it, the longest first.</summary>
    private static Dictionary<string, string[]> FindWheels(Lexicon lexicon)
    {
        // The sort by length is stable, so words of equal length stay in ordinal order.
        var answers = lexicon.Answers.Order(StringComparer.Ordinal).OrderByDescending(word => word.Length).Select(word => (Word: word, Sorted: Spelling.Sorted(word))).ToArray();
        // Comparing sorted letters also rules out wheels that are anagrams of a refused word.
        var refused = lexicon.Refused.Select(Spelling.Sorted).ToHashSet();
        // Promise draws a random number for each wheel in turn, so the parallel query has to keep
        // the order for levels to be repeatable.
        return answers.Select(answer => answer.Sorted).Distinct().Where(letters => !refused.Contains(letters)).AsParallel().AsOrdered()
            .Select(letters => (letters, words: answers.Where(answer => Spelling.Holds(letters, answer.Sorted)).Select(answer => answer.Word).ToArray()))
            .ToDictionary(wheel => wheel.letters, wheel => wheel.words);
    }

    /// <summary>
    /// A word from level 10 is refused up to level 19, where number is 18 and 18 - 10 isn't above
    /// 8. It may return in level 20. The default of -99 lets new words pass.
    /// </summary>
    private List<string> Usable(string[] words, Aim aim) =>
        [.. words.Where(word => word.Length >= aim.Shortest && (word.Length == 3 || number - lastSeen.GetValueOrDefault(word, -99) > Rest))];

    /// <summary>How much a wheel is worth trying: known words, few plurals, something of the landscape, a pair of anagrams.</summary>
    private double Promise(string letters, List<string> words, Aim aim, int world)
    {
        var full = words.TakeWhile(word => word.Length == aim.Letters).ToArray();
        var best = full.Max(word => Worth(word, world) - (lexicon.IsPlural(word) ? 4 : 0) - (word.EndsWith("ing") || word.EndsWith("ed") ? 1.5 : 0));
        var left = BonusLeft(letters, aim);
        // With three full-length words, five words to spare and one bonus word left, this adds 1.4
        // + 0.75 - 4 = -1.85 to the best word's value, plus chance.
        return best + Math.Min(full.Length - 1, 2) * 0.7 + Math.Min(words.Count - aim.Words, 5) * 0.15 - Math.Max(0, 3 - left) * 2 + chance.NextDouble() * 3;
    }

    /// <summary>The bonus words that people know and that the grid will leave over.</summary>
    private int BonusLeft(string letters, Aim aim)
    {
        var key = letters + aim.Shortest;
        if (!bonus.TryGetValue(key, out var count))
            bonus[key] = count = lexicon.Bonus.Count(word => word.Length >= aim.Shortest && word.Length <= letters.Length && lexicon.GradeOf(word) < Lexicon.Rare && Spelling.Holds(letters, Spelling.Sorted(word)));
        return count - aim.Words;
    }

    /// <summary>
    /// A four-letter word of grade 30, seen twice, gets -0.5 * 2 - 2 * 0.5 = -2 in world 1. The
    /// theme would lift it to 0.5.
    /// </summary>
    private double Worth(string word, int world) =>
        (themes[world].Contains(word) ? 2.5 : 0)
        - lexicon.GradeOf(word) switch { <= 10 => 0, <= 20 => 0.1, <= 35 => 0.5, _ => 0.9 } * (world < 2 ? 2 : 1)
        - timesSeen.GetValueOrDefault(word) * (word.Length == 3 ? 0.12 : 0.5)
        - (word.Length == 3 && number - lastSeen.GetValueOrDefault(word, -99) <= 5 ? 2 : 0);

    private Board Lay(List<string> words, Aim aim, int world)
    {
        var start = words.TakeWhile(word => word.Length == aim.Letters).MaxBy(word => Worth(word, world) - (lexicon.IsPlural(word) ? 4 : 0) + chance.NextDouble())!;
        // This query runs once, at ToList in the other Lay. Its random part gives each board of a
        // wheel another order of words.
        var rest = words.Where(word => word != start)
            .OrderByDescending(word => Worth(word, world) + word.Length * 0.25 - (lexicon.IsPlural(word) ? 2.5 : 0) + chance.NextDouble() * 2.5);
        return Lay(start, rest, aim.Words);
    }

    private Board Lay(string start, IEnumerable<string> words, int count)
    {
        var board = new Board(chance, MostRows, MostColumns);
        board.Start(start, chance.Next(3) > 0);
        var left = words.ToList();
        var plurals = lexicon.IsPlural(start) ? 1 : 0;
        // A word that finds no place at first may find one later.
        for (var placed = true; placed && board.Count < count;)
        {
            placed = false;
            for (var i = 0; i < left.Count && board.Count < count; i++)
            {
                var word = left[i];
                // TryAdd comes last because it changes the board. Words refused here stay in the
                // list for the next pass.
                if (lexicon.IsPlural(word) && plurals > 0 || HasTwin(board, word) || !board.TryAdd(word)) continue;
                if (lexicon.IsPlural(word)) plurals++;
                left.RemoveAt(i--);
                placed = true;
            }
        }
        return board;
    }

    /// <summary>A word and its own plural make a dull pair.</summary>
    private bool HasTwin(Board board, string word) =>
        board.Words.Any(other => lexicon.Singular(other.Word) == word || lexicon.Singular(word) == other.Word);

    /// <summary>
    /// The shortest length must really occur: with an aim of 3, a board without a three-letter word
    /// is rejected.
    /// </summary>
    private static bool IsWhole(Board board, Aim aim) =>
        board.Count == aim.Words && board.Words.Min(word => word.Word.Length) == aim.Shortest;

    /// <summary>Large cells, and words that hold together.</summary>
    private static double Beauty(Board board) => board.CellSize * 9 + (board.Crossings - board.Count) * 0.25;

    private double Charm(Board board, int world) => board.Words.Average(word => Worth(word.Word, world)) * 2;

    private Level Finish(Board board, string longest, bool coin)
    {
        // Counting comes first, so that the words are recorded under this level's own number.
        number++;
        foreach (var word in board.Words)
        {
            lastSeen[word.Word] = number;
            timesSeen[word.Word] = timesSeen.GetValueOrDefault(word.Word) + 1;
        }
        wheels.Remove(Spelling.Sorted(longest));
        // The longest word goes last even among words of equal length, and the coin goes to that
        // last answer.
        var answers = board.Words.OrderBy(word => word.Word.Length).ThenBy(word => word.Word == longest).ThenBy(word => word.Row).ThenBy(word => word.Column)
            .Select((word, i) => (word with { Word = word.Word.ToUpperInvariant(), Coin = coin && i == board.Count - 1 }).ToString());
        return new(number, Mixed(longest).ToUpperInvariant(), board.Rows, board.Columns, [.. answers]);
    }

    /// <summary>The letters in an order that gives no word away, read either way round the wheel.</summary>
    private string Mixed(string letters) =>
        Enumerable.Range(0, 60).Select(_ => { var mixed = letters.ToCharArray(); chance.Shuffle(mixed); return new string(mixed); }).MinBy(GivenAway)!;

    private int GivenAway(string letters)
    {
        // Doubling the letters lets words run past the end: "tacs" backwards becomes "scatscat",
        // which contains "cats". If that is an answer, it costs 4 - 2 = 2 points.
        var round = letters + letters;
        var back = string.Concat(round.Reverse());
        return Enumerable.Range(0, letters.Length).SelectMany(start => Enumerable.Range(3, letters.Length - 2).SelectMany(length => new[] { round.Substring(start, length), back.Substring(start, length) }))
            .Sum(word => lexicon.Refused.Contains(word) ? 100 : lexicon.Answers.Contains(word) ? word.Length - 2 : 0);
    }
}
