using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tools.Check;

/// <summary>The rules for the levels of the classic game: for each level, each place, and the whole map.</summary>
public sealed class LevelRules(Lexicon lexicon)
{
    public const int MaxRows = 8, MaxColumns = 9, MaxWords = 12;

    /// <summary>The minimum share of the board's cells that contain letters.</summary>
    private const double MinFilledShare = 0.36;

    /// <summary>In levels. An answer of four letters or more must not return within this distance.</summary>
    public const int MinWordDistance = 8;

    /// <summary>In levels. The same letters must not be on the wheel again within this distance.</summary>
    public const int MinWheelDistance = 1000;

    /// <summary>How many words with an added S a level may contain.</summary>
    public const int MaxWordsWithAddedS = 1;

    /// <summary>The grade from which words are known but not common, and how many of them a level may contain.</summary>
    public const int UncommonGrade = 40, MaxUncommonWords = 3;

    /// <summary>The first level with coins must not come after this one.</summary>
    public const int MaxFirstCoinLevel = 20;

    /// <summary>The distance between two levels with coins, in levels.</summary>
    private const int MinCoinDistance = 3, MaxCoinDistance = 7;

    /// <summary>The grade from which words are less known, and the first world (counted from 0) that has more of them.</summary>
    public const int LessKnownGrade = 35, FirstLessKnownWorld = 2;

    /// <summary>The level that gives away a hint which reveals a letter of every word, and how many words it needs for that.</summary>
    public const int HintTutorialLevel = 50, MinHintTutorialWords = 9;

    /// <summary>The minimum size of the levels after <see cref="LevelFiles.ClimbingWorlds"/>, where difficulty no longer rises.</summary>
    public const int MinLettersAfterClimb = 6, MinWordsAfterClimb = 10;

    /// <summary>How far the average effort of those levels may be from that of the <see cref="ModelPlaces"/>.</summary>
    private const double EffortTolerance = 1;

    /// <summary>The places of the sixth and seventh world.</summary>
    private static readonly Range ModelPlaces = (5 * LevelFiles.PlacesPerWorld)..(7 * LevelFiles.PlacesPerWorld);

    /// <summary>At least <see cref="MinBonusLevelShare"/> of the levels of a place must have this many bonus words that people know.</summary>
    public const int MinBonusWords = 3;

    private const double MinBonusLevelShare = 0.75;

    /// <summary>Bonus words that people know, with their letters in alphabetical order.</summary>
    private readonly (string Word, string Sorted)[] knownBonusWords =
        [.. lexicon.BonusWords.Where(word => lexicon.GetGrade(word) < Lexicon.RareGrade).Select(word => (word, Spelling.SortLetters(word)))];

    /// <summary>Returns the minimum number of letters on the wheel. Larger wheels are introduced in single levels first.</summary>
    public static int GetMinLetters(int number)
    {
        if (number < 20) return Lexicon.MinLength;
        if (number < 60) return number % 5 == 0 ? 6 : 4;
        if (number % 2 != 0) return 5;
        return number >= 110 && number % 10 == 0 ? 7 : 6;
    }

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
        var letters = level.SortedLetters;
        var answers = level.Words.Select(word => word.Word.ToLowerInvariant()).ToHashSet();
        var shortest = answers.Min(word => word.Length);
        return knownBonusWords.Where(word => word.Word.Length >= shortest && Spelling.CanSpell(letters, word.Sorted) && !answers.Contains(word.Word))
            .Select(word => word.Word);
    }

    /// <summary>Returns how difficult a level is. More letters, more and longer words, and rarer words add to it.</summary>
    public double GetEffort(Level level) =>
        level.Letters.Length + level.Words.Sum(word => 0.6 + 0.1 * word.Word.Length + lexicon.GetGrade(word.Word.ToLowerInvariant()) / 100.0);

    /// <summary>Returns the share of a world's answers that are less known, from 0 to 1.</summary>
    public double GetLessKnownShare(IEnumerable<IReadOnlyList<Level>> world)
    {
        string[] words =
            [.. world.SelectMany(static place => place).SelectMany(static level => level.Words).Select(static word => word.Word.ToLowerInvariant())];
        return words.Length == 0 ? 0 : words.Count(word => lexicon.GetGrade(word) >= LessKnownGrade) / (double)words.Length;
    }

    private IEnumerable<string> FindWorldErrors(IReadOnlyList<IReadOnlyList<Level>> places)
    {
        double[] shares = [.. places.Chunk(LevelFiles.PlacesPerWorld).Select(GetLessKnownShare)];
        for (var world = FirstLessKnownWorld; world < shares.Length; world++)
            if (shares[world] <= shares.Take(FirstLessKnownWorld).Max())
                yield return $"world {world + 1} has no more words that fewer people know than the first ones";
    }

    private static bool CanRead(string text)
    {
        try { return Answer.Parse(text).Word.All(char.IsAsciiLetterUpper); }
        catch (FormatException) { return false; }
    }

    /// <summary>Checks the rules that apply to a level of the map without regard to the others.</summary>
    /// <param name="index">The level's index on the whole map.</param>
    public IEnumerable<string> FindLevelErrors(Level level, int index)
    {
        if (level.Number != index + 1) yield return $"it calls itself level {level.Number}";
        if (level.Letters.Length is < Lexicon.MinLength or > Lexicon.MaxLength || !level.Letters.All(char.IsAsciiLetterUpper))
            yield return "the wheel needs three to seven letters";
        if (IsTooSmall(level, index)) yield return "it is too small for this part of the road";
        if (level.Words.Count is < 2 or > MaxWords)
        {
            yield return $"there are {level.Words.Count} words";
            yield break;
        }
        if (index >= 3 && level.Words.All(word => word.Word.Length != level.Letters.Length)) yield return "no answer uses every letter";

        var words = level.Words.Select(word => word.Word.ToLowerInvariant()).ToArray();
        var shortest = words.Min(word => word.Length);
        var maxShortest = index < GetFirstLevelOfWorld(2) ? 3 : 4;
        if (shortest < 3 || shortest > maxShortest) yield return $"the shortest answer has {shortest} letters";
        if (words.Count(lexicon.HasAddedS) > MaxWordsWithAddedS)
            yield return $"too many words with an added S: {string.Join(' ', words.Where(lexicon.HasAddedS))}";
        if (words.Count(IsUncommon) > MaxUncommonWords) yield return $"too many uncommon words: {string.Join(' ', words.Where(IsUncommon))}";
        if (level.Words.SkipLast(1).Any(word => word.HasCoins)) yield return "only the last answer may carry coins";
        if (index + 1 == HintTutorialLevel && words.Length < MinHintTutorialWords) yield return "one hint for every word would nearly end this level";
        foreach (var text in FindCrosswordErrors(level)) yield return text;
    }

    /// <summary>Whether the level has fewer letters or words than levels of this part of the map should have.</summary>
    private static bool IsTooSmall(Level level, int index)
    {
        if (index < GetFirstLevelOfWorld(LevelFiles.ClimbingWorlds)) return level.Letters.Length < GetMinLetters(index + 1);
        return level.Letters.Length < MinLettersAfterClimb || level.Words.Count < MinWordsAfterClimb;
    }

    /// <summary>Checks the rules that apply to crosswords in all modes: allowed words that the wheel can spell, and a connected board.</summary>
    /// <param name="allowedWord">A word that the level may contain although it isn't one of the <see cref="Lexicon.AnswerWords"/>.</param>
    public IEnumerable<string> FindCrosswordErrors(Level level, int maxRows = MaxRows, int maxColumns = MaxColumns, string? allowedWord = null)
    {
        var letters = Spelling.SortLetters(level.Letters);
        var words = level.Words.Select(word => word.Word.ToLowerInvariant()).ToArray();
        foreach (var word in words.GroupBy(word => word).Where(group => group.Count() > 1)) yield return $"{word.Key} stands there twice";
        foreach (var word in words)
        {
            if (!Spelling.CanSpell(letters, Spelling.SortLetters(word.ToUpperInvariant()))) yield return $"{word} can't be spelled";
            if (word != allowedWord && !lexicon.AnswerWords.Contains(word)) yield return $"{word} is no word for a grid";
            if (!lexicon.BonusWords.Contains(word)) yield return $"{word} is missing in the bonus list";
        }
        if (lexicon.IsWheelRefused(level.SortedLetters)) yield return "the letters of the wheel spell a refused word";
        foreach (var word in Spelling.GetWordsAroundWheel(level.Letters.ToLowerInvariant()).Where(lexicon.IsRude))
            yield return $"the wheel seems to say {word}";
        foreach (var text in FindGridErrors(level, maxRows, maxColumns)) yield return text;
    }

    private bool IsUncommon(string word) => lexicon.GetGrade(word) >= UncommonGrade;

    /// <summary>Checks that the board is connected and well filled, that crossing words share a letter, and that there are no accidental words.</summary>
    private static IEnumerable<string> FindGridErrors(Level level, int maxRows, int maxColumns)
    {
        if (level.Rows > maxRows || level.Columns > maxColumns) yield return $"{level.Rows} x {level.Columns} cells are too many";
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
        var unreachedCells = cells.ToHashSet();
        var reachedCells = new Queue<(int Row, int Column)>([unreachedCells.First()]);
        unreachedCells.Remove(reachedCells.Peek());
        while (reachedCells.TryDequeue(out var cell))
        {
            (int Row, int Column)[] neighbours =
                [(cell.Row - 1, cell.Column), (cell.Row + 1, cell.Column), (cell.Row, cell.Column - 1), (cell.Row, cell.Column + 1)];
            foreach (var neighbour in neighbours)
                if (unreachedCells.Remove(neighbour)) reachedCells.Enqueue(neighbour);
        }
        return unreachedCells.Count == 0;
    }

    /// <summary>Returns everything that reads like a word on the board: two or more adjacent letters, across or down.</summary>
    private static IEnumerable<(int Row, int Column, bool Across, string Word)> FindRuns(Dictionary<(int Row, int Column), char> cells)
    {
        foreach (var across in new[] { true, false })
            foreach (var (row, column) in cells.Keys)
            {
                var (rowStep, columnStep) = across ? (0, 1) : (1, 0);
                // The run doesn't start here if there is a letter before this one.
                if (cells.ContainsKey((row - rowStep, column - columnStep))) continue;
                var word = "";
                while (cells.TryGetValue((row + rowStep * word.Length, column + columnStep * word.Length), out var letter)) word += letter;
                if (word.Length > 1) yield return (row, column, across, word);
            }
    }

    private static IEnumerable<string> FindRepetitions(Level[] levels)
    {
        // The index of the latest level with each wheel and each word.
        var lastLevelOfWheel = new Dictionary<string, int>();
        var lastLevelOfWord = new Dictionary<string, int>();
        for (var i = 0; i < levels.Length; i++)
        {
            var letters = Spelling.SortLetters(levels[i].Letters);
            if (lastLevelOfWheel.TryGetValue(letters, out var before) && i - before < MinWheelDistance)
                yield return $"level {i + 1}: the wheel {levels[i].Letters} stood in level {before + 1} already";
            lastLevelOfWheel[letters] = i;
            foreach (var word in levels[i].Words.Select(word => word.Word).Distinct().Where(word => word.Length > 3))
            {
                if (lastLevelOfWord.TryGetValue(word, out var last) && i - last <= MinWordDistance)
                    yield return $"level {i + 1}: {word} stood in level {last + 1} already";
                lastLevelOfWord[word] = i;
            }
        }
    }

    /// <summary>Prices of hints assume that levels with coins come at an even pace. The first must come early.</summary>
    private static IEnumerable<string> FindCoinErrors(Level[] levels)
    {
        int[] coinLevels = [.. levels.Index().Where(level => level.Item.Words.Any(word => word.HasCoins)).Select(level => level.Index + 1)];
        if (coinLevels.Length == 0 || coinLevels[0] > MaxFirstCoinLevel) yield return $"the first coin level comes after level {MaxFirstCoinLevel}";
        // The end of the map counts as a level with coins, except that it may come early.
        foreach (var (before, next) in coinLevels.Zip(coinLevels.Skip(1).Append(levels.Length + 1)))
        {
            var isTooClose = next - before < MinCoinDistance && next <= levels.Length;
            if (next - before > MaxCoinDistance || isTooClose)
                yield return $"the coin levels {before} and {next} are {next - before} levels apart";
        }
    }

    private IEnumerable<string> FindPlaceErrors(IReadOnlyList<IReadOnlyList<Level>> places, int index)
    {
        var place = places[index];
        var count = LevelFiles.GetLevelCount(index / LevelFiles.PlacesPerWorld, index % LevelFiles.PlacesPerWorld);
        if (place.Count != count)
        {
            yield return $"{place.Count} levels instead of {count}";
            yield break;
        }
        if (index > 0 && place.Count(level => GetRemainingBonusWords(level).Count() >= MinBonusWords) < count * MinBonusLevelShare)
            yield return $"too many levels leave fewer than {MinBonusWords} bonus words";
        // The average effort of the first and of the last third of the levels.
        var start = place.Take(count / 3).Average(GetEffort);
        var end = place.TakeLast(count / 3).Average(GetEffort);
        if (end <= start) yield return "it doesn't end harder than it begins";
        if (index >= LevelFiles.ClimbingWorlds * LevelFiles.PlacesPerWorld)
        {
            var modelEffort = places.Take(ModelPlaces).SelectMany(static model => model).Average(GetEffort);
            if (Math.Abs(place.Average(GetEffort) - modelEffort) > EffortTolerance)
                yield return "it isn't as hard as the sixth and seventh world";
        }
        else if (index >= LevelFiles.PlacesPerWorld && start < places[index - LevelFiles.PlacesPerWorld].Take(count / 3).Average(GetEffort))
            yield return "it begins easier than the place five before it";
        if (index > 0 && start >= places[index - 1].TakeLast(count / 3).Average(GetEffort)) yield return "it doesn't start with a rest";
    }

    private static string GetPlaceName(int index) => LevelFiles.GetName(index / LevelFiles.PlacesPerWorld, index % LevelFiles.PlacesPerWorld);

    private static int GetFirstLevelOfWorld(int world) =>
        LevelFiles.All.TakeWhile(place => place.World < world).Sum(place => LevelFiles.GetLevelCount(place.World, place.Place));
}
