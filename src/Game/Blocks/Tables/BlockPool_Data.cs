namespace Quillet.Game.Blocks;

/// <summary>A shape that is dealt.</summary>
public sealed class BlockPool_Data : SheetRow
{
    public int ID;
    public int puzzleArea;
    public int puzzlePerimeter;
    public int styleID;
    public float scoreMultiple;
    /// <summary>Whether it is known, but never dealt.</summary>
    public bool isAlien;
    /// <summary>"3.2.111010": three wide, two high, and the cells from the top row on.</summary>
    public string layout = "";

    public static IEnumerable<string> FindErrors(IReadOnlyList<BlockPool_Data> rows)
    {
        if (rows.Count(static row => !row.isAlien) < PuzzlesRootData.PUZZLES_COUNT) yield return "There are too few shapes";
        foreach (var row in rows)
            if (PuzzleData.Read(row.layout) is null) yield return $"Shape {row.ID} can't be read: {row.layout}";
    }
}
