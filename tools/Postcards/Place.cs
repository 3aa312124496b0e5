namespace Quillet.Tools.Postcards;

/// <summary>A place that a postcard shows, with the look and the themed words of its levels.</summary>
/// <param name="Number">Counted from 0.</param>
/// <param name="PanColor">The colour of the letter wheel.</param>
internal sealed record Place(int Number, string Name, string PanColor, int CellType, IReadOnlySet<string> Words)
{
    public const int LevelsPerPlace = 10;

    /// <summary>The name of the postcard's pictures.</summary>
    public string Picture => $"postcard_{Number + 1}";

    public string LevelFile => $"level_1_{Number + 1}";

    public static Place[] Read(string root) =>
        [.. File.ReadLines(Path.Combine(root, "tools", "Postcards", "places.txt")).Where(static line => line is not ("" or ['#', ..])).Select(Parse)];

    private static Place Parse(string line, int number)
    {
        if (line.Split(" | ") is not [var name, var colour, var cellType, var words])
            throw new InvalidDataException($"\"{line}\" should have four columns: name, colour, cell type and words");
        return new Place(number, name, colour, int.Parse(cellType), words.Split(' ').ToHashSet());
    }

    public static string GetPath(string root, Place place) => Path.Combine(root, "content", "goldpiglevel", place.LevelFile + ".json");
}
