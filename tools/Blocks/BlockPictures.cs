namespace Quillet.Tools.Blocks;

/// <summary>The pictures beside this file, by name.</summary>
internal static class BlockPictures
{
    private const int Size = 8;

    public static IReadOnlyList<(string Name, string[] Rows)> All { get; } = [.. Read()];

    private static IEnumerable<(string Name, string[] Rows)> Read()
    {
        var lines = File.ReadLines(Path.Combine("tools", "Blocks", "pictures.txt")).Where(static line => line.Length > 0 && line[0] != '#').ToArray();
        foreach (var picture in lines.Chunk(Size + 1))
        {
            if (picture.Length <= Size || picture.Skip(1).Any(static row => row.Length != Size)) throw new FormatException($"The picture '{picture[0]}' isn't eight by eight");
            yield return (picture[0], picture[1..]);
        }
    }
}
