using Quillet.Tools.Levels;
using Quillet.Tools.Words;

namespace Quillet.Tools.Check;

/// <summary>What every level of the classic game has to keep to, alone and among its neighbours.</summary>
public sealed class LevelRules(Lexicon lexicon)
{
    public const int MostRows = 8, MostColumns = 9, MostWords = 12;

    /// <summary>The share of a compact board that letters fill.</summary>
    private const double Emptiest = 0.36;

    /// <summary>An answer of four letters or more doesn't come back within so many levels.</summary>
    public const int MinWordDistance = 8;

    /// <summary>Nor do the letters of a wheel within so many.</summary>
    public const int MinWheelDistance = 1000;

    public const int MostPlurals = 1;

    /// <summary>Words from this grade on are known, but not met every day; a level holds only a few of them.</summary>
    public const int Uncommon = 40, MostUncommon = 3;

    public const int MaxFirstCoinLevel = 20;

    /// <summary>From this grade on fewer people know a word. The third world begins with them.</summary>
    public const int LessKnown = 35, FirstLessKnownWorld = 2;

    /// <summary>The level in which the hint for every word is given away needs enough of them.</summary>
    public const int HintLesson = 50, FewestWordsOfHintLesson = 9;

    /// <summary>What the levels have at least on which the road has ended its climb.</summary>
    public const int MinLettersAfterClimb = 6, MinWordsAfterClimb = 10;

    /// <summary>They are as hard as those of the sixth and seventh world, give or take so much.</summary>
    private const double Even = 1;
    private static readonly Range Model = (5 * LevelFiles.PlacesPerWorld)..(7 * LevelFiles.PlacesPerWorld);

    /// <summary>Most levels leave so many bonus words over that people know.</summary>
    public const int EnoughBonus = 3;

    private readonly (string Word, string Sorted)[] bonus =
        [.. lexicon.Bonus.Where(word => lexicon.GetGrade(word) < Lexicon.Rare).Select(word => (word, Spelling.Sorted(word)))];

    /// <summary>Larger wheels come in one by one: six letters in every fifth level, then in every second, and seven in every tenth.</summary>
    public static int FewestLetters(int number) => number switch
    {
        < 20 => Lexicon.Shortest,
        < 60 => number % 5 == 0 ? 6 : 4,
        _ => number % 2 != 0 ? 5 : number >= 110 && number % 10 == 0 ? 7 : 6,
    };

    /// <summary>Breaks of all rules over all levels, given by world and place in playing order.</summary>
    public IEnumerable<string> FindErrors(IReadOnlyList<IReadOnlyList<Level>> places)
    {
        Level[] levels = [.. places.SelectMany(place => place)];
        var unreadable = levels.SelectMany((level, i) =>
            level.Answers.Where(text => !CanRead(text)).Select(text => $"level {i + 1}: can't read the answer \"{text}\"")).ToArray();
        if (unreadable.Length > 0) return unreadable;
        return
        [
            .. levels.SelectMany((level, i) => OfLevel(level, i).Select(text => $"level {i + 1} ({level.Letters}): {text}")),
            .. Repeats(levels),
            .. Coins(levels),
            .. Worlds(places),
            .. places.SelectMany((_, i) => OfPlace(places, i).Select(text => $"{LevelFiles.Name(i / LevelFiles.PlacesPerWorld, i % LevelFiles.PlacesPerWorld)}: {text}")),
        ];
    }

    /// <summary>The known words that a player can still find besides the answers.</summary>
    public IEnumerable<string> BonusLeft(Level level)
    {
        var letters = Spelling.Sorted(level.Letters.ToLowerInvariant());
        var answers = level.Words.Select(word => word.Word.ToLowerInvariant()).ToHashSet();
        var shortest = answers.Min(word => word.Length);
        return bonus.Where(word => word.Word.Length >= shortest && Spelling.CanSpell(letters, word.Sorted) && !answers.Contains(word.Word))
            .Select(word => word.Word);
    }

    /// <summary>How much there is to do: letters to look through, words to find, and how seldom they are met.</summary>
    public double Effort(Level level) =>
        level.Letters.Length + level.Words.Sum(word => 0.6 + 0.1 * word.Word.Length + lexicon.GetGrade(word.Word.ToLowerInvariant()) / 100.0);

    /// <summary>The share of a world's answers that fewer people know.</summary>
    public double LessKnownShare(IEnumerable<IReadOnlyList<Level>> world)
    {
        string[] words =
            [.. world.SelectMany(static place => place).SelectMany(static level => level.Words).Select(static word => word.Word.ToLowerInvariant())];
        return words.Length == 0 ? 0 : words.Count(word => lexicon.GetGrade(word) >= LessKnown) / (double)words.Length;
    }

    private IEnumerable<string> Worlds(IReadOnlyList<IReadOnlyList<Level>> places)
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

    private IEnumerable<string> OfLevel(Level level, int index)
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

    /// <summary>What holds for a crossword of any mode: real words that its wheel can spell, and a board that holds together.</summary>
    public IEnumerable<string> FindCrosswordErrors(Level level, int mostRows, int mostColumns)
    {
        var letters = Spelling.Sorted(level.Letters);
        var words = level.Words.Select(word => word.Word.ToLowerInvariant()).ToArray();
        foreach (var word in words.GroupBy(word => word).Where(group => group.Count() > 1)) yield return $"{word.Key} stands there twice";
        foreach (var word in words)
        {
            if (!Spelling.CanSpell(letters, Spelling.Sorted(word.ToUpperInvariant()))) yield return $"{word} can't be spelled";
            if (!lexicon.Answers.Contains(word)) yield return $"{word} is no word for a grid";
            if (!lexicon.Bonus.Contains(word)) yield return $"{word} is missing in the bonus list";
        }
        foreach (var word in Spelling.GetWordsAroundWheel(level.Letters.ToLowerInvariant()).Where(lexicon.IsRude)) yield return $"the wheel seems to say {word}";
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
        if (cells.Count < Emptiest * rows * columns) yield return "the words straggle over the board";
        if (!IsConnected(cells.Keys)) yield return "the words don't hang together";
        var standing = level.Words.Select(word => (word.Row, word.Column, word.Across, word.Word)).ToHashSet();
        foreach (var run in Runs(cells).Where(run => !standing.Contains(run))) yield return $"{run.Word} stands there by accident";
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

    /// <summary>Every row of two or more letters, as an eye reads it, across and down.</summary>
    private static IEnumerable<(int Row, int Column, bool Across, string Word)> Runs(Dictionary<(int Row, int Column), char> cells)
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

    private static IEnumerable<string> Repeats(Level[] levels)
    {
        var wheels = new Dictionary<string, int>();
        var seen = new Dictionary<string, int>();
        for (var i = 0; i < levels.Length; i++)
        {
            var letters = Spelling.Sorted(levels[i].Letters);
            if (wheels.TryGetValue(letters, out var before) && i - before < MinWheelDistance)
                yield return $"level {i + 1}: the wheel {levels[i].Letters} stood in level {before + 1} already";
            wheels[letters] = i;
            foreach (var word in levels[i].Words.Select(word => word.Word).Distinct().Where(word => word.Length > 3))
            {
                if (seen.TryGetValue(word, out var last) && i - last <= MinWordDistance) yield return $"level {i + 1}: {word} stood in level {last + 1} already";
                seen[word] = i;
            }
        }
    }

    /// <summary>The price of hints leans on coin levels: the first comes early enough to be explained, the others at an even pace.</summary>
    private static IEnumerable<string> Coins(Level[] levels)
    {
        int[] coins = [.. levels.Index().Where(level => level.Item.Words.Any(word => word.Coin)).Select(level => level.Index + 1)];
        if (coins.Length == 0 || coins[0] > MaxFirstCoinLevel) yield return $"the first coin level comes after level {MaxFirstCoinLevel}";
        foreach (var (before, next) in coins.Zip(coins.Skip(1).Append(levels.Length + 1)))
            if (next - before > 7 || next - before < 3 && next <= levels.Length)
                yield return $"the coin levels {before} and {next} are {next - before} levels apart";
    }

    private IEnumerable<string> OfPlace(IReadOnlyList<IReadOnlyList<Level>> places, int index)
    {
        var place = places[index];
        var count = LevelFiles.GetLevelCount(index / LevelFiles.PlacesPerWorld, index % LevelFiles.PlacesPerWorld);
        if (place.Count != count) { yield return $"{place.Count} levels instead of {count}"; yield break; }
        if (index > 0 && place.Count(level => BonusLeft(level).Count() >= EnoughBonus) < count * 0.75)
            yield return $"too many levels leave fewer than {EnoughBonus} bonus words";
        var (start, end) = (place.Take(count / 3).Average(Effort), place.TakeLast(count / 3).Average(Effort));
        if (end <= start) yield return "it doesn't end harder than it begins";
        if (index >= LevelFiles.ClimbingWorlds * LevelFiles.PlacesPerWorld)
        {
            if (Math.Abs(place.Average(Effort) - places.Take(Model).SelectMany(static model => model).Average(Effort)) > Even)
                yield return "it isn't as hard as the sixth and seventh world";
        }
        else if (index >= LevelFiles.PlacesPerWorld && start < places[index - LevelFiles.PlacesPerWorld].Take(count / 3).Average(Effort))
            yield return "it begins easier than the place five before it";
        if (index > 0 && start >= places[index - 1].TakeLast(count / 3).Average(Effort)) yield return "it doesn't start with a rest";
    }

    private static int FirstLevelOfWorld(int world) =>
        LevelFiles.All.TakeWhile(place => place.World < world).Sum(place => LevelFiles.GetLevelCount(place.World, place.Place));
}
