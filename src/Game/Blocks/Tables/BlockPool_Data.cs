namespace Quillet.Game.Blocks;

/// <summary>The configuration of a shape for the pieces of the block puzzle.</summary>
public sealed class BlockPool_Data : SheetRow
{
    public int ID;
    public int puzzleArea;
    public int puzzlePerimeter;
    public int styleID;
    public float scoreMultiple;

    /// <summary>Whether the shape is never chosen at random. Only levels with fixed pieces can contain it.</summary>
    public bool isAlien;

    /// <summary>The width, the height and the cells of the shape, row by row: "3.2.111010" is three cells wide and two cells high.</summary>
    public string layout = "";

    public static IEnumerable<string> FindErrors(IReadOnlyList<BlockPool_Data> rows)
    {
        if (rows.Count(static row => !row.isAlien) < PuzzlesRootData.PUZZLES_COUNT) yield return "There are too few shapes";
        foreach (var row in rows)
            if (PuzzleData.ParseLayout(row.layout) is null) yield return $"Shape {row.ID} can't be read: {row.layout}";
    }
}
