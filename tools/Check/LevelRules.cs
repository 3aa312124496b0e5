using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tools.Check;

/// <summary>The rules for the levels of the classic game: for each level, each place, and the whole map.</summary>
public sealed class LevelRules(Lexicon lexicon)
{
    public const int MostRows = 8, MostColumns = 9, MostWords = 12;

    /// <summary>The least share of the board's cells that hold letters.</summary>
    private const double MinFilledShare = 0.36;

    /// <summary>In levels. An answer of four letters or more must not return within this distance.</summary>
    public const int MinWordDistance = 8;

    /// <summary>In levels. The same letters must not be on the wheel again within this distance.</summary>
    public const int MinWheelDistance = 1000;

    /// <summary>Per level.</summary>
    public const int MostPlurals = 1;

    /// <summary>The grade from which words are known but not common, and how many of them a level may contain.</summary>
    public const int Uncommon = 40, MostUncommon = 3;

    public const int MaxFirstCoinLevel = 20;

    /// <summary>The grade from which words are less known, and the first world (counted from 0) that has more of them.</summary>
    public const int LessKnown = 35, FirstLessKnownWorld = 2;

    /// <summary>The level that gives away a hint which reveals a letter of every word, and how many words it needs for that.</summary>
    public const int HintLesson = 50, FewestWordsOfHintLesson = 9;

    /// <summary>The minimum size of the levels after <see cref="LevelFiles.ClimbingWorlds"/>, where difficulty no longer rises.</summary>
    public const int MinLettersAfterClimb = 6, MinWordsAfterClimb = 10;

    /// <summary>How far the average effort of those levels may be from that of the sixth and seventh world.</summary>
    private const double EffortTolerance = 1;

    /// <summary>The places of the sixth and seventh world.</summary>
    private static readonly Range ModelPlaces = (5 * LevelFiles.PlacesPerWorld)..(7 * LevelFiles.PlacesPerWorld);

    /// <summary>Most levels have at least this many bonus words that people know.</summary>
    public const int EnoughBonus = 3;

    /// <summary>Bonus words that people know, with their letters in alphabetical order.</summary>
    private readonly (string Word, string Sorted)[] knownBonusWords =
        [.. lexicon.Bonus.Where(word => lexicon.GetGrade(word) < Lexicon.Rare).Select(word => (word, Spelling.SortLetters(word)))];

    /// <summary>Returns the minimum number of letters on the wheel. Larger wheels are introduced in single levels first.</summary>
    public static int FewestLetters(int number) => number switch
    {
        < 20 => Lexicon.Shortest,
        < 60 => number % 5 == 0 ? 6 : 4,
        _ => number % 2 != 0 ? 5 : number >= 110 && number % 10 == 0 ? 7 : 6,
    };

    /// <param name="places">The levels of every place on the map, in playing order.</param>
    public IEnumerable<string> FindErrors(IReadOnlyList<IReadOnlyList<Level>> places)
    {
        Level[] levels = [.. places.SelectMany(place => place)];
        var unreadable = levels.SelectMany((level, i) =>
            level.Answers.Where(text => !CanRead(text)).Select(text => $"level {i + 1}: can't read the answer \"{text}\"")).ToArray();
        if (unreadable.Length > 0) return unreadable;
        return
        [
            .. levels.SelectMany((level, i) => FindLevelErrors(level, i).Select(text => $"level {i + 1} ({level.Letters}): {text}")),
            .. FindRepetitions(levels),
            .. FindCoinErrors(levels),
            .. FindWorldErrors(places),
            .. places.SelectMany((_, i) => FindPlaceErrors(places, i).Select(text => $"{GetPlaceName(i)}: {text}")),
        ];
    }

    /// <summary>Returns the bonus words that people know and that the level's letters spell.</summary>
    public IEnumerable<string> GetRemainingBonusWords(Level level)
    {
        var letters = Spelling.SortLetters(level.Letters.ToLowerInvariant());
        var answers = level.Words.Select(word => word.Word.ToLowerInvariant()).ToHashSet();
        var shortest = answers.Min(word => word.Length);
        return knownBonusWords.Where(word => word.Word.Length >= shortest && Spelling.CanSpell(letters, word.Sorted) && !answers.Contains(word.Word))
            .Select(word => word.Word);
    }

    /// <summary>Returns how difficult a level is. More letters, more and longer words, and rarer words add to it.</summary>
    public double GetEffort(Level level) =>
        level.Letters.Length + level.Words.Sum(word => 0.6 + 0.1 * word.Word.Length + lexicon.GetGrade(word.Word.ToLowerInvariant()) / 100.0);

    /// <summary>Returns the share of a world's answers that are less known, from 0 to 1.</summary>
    public double LessKnownShare(IEnumerable<IReadOnlyList<Level>> world)
    {
        string[] words =
            [.. world.SelectMany(static place => place).SelectMany(static level => level.Words).Select(static word => word.Word.ToLowerInvariant())];
        return words.Length == 0 ? 0 : words.Count(word => lexicon.GetGrade(word) >= LessKnown) / (double)words.Length;
    }

    private IEnumerable<string> FindWorldErrors(IReadOnlyList<IReadOnlyList<Level>> places)
    {
        double[] shares = [.. places.Chunk(LevelFiles.PlacesPerWorld).Select(LessKnownShare)];
        for (var world = FirstLessKnownWorld; world < shares.Length; world++)
            if (shares[world] <= shares.Take(FirstLessKnownWorld).Max())
                yield return $"world {world + 1} has no more words that fewer people know than the first ones";
    }

    private static bool CanRead(string text)
    {
        try { return Answer.Parse(text).Word.All(char.IsAsciiLetterUpper); }
        catch (FormatException) { return false; }
    }

    private IEnumerable<string> FindLevelErrors(Level level, int index)
    {
        if (level.Number != index + 1) yield return $"it calls itself level {level.Number}";
        if (level.Letters.Length is < Lexicon.Shortest or > Lexicon.Longest || !level.Letters.All(char.IsAsciiLetterUpper))
            yield return "the wheel needs three to seven letters";
        var isSmall = index < FirstLevelOfWorld(LevelFiles.ClimbingWorlds)
            ? level.Letters.Length < FewestLetters(index + 1)
            : level.Letters.Length < MinLettersAfterClimb || level.Words.Count < MinWordsAfterClimb;
        if (isSmall) yield return "it is too small for this part of the road";
        if (level.Words.Count is < 2 or > MostWords) { yield return $"there are {level.Words.Count} words"; yield break; }
        if (index >= 3 && level.Words.All(word => word.Word.Length != level.Letters.Length)) yield return "no answer uses every letter";

        var words = level.Words.Select(word => word.Word.ToLowerInvariant()).ToArray();
        var shortest = words.Min(word => word.Length);
        if (shortest < 3 || shortest > (index < FirstLevelOfWorld(2) ? 3 : 4)) yield return $"the shortest answer has {shortest} letters";
        if (words.Count(lexicon.IsPlural) > MostPlurals) yield return $"too many plurals: {string.Join(' ', words.Where(lexicon.IsPlural))}";
        if (words.Count(IsUncommon) > MostUncommon) yield return $"too many uncommon words: {string.Join(' ', words.Where(IsUncommon))}";
        if (level.Words.SkipLast(1).Any(word => word.Coin)) yield return "only the last answer may carry coins";
        if (index + 1 == HintLesson && words.Length < FewestWordsOfHintLesson) yield return "one hint for every word would nearly end this level";
        foreach (var text in FindCrosswordErrors(level, MostRows, MostColumns)) yield return text;
    }

    /// <summary>Checks the rules that apply to crosswords in all modes: allowed words that the wheel can spell, and a connected board.</summary>
    public IEnumerable<string> FindCrosswordErrors(Level level, int mostRows, int mostColumns)
    {
        var letters = Spelling.SortLetters(level.Letters);
        var words = level.Words.Select(word => word.Word.ToLowerInvariant()).ToArray();
        foreach (var word in words.GroupBy(word => word).Where(group => group.Count() > 1)) yield return $"{word.Key} stands there twice";
        foreach (var word in words)
        {
            if (!Spelling.CanSpell(letters, Spelling.SortLetters(word.ToUpperInvariant()))) yield return $"{word} can't be spelled";
            if (!lexicon.Answers.Contains(word)) yield return $"{word} is no word for a grid";
            if (!lexicon.Bonus.Contains(word)) yield return $"{word} is missing in the bonus list";
        }
        foreach (var word in Spelling.GetWordsAroundWheel(level.Letters.ToLowerInvariant()).Where(lexicon.IsRude))
            yield return $"the wheel seems to say {word}";
        foreach (var text in FindGridErrors(level, mostRows, mostColumns)) yield return text;
    }

    private bool IsUncommon(string word) => lexicon.GetGrade(word) >= Uncommon;

    internal static IEnumerable<string> FindGridErrors(Level level, int mostRows = MostRows, int mostColumns = MostColumns)
    {
        if (level.Rows > mostRows || level.Columns > mostColumns) yield return $"{level.Rows} x {level.Columns} cells are too many";
        var cells = new Dictionary<(int Row, int Column), char>();
        foreach (var word in level.Words)
            foreach (var (row, column, letter) in word.Cells)
                if (!cells.TryAdd((row, column), letter) && cells[(row, column)] != letter)
                    yield return $"{word.Word} crosses another letter at {row}, {column}";
        var (rows, columns) = (cells.Keys.Max(cell => cell.Row) + 1, cells.Keys.Max(cell => cell.Column) + 1);
        if ((rows, columns) != (level.Rows, level.Columns) || cells.Keys.Min(cell => cell.Row) > 0 || cells.Keys.Min(cell => cell.Column) > 0)
            yield return $"the words fill {rows} x {columns} cells, not {level.Rows} x {level.Columns}";
        if (cells.Count < MinFilledShare * rows * columns) yield return "the words straggle over the board";
        if (!IsConnected(cells.Keys)) yield return "the words don't hang together";
        var answers = level.Words.Select(word => (word.Row, word.Column, word.Across, word.Word)).ToHashSet();
        foreach (var run in FindRuns(cells).Where(run => !answers.Contains(run))) yield return $"{run.Word} stands there by accident";
    }

    private static bool IsConnected(IEnumerable<(int Row, int Column)> cells)
    {
        var left = cells.ToHashSet();
        var reached = new Queue<(int Row, int Column)>([left.First()]);
        left.Remove(reached.Peek());
        while (reached.TryDequeue(out var cell))
            foreach (var next in new[] { (cell.Row - 1, cell.Column), (cell.Row + 1, cell.Column), (cell.Row, cell.Column - 1), (cell.Row, cell.Column + 1) })
                if (left.Remove(next)) reached.Enqueue(next);
        return left.Count == 0;
    }

    /// <summary>Returns everything that reads like a word on the board: two or more adjacent letters, across or down.</summary>
    private static IEnumerable<(int Row, int Column, bool Across, string Word)> FindRuns(Dictionary<(int Row, int Column), char> cells)
    {
        foreach (var across in new[] { true, false })
            foreach (var (row, column) in cells.Keys)
            {
                var (down, over) = across ? (0, 1) : (1, 0);
                if (cells.ContainsKey((row - down, column - over))) continue;
                var word = "";
                while (cells.TryGetValue((row + down * word.Length, column + over * word.Length), out var letter)) word += letter;
                if (word.Length > 1) yield return (row, column, across, word);
            }
    }

    private static IEnumerable<string> FindRepetitions(Level[] levels)
    {
        // The latest level in which each wheel and each word appeared, counted from 0.
        var lastOfWheel = new Dictionary<string, int>();
        var lastOfWord = new Dictionary<string, int>();
        for (var i = 0; i < levels.Length; i++)
        {
            var letters = Spelling.SortLetters(levels[i].Letters);
            if (lastOfWheel.TryGetValue(letters, out var before) && i - before < MinWheelDistance)
                yield return $"level {i + 1}: the wheel {levels[i].Letters} stood in level {before + 1} already";
            lastOfWheel[letters] = i;
            foreach (var word in levels[i].Words.Select(word => word.Word).Distinct().Where(word => word.Length > 3))
            {
                if (lastOfWord.TryGetValue(word, out var last) && i - last <= MinWordDistance)
                    yield return $"level {i + 1}: {word} stood in level {last + 1} already";
                lastOfWord[word] = i;
            }
        }
    }

    /// <summary>Prices of hints assume that levels with coins come at an even pace. The first must come early.</summary>
    private static IEnumerable<string> FindCoinErrors(Level[] levels)
    {
        int[] coins = [.. levels.Index().Where(level => level.Item.Words.Any(word => word.Coin)).Select(level => level.Index + 1)];
        if (coins.Length == 0 || coins[0] > MaxFirstCoinLevel) yield return $"the first coin level comes after level {MaxFirstCoinLevel}";
        foreach (var (before, next) in coins.Zip(coins.Skip(1).Append(levels.Length + 1)))
        {
            var isTooClose = next - before < 3 && next <= levels.Length;
            if (next - before > 7 || isTooClose)
                yield return $"the coin levels {before} and {next} are {next - before} levels apart";
        }
    }

    private IEnumerable<string> FindPlaceErrors(IReadOnlyList<IReadOnlyList<Level>> places, int index)
    {
        var place = places[index];
        var count = LevelFiles.GetLevelCount(index / LevelFiles.PlacesPerWorld, index % LevelFiles.PlacesPerWorld);
        if (place.Count != count) { yield return $"{place.Count} levels instead of {count}"; yield break; }
        if (index > 0 && place.Count(level => GetRemainingBonusWords(level).Count() >= EnoughBonus) < count * 0.75)
            yield return $"too many levels leave fewer than {EnoughBonus} bonus words";
        var (start, end) = (place.Take(count / 3).Average(GetEffort), place.TakeLast(count / 3).Average(GetEffort));
        if (end <= start) yield return "it doesn't end harder than it begins";
        if (index >= LevelFiles.ClimbingWorlds * LevelFiles.PlacesPerWorld)
        {
            if (Math.Abs(place.Average(GetEffort) - places.Take(ModelPlaces).SelectMany(static model => model).Average(GetEffort)) > EffortTolerance)
                yield return "it isn't as hard as the sixth and seventh world";
        }
        else if (index >= LevelFiles.PlacesPerWorld && start < places[index - LevelFiles.PlacesPerWorld].Take(count / 3).Average(GetEffort))
            yield return "it begins easier than the place five before it";
        if (index > 0 && start >= places[index - 1].TakeLast(count / 3).Average(GetEffort)) yield return "it doesn't start with a rest";
    }

    private static string GetPlaceName(int index) => LevelFiles.Name(index / LevelFiles.PlacesPerWorld, index % LevelFiles.PlacesPerWorld);

    private static int FirstLevelOfWorld(int world) =>
        LevelFiles.All.TakeWhile(place => place.World < world).Sum(place => LevelFiles.GetLevelCount(place.World, place.Place));
}
