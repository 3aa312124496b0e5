namespace Quillet.Tools.Blocks;

/// <summary>The pictures with which the boards of the blocks start, from pictures.txt beside this file.</summary>
internal static class BlockPictures
{
    private const int Size = 8, Tutorials = 2, FirstMixedLevel = 11;

    private static readonly (string Name, string[] Rows)[] Pictures = [.. Read()];

    /// <summary>All pictures except those of the tutorials, the smallest first.</summary>
    private static readonly string[][] SortedPictures =
        [.. Pictures.Skip(Tutorials).Select(static picture => picture.Rows).OrderBy(CountFilledCells)];

    /// <summary>Returns small pictures for the first levels. After them, a picture only returns when all others have been used.</summary>
    public static string[] GetPicture(int level)
    {
        if (level <= Tutorials) return Pictures[level - 1].Rows;
        return level < FirstMixedLevel ? SortedPictures[level - Tutorials - 1] : SortedPictures[level * 11 % SortedPictures.Length];
    }

    private static int CountFilledCells(string[] rows) => rows.Sum(static row => row.Count(static cell => cell != '.'));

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
