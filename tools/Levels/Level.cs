using Newtonsoft.Json;
using Quillet.Game;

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

    /// <summary>Creates the cells of the board for the rules of the gardens and the postcards. The second result holds the cells of each word.</summary>
    public (SortedDictionary<(int Row, int Column), Spot> Spots, Spot[][] Words) CreateSpots()
    {
        var spots = new SortedDictionary<(int Row, int Column), Spot>();
        var words = Words.Select(word => word.Cells.Select(cell =>
        {
            if (!spots.TryGetValue((cell.Row, cell.Column), out var spot)) spots[(cell.Row, cell.Column)] = spot = new();
            return spot;
        }).ToArray()).ToArray();
        return (spots, words);
    }
}

/// <summary>A word on the board.</summary>
/// <param name="HasCoins">Whether each of its cells brings coins.</param>
public sealed record Answer(int Row, int Column, bool Across, string Word, bool HasCoins = false)
{
    public IEnumerable<(int Row, int Column, char Letter)> Cells =>
        Word.Select((letter, i) => Across ? (Row, Column + i, letter) : (Row + i, Column, letter));

    public override string ToString() => $"{Row}|{Column}|{(Across ? "H" : "V")}{(HasCoins ? "A" : "")}|{Word}";

    public static Answer Parse(string text) =>
        text.Split('|') is [var row, var column, ("H" or "V" or "HA" or "VA") and var direction, var word]
        && byte.TryParse(row, out var r) && byte.TryParse(column, out var c)
            ? new(r, c, direction[0] == 'H', word, direction.Length == 2)
            : throw new FormatException($"\"{text}\" is no answer");
}
