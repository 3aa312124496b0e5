namespace Quillet.Game;

/// <summary>Cells for a board that has no <see cref="ObjectPool"/>, all made at once.</summary>
public sealed class CellPool : Component
{
    private const int Cells = 100;

    public required Func<Cell> cellPrefab { get; init; }
    /// <summary>Those that came with the scene.</summary>
    public List<Cell> unUsedCellList { get; init; } = [];
    public SimpleObjectPool<Cell> cellPool { get; private set; } = null!;

    public void InitCells() => cellPool = new(InitCell, initCount: Cells);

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
