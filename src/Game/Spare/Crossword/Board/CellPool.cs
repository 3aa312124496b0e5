namespace Quillet.Game;

/// <summary>A pool of cells for a board without an <see cref="ObjectPool"/>. All cells are created in advance.</summary>
public sealed class CellPool : Component
{
    private const int InitialCount = 100;

    public required Func<Cell> cellPrefab { get; init; }

    /// <summary>Cells that are part of the scene and that the board doesn't use.</summary>
    public List<Cell> unUsedCellList { get; init; } = [];

    public SimpleObjectPool<Cell> cellPool { get; private set; } = null!;

    public void InitCells() => cellPool = new(InitCell, initialCount: InitialCount);

    public Cell GetCell()
    {
        var cell = cellPool.Allocate();
        cell.Node.Active = true;
        return cell;
    }

    public Cell InitCell()
    {
        var cell = cellPrefab();
        Node.Add(cell.Node);
        return cell;
    }

    public void DeleteUnUsedCell()
    {
        foreach (var cell in unUsedCellList) cell.Node.Destroy();
        unUsedCellList.Clear();
    }

    protected override void OnCreate() => InitCells();
}
