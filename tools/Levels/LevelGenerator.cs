using Quillet.Tools.Check;
using Quillet.Tools.Words;

namespace Quillet.Tools.Levels;

/// <summary>Makes one level after the other and remembers what stood in those before.</summary>
/// <param name="themes">Words that belong together, to choose from by number.</param>
/// <param name="weight">How much rather they are taken than others.</param>
/// <param name="curious">How much more words that fewer people know are liked from world to world, from the third on.</param>
internal sealed class LevelGenerator(Lexicon lexicon, IReadOnlyList<IReadOnlySet<string>> themes, double weight = 2.5,
    int rows = LevelRules.MostRows, int columns = LevelRules.MostColumns, double curious = 0)
{
    private const int Seed = 7, Wheels = 8, Boards = 120;

    /// <summary>Behind the climb people are asked for no more of such words than here.</summary>
    private const int Calm = 3;

    private readonly Random chance = new(Seed);
    private readonly Dictionary<string, int> lastSeen = [], timesSeen = [], lastTurned = [];
    private readonly Dictionary<string, string[]> wheels = FindWheels(lexicon);
    private readonly string[] known = [.. lexicon.Bonus.Where(word => lexicon.GetGrade(word) < Lexicon.Rare).Select(Spelling.Sorted)];
    private readonly Dictionary<string, int> bonus = [];
    private int number;

    /// <summary>Lays out a level whose words were chosen by hand.</summary>
    /// <param name="wanted">What its layout has to be like besides.</param>
    public Level Create(string[] words, Func<IReadOnlyList<Answer>, bool>? wanted = null)
    {
        var longest = words.MaxBy(word => word.Length)!;
        var board = Enumerable.Range(0, wanted is null ? 400 : 4000).Select(_ => Lay(chance, longest, words.Except([longest]), words.Length))
            .Where(board => board.Count == words.Length && wanted?.Invoke(board.Words) != false).MaxBy(Beauty)
            ?? throw new InvalidOperationException(
                $"{string.Join(' ', words)} can't be laid out: each word has to cross another one, and there may be one plural, without its singular");
        return Finish(board, longest, false);
    }

    public Level Create(LevelSpec aim, int world)
    {
        var worth = lexicon.Answers.ToDictionary(word => word, word => Worth(word, world));
        for (; aim.WordCount > 1; aim = aim with { WordCount = aim.WordCount - 1 })
        {
            var tries = wheels.Where(wheel => wheel.Key.Length == aim.LetterCount && IsRested(wheel.Key))
                .Select(wheel => (wheel.Key, Words: Usable(wheel.Value, aim)))
                .Where(wheel => wheel.Words.Count >= aim.WordCount && wheel.Words[0].Length == aim.LetterCount)
                .Select(wheel => (wheel.Words, Promise: Promise(wheel.Key, wheel.Words, aim, worth)))
                .OrderByDescending(wheel => wheel.Promise).Take(Wheels)
                .SelectMany(wheel => Enumerable.Repeat(wheel, Boards)).ToArray();
            // Each try has a chance of its own, so that the order in which they end changes nothing.
            var boards = new CrosswordBuilder[tries.Length];
            Parallel.For(0, tries.Length, i => boards[i] = Lay(new(number * tries.Length + i), tries[i].Words, aim, worth));
            var best = boards.Zip(tries).Where(made => IsWhole(made.First, aim))
                .OrderByDescending(made => made.Second.Promise + Beauty(made.First) + made.First.Words.Average(word => worth[word.Word]) * 2)
                .FirstOrDefault().First;
            if (best is not null) return Finish(best, best.Words.MaxBy(word => word.Word.Length)!.Word, aim.HasCoin);
        }
        throw new InvalidOperationException($"No wheel of {aim.LetterCount} letters is left for level {number + 1}");
    }

    /// <summary>Every choice of letters that an answer uses up, with all answers in it, the longest first.</summary>
    private static Dictionary<string, string[]> FindWheels(Lexicon lexicon)
    {
        var answers = lexicon.Answers.OrderByDescending(word => word.Length).ThenBy(word => word, StringComparer.Ordinal)
            .Select(word => (Word: word, Sorted: Spelling.Sorted(word))).ToArray();
        var refused = lexicon.Refused.Select(Spelling.Sorted).ToHashSet();
        return answers.Select(answer => answer.Sorted).Distinct().Where(letters => !refused.Contains(letters)).AsParallel().AsOrdered()
            .Select(letters => (letters, words: answers.Where(answer => Spelling.CanSpell(letters, answer.Sorted)).Select(answer => answer.Word)))
            .AsEnumerable().ToDictionary(wheel => wheel.letters, wheel => wheel.words.ToArray());
    }

    private List<string> Usable(string[] words, LevelSpec aim) =>
        [.. words.Where(word => word.Length >= aim.MinWordLength && (word.Length == 3 || LevelsSince(word) > LevelRules.MinWordDistance))];

    private bool IsRested(string letters) => !lastTurned.TryGetValue(letters, out var last) || number - last >= LevelRules.MinWheelDistance;

    private int LevelsSince(string word) => number - lastSeen.GetValueOrDefault(word, -99);

    /// <summary>How much a wheel is worth trying: known words, few plurals, something of the landscape, a pair of anagrams.</summary>
    private double Promise(string letters, List<string> words, LevelSpec aim, Dictionary<string, double> worth)
    {
        var full = words.TakeWhile(word => word.Length == aim.LetterCount).ToArray();
        var best = full.Max(word => worth[word] - (lexicon.IsPlural(word) ? 4 : word.EndsWith("ing") || word.EndsWith("ed") ? 1.5 : 0));
        return best
            + words.Average(word => worth[word]) * 2
            + Math.Min(full.Length - 1, 2) * 0.7
            + Math.Min(words.Count - aim.WordCount, 5) * 0.15
            - Math.Max(0, LevelRules.EnoughBonus - BonusLeft(letters, aim)) * 2
            + chance.NextDouble() * 3;
    }

    /// <summary>The bonus words that people know and that the grid will leave over.</summary>
    private int BonusLeft(string letters, LevelSpec aim)
    {
        var key = letters + aim.MinWordLength;
        if (!bonus.TryGetValue(key, out var count))
            bonus[key] = count = known.Count(word => word.Length >= aim.MinWordLength && Spelling.CanSpell(letters, word));
        return count - aim.WordCount;
    }

    private double Worth(string word, int world) =>
        (themes[world].Contains(word) ? weight : 0)
        + Renown(word, world)
        - timesSeen.GetValueOrDefault(word) * (word.Length == 3 ? 0.12 : 0.5)
        - (word.Length == 3 && LevelsSince(word) <= 5 ? 2 : 0);

    /// <summary>At first a word has to be known; later on one that fewer people know is welcome, though none of the very rare ones before others.</summary>
    private double Renown(string word, int world)
    {
        var strange = lexicon.GetGrade(word) switch { <= 10 => 0, <= 20 => 0.1, <= 35 => 0.5, _ => 0.9 };
        var liking = world < 2 ? -2 : curious * ((world < LevelFiles.ClimbingWorlds ? world : Calm) - 1) - 1;
        return liking * (liking > 0 ? Math.Min(strange, 0.5) : strange);
    }

    private CrosswordBuilder Lay(Random chance, List<string> words, LevelSpec aim, Dictionary<string, double> worth)
    {
        double Appeal(string word, double plural, double spread) => worth[word] - (lexicon.IsPlural(word) ? plural : 0) + chance.NextDouble() * spread;
        var start = words.TakeWhile(word => word.Length == aim.LetterCount).MaxBy(word => Appeal(word, 4, 1))!;
        var rest = words.Where(word => word != start).OrderByDescending(word => Appeal(word, 2.5, 2.5) + word.Length * 0.25);
        return Lay(chance, start, rest, aim.WordCount);
    }

    private CrosswordBuilder Lay(Random chance, string start, IEnumerable<string> words, int count)
    {
        var board = new CrosswordBuilder(chance, rows, columns);
        board.PlaceFirst(start, chance.Next(3) > 0);
        var left = words.ToList();
        var plural = lexicon.IsPlural(start) ? start : null;
        // A word that finds no place at first may find one later.
        for (var placed = true; placed && board.Count < count;)
        {
            placed = false;
            for (var i = 0; i < left.Count && board.Count < count; i++)
            {
                var word = left[i];
                if (IsDull(board, plural, word) || !board.TryAdd(word)) continue;
                if (lexicon.IsPlural(word)) plural = word;
                left.RemoveAt(i--);
                placed = true;
            }
        }
        return board;
    }

    /// <summary>One plural is enough, and never beside its own singular.</summary>
    private bool IsDull(CrosswordBuilder board, string? plural, string word) =>
        plural is not null && (lexicon.IsPlural(word) || lexicon.Singular(plural) == word)
        || lexicon.Singular(word) is { } singular && board.Has(singular);

    private static bool IsWhole(CrosswordBuilder board, LevelSpec aim) =>
        board.Count == aim.WordCount && board.Words.Min(word => word.Word.Length) == aim.MinWordLength;

    /// <summary>Large cells, few gaps, and words that hold together.</summary>
    private static double Beauty(CrosswordBuilder board) => board.CellSize * 9 + board.Fullness * 6 + (board.Crossings - board.Count) * 0.6;

    private Level Finish(CrosswordBuilder board, string longest, bool coin)
    {
        number++;
        foreach (var word in board.Words)
        {
            lastSeen[word.Word] = number;
            timesSeen[word.Word] = timesSeen.GetValueOrDefault(word.Word) + 1;
        }
        lastTurned[Spelling.Sorted(longest)] = number;
        var answers = board.Words
            .OrderBy(word => word.Word.Length).ThenBy(word => word.Word == longest).ThenBy(word => word.Row).ThenBy(word => word.Column)
            .Select((word, i) => (word with { Word = word.Word.ToUpperInvariant(), Coin = coin && i == board.Count - 1 }).ToString());
        return new(number, Mixed(longest).ToUpperInvariant(), board.Rows, board.Columns, [.. answers]);
    }

    /// <summary>The letters in an order that gives no word away, read either way round the wheel.</summary>
    private string Mixed(string letters) =>
        Enumerable.Range(0, 60).Select(_ =>
        {
            var mixed = letters.ToCharArray();
            chance.Shuffle(mixed);
            return new string(mixed);
        }).MinBy(GivenAway)!;

    private int GivenAway(string letters) =>
        Spelling.GetWordsAroundWheel(letters).Sum(word => lexicon.IsRude(word) ? 100 : lexicon.Answers.Contains(word) ? word.Length - 2 : 0);
}
