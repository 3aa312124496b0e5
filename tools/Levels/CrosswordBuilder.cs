namespace Quillet.Tools.Levels;

/// <summary>
/// A crossword in the making. A word is only taken where it crosses another one and touches nothing else,
/// so the board is always connected and never holds a word by accident.
/// </summary>
internal sealed class CrosswordBuilder(Random chance, int maxRows, int maxColumns)
{
    private const int Side = 32, Middle = Side / 2;

    /// <summary>The place for the board is this much wider than high.</summary>
    private const double Shape = 4 / 3.0;

    private readonly char[,] cells = new char[Side, Side];
    private readonly bool[,,] taken = new bool[2, Side, Side];
    private readonly List<Answer> words = [];
    private int top = Middle, left = Middle, bottom = Middle - 1, right = Middle - 1;

    public int Count => words.Count;
    public int Rows => bottom - top + 1;
    public int Columns => right - left + 1;

    /// <summary>How large the cells can be drawn: 1 is a board of a single row of four.</summary>
    public double CellSize => Size(Rows, Columns);

    public int Crossings { get; private set; }

    /// <summary>The share of the board that letters fill: a straggling one leaves much of it empty.</summary>
    public double Fullness => (words.Sum(word => word.Word.Length) - Crossings) / (double)(Rows * Columns);

    public IReadOnlyList<Answer> Words => [.. words.Select(word => word with { Row = word.Row - top, Column = word.Column - left })];

    public bool Has(string word) => words.Exists(standing => standing.Word == word);

    public void PlaceFirst(string word, bool across) => Put(new(Middle, Middle, across, word));

    /// <summary>Adds the word where it fits best, and says whether it fits at all.</summary>
    public bool TryAdd(string word)
    {
        Answer? best = null;
        var bestScore = double.MinValue;
        foreach (var place in Places(word))
        {
            var (rows, columns) = SizeWith(place);
            if (rows > maxRows || columns > maxColumns) continue;
            var crossings = Fit(place);
            if (crossings == 0) continue;
            var score = Size(rows, columns) * 12 + crossings + chance.NextDouble() * 0.8;
            if (score > bestScore) (best, bestScore) = (place, score);
        }
        if (best is null) return false;
        Put(best);
        return true;
    }

    private IEnumerable<Answer> Places(string word)
    {
        foreach (var standing in words)
            for (var at = 0; at < standing.Word.Length; at++)
                for (var i = 0; i < word.Length; i++)
                    if (word[i] == standing.Word[at])
                        yield return standing.Across
                            ? new(standing.Row - i, standing.Column + at, false, word)
                            : new(standing.Row + at, standing.Column - i, true, word);
    }

    /// <summary>The number of words crossed there, or 0 where the word can't stand.</summary>
    private int Fit(Answer place)
    {
        var (down, over) = place.Across ? (0, 1) : (1, 0);
        if (cells[place.Row - down, place.Column - over] != 0) return 0;
        if (cells[place.Row + down * place.Word.Length, place.Column + over * place.Word.Length] != 0) return 0;
        var crossings = 0;
        for (var i = 0; i < place.Word.Length; i++)
        {
            var (row, column) = (place.Row + down * i, place.Column + over * i);
            if (taken[over, row, column]) return 0;
            if (cells[row, column] == place.Word[i]) crossings++;
            else if (cells[row, column] != 0 || cells[row + over, column + down] != 0 || cells[row - over, column - down] != 0) return 0;
        }
        return crossings < place.Word.Length ? crossings : 0;
    }

    private (int Rows, int Columns) SizeWith(Answer place)
    {
        var reach = place.Word.Length - 1;
        var (row, column) = place.Across ? (place.Row, place.Column + reach) : (place.Row + reach, place.Column);
        return (Math.Max(bottom, row) - Math.Min(top, place.Row) + 1, Math.Max(right, column) - Math.Min(left, place.Column) + 1);
    }

    private void Put(Answer word)
    {
        Crossings += words.Count == 0 ? 0 : Fit(word);
        words.Add(word);
        foreach (var (row, column, letter) in word.Cells)
        {
            cells[row, column] = letter;
            taken[word.Across ? 1 : 0, row, column] = true;
            (top, bottom) = (Math.Min(top, row), Math.Max(bottom, row));
            (left, right) = (Math.Min(left, column), Math.Max(right, column));
        }
    }

    private static double Size(int rows, int columns) => Math.Min(4.0 / columns, 4 / Shape / rows);
}
