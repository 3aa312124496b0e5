namespace Quillet.Tools.Blocks;

/// <summary>The pictures beside this file, by name.</summary>
internal static class BlockPictures
{
    private const int Size = 8, Lessons = 2, Early = 11;

    private static readonly (string Name, string[] Rows)[] all = [.. Read()];
    /// <summary>Without those of the lessons, the smallest first.</summary>
    private static readonly string[][] sorted =
        [.. all.Skip(Lessons).Select(static picture => picture.Rows).OrderBy(static rows => rows.Sum(static row => row.Count(static cell => cell != '.')))];

    /// <summary>Small pictures for the first levels, and after that no picture again before all others were there.</summary>
    public static string[] GetPicture(int level) =>
        level <= Lessons ? all[level - 1].Rows : level < Early ? sorted[level - Lessons - 1] : sorted[level * 11 % sorted.Length];

    private static IEnumerable<(string Name, string[] Rows)> Read()
    {
        var lines = File.ReadLines(Path.Combine("tools", "Blocks", "pictures.txt")).Where(static line => line.Length > 0 && line[0] != '#').ToArray();
        foreach (var picture in lines.Chunk(Size + 1))
        {
            if (picture.Length <= Size || picture.Skip(1).Any(static row => row.Length != Size))
                throw new FormatException($"The picture '{picture[0]}' isn't eight by eight");
            yield return (picture[0], picture[1..]);
        }
    }
}
