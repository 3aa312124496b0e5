using Newtonsoft.Json;
using Quillet.Game;
using Quillet.Tools.Words;

namespace Quillet.Tools.Levels;

/// <summary>A level as it is stored in the content's JSON files.</summary>
public sealed record Level(
    [property: JsonProperty("level")] int Number,
    [property: JsonProperty("letter")] string Letters,
    [property: JsonProperty("row")] int Rows,
    [property: JsonProperty("col")] int Columns,
    [property: JsonProperty("answers")] IReadOnlyList<string> Answers)
{
    /// <summary>The parsed answers.</summary>
    /// <exception cref="FormatException">An answer is malformed.</exception>
    [JsonIgnore]
    public IReadOnlyList<Answer> Words => [.. Answers.Select(Answer.Parse)];

    /// <summary>The letters of the wheel in lower case and in alphabetical order, to compare wheels.</summary>
    [JsonIgnore]
    public string SortedLetters => Spelling.SortLetters(Letters.ToLowerInvariant());

    /// <summary>Whether the board contains exactly these words, which are in lower case.</summary>
    public bool ConsistsOf(IEnumerable<string> words) => Words.Select(static word => word.Word.ToLowerInvariant()).Order().SequenceEqual(words.Order());

    /// <summary>Creates the cells of the board for the rules of the gardens and the postcards. The second result holds the cells of each word.</summary>
    public (SortedDictionary<(int Row, int Column), Spot> Spots, Spot[][] Words) CreateSpots()
    {
        var spots = new SortedDictionary<(int Row, int Column), Spot>();
        var words = Words.Select(word => word.Cells.Select(cell => GetOrAddSpot((cell.Row, cell.Column))).ToArray()).ToArray();
        return (spots, words);

        // Crossing words share a cell.
        Spot GetOrAddSpot((int Row, int Column) position)
        {
            if (!spots.TryGetValue(position, out var spot))
            {
                spot = new();
                spots[position] = spot;
            }
            return spot;
        }
    }
}

/// <summary>A word on the board.</summary>
/// <param name="HasCoins">Whether each of its cells brings coins.</param>
public sealed record Answer(int Row, int Column, bool Across, string Word, bool HasCoins = false)
{
    public IEnumerable<(int Row, int Column, char Letter)> Cells =>
        Word.Select((letter, i) => Across ? (Row, Column + i, letter) : (Row + i, Column, letter));

    public override string ToString() => $"{Row}|{Column}|{(Across ? "H" : "V")}{(HasCoins ? "A" : "")}|{Word}";

    /// <summary>Parses "row|column|direction|word". The direction is H or V, followed by A for a word with coins.</summary>
    public static Answer Parse(string text) =>
        text.Split('|') is [var row, var column, ("H" or "V" or "HA" or "VA") and var direction, var word]
        && byte.TryParse(row, out var rowNumber) && byte.TryParse(column, out var columnNumber)
            ? new(rowNumber, columnNumber, Across: direction[0] == 'H', word, HasCoins: direction.Length == 2)
            : throw new FormatException($"\"{text}\" is no answer");
}
