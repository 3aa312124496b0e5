using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>The content of the file for one sub-world, a section of the map: its levels in the order in which they are played.</summary>
public sealed class SubWordLayout
{
    public List<LevelLayout> Layouts = [];
}

/// <summary>A level in the file of a sub-world. The answers have the form "row|column|direction|word".</summary>
public class LevelLayout : IComparer<LevelLayout>
{
    [JsonProperty("level")]
    public int Number;

    /// <summary>The wheel's letters.</summary>
    [JsonProperty("letter")]
    public string Letters = "";

    [JsonProperty("row")]
    public byte RowCount;

    [JsonProperty("col")]
    public byte ColumnCount;

    [JsonProperty("answers")]
    public string[] Answers = [];

    public int Compare(LevelLayout? x, LevelLayout? y) => x is null || y is null ? 0 : x.Number - y.Number;
}
