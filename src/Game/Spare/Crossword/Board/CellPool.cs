namespace Quillet.Game;

/// <summary>A pool of cells for a board without an <see cref="ObjectPool"/>. All cells are created in advance.</summary>
public sealed class CellPool : Component
{
    private const int InitialCount = 100;

    private SimpleObjectPool<Cell> pool = null!;

    public required Func<Cell> CreateCell { get; init; }

    /// <summary>Cells that are part of the scene and that the board doesn't use.</summary>
    public List<Cell> UnusedCells { get; init; } = [];

    public Cell GetCell()
    {
        var cell = pool.Allocate();
        cell.Node.Active = true;
        return cell;
    }

    public void DestroyUnusedCells()
    {
        foreach (var cell in UnusedCells) cell.Node.Destroy();
        UnusedCells.Clear();
    }

    protected override void OnCreate() => pool = new(AddCell, initialCount: InitialCount);

    private Cell AddCell()
    {
        var cell = CreateCell();
        Node.Add(cell.Node);
        return cell;
    }
}
