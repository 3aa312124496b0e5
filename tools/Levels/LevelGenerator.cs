using Quillet.Tools.Check;
using Quillet.Tools.Words;

namespace Quillet.Tools.Levels;

/// <summary>
/// Generates crossword levels for the road, the daily puzzles, the gardens, the Halloween event and the postcard event, one after the other. It
/// keeps track of earlier levels, so that words and wheels don't return too soon.
/// </summary>
/// <param name="themes">Sets of words. Each level prefers the words of one of them.</param>
/// <param name="themeWeight">How much words of the theme are preferred.</param>
/// <param name="unfamiliarWordWeight">How much the preference for less-known words grows from world to world, from the third one on.</param>
internal sealed class LevelGenerator(Lexicon lexicon, IReadOnlyList<IReadOnlySet<string>> themes, double themeWeight = 2.5,
    int rows = LevelRules.MaxRows, int columns = LevelRules.MaxColumns, double unfamiliarWordWeight = 0)
{
    private const int Seed = 7;

    /// <summary>How many wheels are tried for a level, and how many boards for each wheel.</summary>
    private const int MaxWheels = 8, BoardsPerWheel = 120;

    /// <summary>After the last climbing world, levels have as many less-known words as in this world.</summary>
    private const int ModelWorld = 3;

    private readonly Random chance = new(Seed);

    /// <summary>The numbers of the levels with each word and with each wheel.</summary>
    private readonly Dictionary<string, List<int>> levelsOfWord = [], levelsOfWheel = [];

    /// <summary>Existing levels that stay as they are, by their numbers.</summary>
    private readonly Dictionary<int, Level> keptLevels = [];

    private readonly Dictionary<string, string[]> wheels = FindWheels(lexicon);

    /// <summary>The sorted letters of bonus words that people know.</summary>
    private readonly string[] knownBonusWords = [.. lexicon.BonusWords.Where(word => lexicon.GetGrade(word) < Lexicon.RareGrade).Select(Spelling.SortLetters)];

    /// <summary>The number of known bonus words for each wheel and minimum word length.</summary>
    private readonly Dictionary<string, int> bonusCounts = [];

    /// <summary>The number of the latest level that was created or taken from the kept ones.</summary>
    private int levelCount;

    /// <summary>
    /// Keeps an existing level, so that <see cref="TakeKeptLevel"/> returns it. Add all such levels before others are created: new levels must not repeat
    /// the words and wheels of later ones either.
    /// </summary>
    public void Keep(Level level)
    {
        keptLevels.Add(level.Number, level);
        AddUses(level);
    }

    /// <summary>Returns the next level if it is a kept one. Otherwise returns null, and the caller has to create it.</summary>
    public Level? TakeKeptLevel()
    {
        var level = keptLevels.GetValueOrDefault(levelCount + 1);
        if (level is not null) levelCount++;
        return level;
    }

    /// <summary>Creates a level with exactly these words.</summary>
    /// <param name="isSuitable">An additional condition for the layout.</param>
    public Level Create(string[] words, Func<IReadOnlyList<Answer>, bool>? isSuitable = null)
    {
        var longest = words.MaxBy(word => word.Length)!;
        var attempts = isSuitable is null ? 400 : 4000;
        var board = Enumerable.Range(0, attempts).Select(_ => LayOut(chance, longest, words.Except([longest]), words.Length))
            .Where(board => board.Count == words.Length && isSuitable?.Invoke(board.Words) != false).MaxBy(RateLayout)
            ?? throw new InvalidOperationException(
                $"{string.Join(' ', words)} can't be laid out: each word has to cross another one, "
                + "and there may be one word with an added S, but not beside the same word without it");
        return Finish(board, longest, hasCoins: false);
    }

    /// <summary>Creates a level that meets the requirements, with fewer words if there is no other way.</summary>
    /// <param name="world">The index of the level's theme. On the road this is the world, and for a daily puzzle the day of the year.</param>
    public Level Create(LevelSpec spec, int world)
    {
        var wordValues = lexicon.AnswerWords.ToDictionary(word => word, word => GetWordValue(word, world));
        for (; spec.WordCount > 1; spec = spec with { WordCount = spec.WordCount - 1 })
        {
            var tries = wheels.Where(wheel => wheel.Key.Length == spec.LetterCount && IsWheelAvailable(wheel.Key))
                .Select(wheel => (wheel.Key, Words: FindUsableWords(wheel.Value, spec)))
                .Where(wheel => wheel.Words.Count >= spec.WordCount && wheel.Words[0].Length == spec.LetterCount)
                .Select(wheel => (wheel.Words, Rating: RateWheel(wheel.Key, wheel.Words, spec, wordValues)))
                .OrderByDescending(wheel => wheel.Rating).Take(MaxWheels)
                .SelectMany(wheel => Enumerable.Repeat(wheel, BoardsPerWheel)).ToArray();
            // Each try has its own random seed, so that the result doesn't depend on the order in which threads finish.
            var boards = new CrosswordBuilder[tries.Length];
            Parallel.For(0, tries.Length, i => boards[i] = LayOut(new(levelCount * tries.Length + i), tries[i].Words, spec, wordValues));
            var best = boards.Zip(tries).Where(made => Matches(made.First, spec))
                .OrderByDescending(made => made.Second.Rating + RateLayout(made.First) + made.First.Words.Average(word => wordValues[word.Word]) * 2)
                .FirstOrDefault().First;
            if (best is not null) return Finish(best, best.Words.MaxBy(word => word.Word.Length)!.Word, spec.HasCoins);
        }
        throw new InvalidOperationException($"No wheel of {spec.LetterCount} letters is left for level {levelCount + 1}");
    }

    /// <summary>Returns all sets of letters that spell at least one answer completely, each with all answers they can spell, the longest first.</summary>
    private static Dictionary<string, string[]> FindWheels(Lexicon lexicon)
    {
        var answers = lexicon.AnswerWords.OrderByDescending(word => word.Length).ThenBy(word => word, StringComparer.Ordinal)
            .Select(word => (Word: word, Sorted: Spelling.SortLetters(word))).ToArray();
        return answers.Select(answer => answer.Sorted).Distinct().Where(letters => !lexicon.IsWheelRefused(letters)).AsParallel().AsOrdered()
            .Select(letters => (letters, words: answers.Where(answer => Spelling.CanSpell(letters, answer.Sorted)).Select(answer => answer.Word)))
            .AsEnumerable().ToDictionary(wheel => wheel.letters, wheel => wheel.words.ToArray());
    }

    private List<string> FindUsableWords(string[] words, LevelSpec spec) =>
        [.. words.Where(word => word.Length >= spec.MinWordLength && (word.Length == 3 || CountLevelsTo(word, levelsOfWord) > LevelRules.MinWordDistance))];

    private bool IsWheelAvailable(string letters) => CountLevelsTo(letters, levelsOfWheel) >= LevelRules.MinWheelDistance;

    /// <summary>
    /// Returns how many levels lie between the one to be created and the nearest one with a word or wheel, before or after it. If there is none, this is a
    /// large number.
    /// </summary>
    private int CountLevelsTo(string wordOrWheel, Dictionary<string, List<int>> uses) =>
        uses.TryGetValue(wordOrWheel, out var numbers) ? numbers.Min(number => Math.Abs(number - (levelCount + 1))) - 1 : int.MaxValue;

    /// <summary>Rates a wheel before boards are tried. Good ones have known and themed words, anagrams, and few words with an added S.</summary>
    private double RateWheel(string letters, List<string> words, LevelSpec spec, Dictionary<string, double> wordValues)
    {
        var full = words.TakeWhile(word => word.Length == spec.LetterCount).ToArray();
        return full.Max(word => wordValues[word] - GetInflectionPenalty(word))
            + words.Average(word => wordValues[word]) * 2
            + Math.Min(full.Length - 1, 2) * 0.7
            + Math.Min(words.Count - spec.WordCount, 5) * 0.15
            - Math.Max(0, LevelRules.MinBonusWords - CountRemainingBonusWords(letters, spec)) * 2
            + chance.NextDouble() * 3;

        double GetInflectionPenalty(string word)
        {
            if (lexicon.HasAddedS(word)) return 4;
            return word.EndsWith("ing") || word.EndsWith("ed") ? 1.5 : 0;
        }
    }

    /// <summary>Returns how many known bonus words remain when the answers are taken out.</summary>
    private int CountRemainingBonusWords(string letters, LevelSpec spec)
    {
        var key = letters + spec.MinWordLength;
        if (!bonusCounts.TryGetValue(key, out var count))
        {
            count = knownBonusWords.Count(word => word.Length >= spec.MinWordLength && Spelling.CanSpell(letters, word));
            bonusCounts[key] = count;
        }
        return count - spec.WordCount;
    }

    /// <summary>Returns how much a word is preferred. Words of the theme come first, and words that were used often or recently come last.</summary>
    private double GetWordValue(string word, int world) =>
        (themes[world].Contains(word) ? themeWeight : 0)
        + RateFamiliarity(word, world)
        - (levelsOfWord.GetValueOrDefault(word)?.Count ?? 0) * (word.Length == 3 ? 0.12 : 0.5)
        - (word.Length == 3 && CountLevelsTo(word, levelsOfWord) <= 5 ? 2 : 0);

    /// <summary>
    /// Rates how well people know a word. The first two worlds avoid less-known words. Later ones increasingly prefer them, but not the rarest.
    /// </summary>
    private double RateFamiliarity(string word, int world)
    {
        var unfamiliarity = lexicon.GetGrade(word) switch { <= 10 => 0, <= 20 => 0.1, <= 35 => 0.5, _ => 0.9 };
        if (world < 2) return -2 * unfamiliarity;
        var comparableWorld = world < LevelFiles.ClimbingWorlds ? world : ModelWorld;
        var preference = unfamiliarWordWeight * (comparableWorld - 1) - 1;
        return preference * (preference > 0 ? Math.Min(unfamiliarity, 0.5) : unfamiliarity);
    }

    private CrosswordBuilder LayOut(Random chance, List<string> words, LevelSpec spec, Dictionary<string, double> wordValues)
    {
        var start = words.TakeWhile(word => word.Length == spec.LetterCount).MaxBy(word => Rate(word, addedSPenalty: 4, randomness: 1))!;
        var rest = words.Where(word => word != start).OrderByDescending(word => Rate(word, addedSPenalty: 2.5, randomness: 2.5) + word.Length * 0.25);
        return LayOut(chance, start, rest, spec.WordCount);

        double Rate(string word, double addedSPenalty, double randomness) =>
            wordValues[word] - (lexicon.HasAddedS(word) ? addedSPenalty : 0) + chance.NextDouble() * randomness;
    }

    private CrosswordBuilder LayOut(Random chance, string start, IEnumerable<string> words, int count)
    {
        var board = new CrosswordBuilder(chance, rows, columns);
        board.PlaceFirst(start, chance.Next(3) > 0);
        var remainingWords = words.ToList();
        var wordWithAddedS = lexicon.HasAddedS(start) ? start : null;
        // A word that doesn't fit at first may fit once other words are placed.
        bool hasAddedWord;
        do
        {
            hasAddedWord = false;
            for (var i = 0; i < remainingWords.Count && board.Count < count; i++)
            {
                var word = remainingWords[i];
                if (IsRepetitive(board, wordWithAddedS, word) || !board.TryAdd(word)) continue;
                if (lexicon.HasAddedS(word)) wordWithAddedS = word;
                remainingWords.RemoveAt(i);
                i--;
                hasAddedWord = true;
            }
        }
        while (hasAddedWord);
        return board;
    }

    /// <summary>Whether a word would be the second one with an added S on the board, or stand beside the same word with or without it.</summary>
    /// <param name="wordWithAddedS">The board's word with an added S; null if there is none.</param>
    private bool IsRepetitive(CrosswordBuilder board, string? wordWithAddedS, string word) =>
        wordWithAddedS is not null && (lexicon.HasAddedS(word) || lexicon.FindStem(wordWithAddedS) == word)
        || lexicon.FindStem(word) is { } stem && board.Has(stem);

    private static bool Matches(CrosswordBuilder board, LevelSpec spec) =>
        board.Count == spec.WordCount && board.Words.Min(word => word.Word.Length) == spec.MinWordLength;

    /// <summary>Good layouts have large cells, few gaps and many crossings.</summary>
    private static double RateLayout(CrosswordBuilder board) => board.CellSize * 9 + board.Fullness * 6 + (board.Crossings - board.Count) * 0.6;

    private Level Finish(CrosswordBuilder board, string longest, bool hasCoins)
    {
        levelCount++;
        var answers = board.Words
            .OrderBy(word => word.Word.Length).ThenBy(word => word.Word == longest).ThenBy(word => word.Row).ThenBy(word => word.Column)
            .Select((word, i) => (word with { Word = word.Word.ToUpperInvariant(), HasCoins = hasCoins && i == board.Count - 1 }).ToString());
        var level = new Level(levelCount, ShuffleWheel(longest).ToUpperInvariant(), board.Rows, board.Columns, [.. answers]);
        AddUses(level);
        return level;
    }

    private void AddUses(Level level)
    {
        foreach (var word in level.Words) AddUse(word.Word.ToLowerInvariant(), levelsOfWord);
        AddUse(level.SortedLetters, levelsOfWheel);

        void AddUse(string wordOrWheel, Dictionary<string, List<int>> uses)
        {
            uses.TryAdd(wordOrWheel, []);
            uses[wordOrWheel].Add(level.Number);
        }
    }

    /// <summary>Shuffles the letters so that the wheel reveals as few words as possible, clockwise or anticlockwise.</summary>
    private string ShuffleWheel(string letters) =>
        Enumerable.Range(0, 60).Select(_ =>
        {
            var mixed = letters.ToCharArray();
            chance.Shuffle(mixed);
            return new string(mixed);
        }).MinBy(RateRevealedWords)!;

    private int RateRevealedWords(string letters) =>
        Spelling.GetWordsAroundWheel(letters).Sum(word =>
        {
            if (lexicon.IsRude(word)) return 100;
            return lexicon.AnswerWords.Contains(word) ? word.Length - 2 : 0;
        });
}
