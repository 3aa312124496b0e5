namespace Quillet.Tools.Levels;

/// <summary>
/// Builds a crossword word by word. Each word must cross another one and must not touch any other letters, so the board is always
/// connected and has no accidental words.
/// </summary>
internal sealed class CrosswordBuilder(Random chance, int maxRows, int maxColumns)
{
    /// <summary>Large enough for words to extend in all directions from the first one, in the centre.</summary>
    private const int GridSize = 32, Centre = GridSize / 2;

    /// <summary>Width divided by height of the space in which the game shows the board.</summary>
    private const double AspectRatio = 4 / 3.0;

    private readonly char[,] cells = new char[GridSize, GridSize];

    /// <summary>Whether a word runs through a cell, for each direction: 0 is down, 1 is across.</summary>
    private readonly bool[,,] hasWord = new bool[2, GridSize, GridSize];

    private readonly List<Answer> words = [];

    /// <summary>The first and last row and column with letters. As the board is empty at first, the last ones come before the first ones then.</summary>
    private int top = Centre, left = Centre, bottom = Centre - 1, right = Centre - 1;

    public int Count => words.Count;
    public int Rows => bottom - top + 1;
    public int Columns => right - left + 1;

    /// <summary>How large the game can draw the cells. 1 is the size for a single row of four.</summary>
    public double CellSize => GetCellSize(Rows, Columns);

    public int Crossings { get; private set; }

    /// <summary>The share of the board's cells that hold letters.</summary>
    public double Fullness => (words.Sum(word => word.Word.Length) - Crossings) / (double)(Rows * Columns);

    public IReadOnlyList<Answer> Words => [.. words.Select(word => word with { Row = word.Row - top, Column = word.Column - left })];

    public bool Has(string word) => words.Exists(placed => placed.Word == word);

    public void PlaceFirst(string word, bool across) => Put(new(Centre, Centre, across, word));

    /// <summary>Adds a word where it fits best. Returns false if it doesn't fit anywhere.</summary>
    public bool TryAdd(string word)
    {
        Answer? best = null;
        var bestScore = double.MinValue;
        foreach (var place in FindCrossings(word))
        {
            var (rows, columns) = GetSizeWith(place);
            if (rows > maxRows || columns > maxColumns) continue;
            var crossings = CountCrossings(place);
            if (crossings == 0) continue;
            // Large cells count most, then crossings. Chance decides between similar places.
            var score = GetCellSize(rows, columns) * 12 + crossings + chance.NextDouble() * 0.8;
            if (score <= bestScore) continue;
            best = place;
            bestScore = score;
        }
        if (best is null) return false;
        Put(best);
        return true;
    }

    /// <summary>Returns all positions at which the word crosses one on the board at an equal letter. Not all of them are possible.</summary>
    private IEnumerable<Answer> FindCrossings(string word)
    {
        foreach (var placed in words)
            for (var placedIndex = 0; placedIndex < placed.Word.Length; placedIndex++)
                for (var index = 0; index < word.Length; index++)
                {
                    if (word[index] != placed.Word[placedIndex]) continue;
                    yield return placed.Across
                        ? new(placed.Row - index, placed.Column + placedIndex, Across: false, word)
                        : new(placed.Row + placedIndex, placed.Column - index, Across: true, word);
                }
    }

    /// <summary>Returns how many words the new one would cross, or 0 if it can't be placed there.</summary>
    private int CountCrossings(Answer place)
    {
        var (rowStep, columnStep) = place.Across ? (0, 1) : (1, 0);
        var direction = place.Across ? 1 : 0;
        // The cells before and after the word must be empty.
        if (cells[place.Row - rowStep, place.Column - columnStep] != 0) return 0;
        if (cells[place.Row + rowStep * place.Word.Length, place.Column + columnStep * place.Word.Length] != 0) return 0;
        var crossings = 0;
        for (var i = 0; i < place.Word.Length; i++)
        {
            var (row, column) = (place.Row + rowStep * i, place.Column + columnStep * i);
            if (hasWord[direction, row, column]) return 0;
            if (cells[row, column] == place.Word[i])
            {
                crossings++;
                continue;
            }
            var hasNeighbour = cells[row + columnStep, column + rowStep] != 0 || cells[row - columnStep, column - rowStep] != 0;
            if (cells[row, column] != 0 || hasNeighbour) return 0;
        }
        // If all letters are on the board already, the word adds nothing.
        return crossings < place.Word.Length ? crossings : 0;
    }

    private (int Rows, int Columns) GetSizeWith(Answer place)
    {
        var length = place.Word.Length - 1;
        var (lastRow, lastColumn) = place.Across ? (place.Row, place.Column + length) : (place.Row + length, place.Column);
        return (Math.Max(bottom, lastRow) - Math.Min(top, place.Row) + 1, Math.Max(right, lastColumn) - Math.Min(left, place.Column) + 1);
    }

    private void Put(Answer word)
    {
        if (words.Count > 0) Crossings += CountCrossings(word);
        words.Add(word);
        foreach (var (row, column, letter) in word.Cells)
        {
            cells[row, column] = letter;
            hasWord[word.Across ? 1 : 0, row, column] = true;
            (top, bottom) = (Math.Min(top, row), Math.Max(bottom, row));
            (left, right) = (Math.Min(left, column), Math.Max(right, column));
        }
    }

    private static double GetCellSize(int rows, int columns) => Math.Min(4.0 / columns, 4 / AspectRatio / rows);
}
