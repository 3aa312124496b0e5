namespace Quillet.Tools.Postcards;

/// <summary>A place on the journey: how its levels look, and what its words tell of.</summary>
internal sealed record Place(int Number, string Name, string PanColor, int CellType, IReadOnlySet<string> Words)
{
    public const int Levels = 10;

    /// <summary>Its pictures are called so.</summary>
    public string Picture => $"postcard_{Number + 1}";
    public string LevelFile => $"level_1_{Number + 1}";

    public static Place[] Read(string root) =>
    [
        .. File.ReadLines(Path.Combine(root, "tools", "Postcards", "places.txt")).Where(static line => line is not ("" or ['#', ..]))
            .Select(static (line, number) => line.Split(" | ") is [var name, var colour, var cells, var words]
                ? new Place(number, name, colour, int.Parse(cells), words.Split(' ').ToHashSet()) : throw new InvalidDataException($"{line} is no place")),
    ];

    public static string PathOf(string root, Place place) => Path.Combine(root, "content", "goldpiglevel", place.LevelFile + ".json");
}
