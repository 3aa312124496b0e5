/*
 * Computes the size of a block of equal cells in Measure, then fills it in PlaceChildren, both
 * called by Layout.Arrange. Both use GetCellSize and skip the same children, so the area matches
 * the cells. A new setting must also go into AddToHash, or changing it won't rearrange the
 * children.
 */
namespace Quillet.Engine;

/// <summary>Arranges its children in cells of equal size, row by row from the upper left. The last row may be shorter.</summary>
public class Grid : Layout
{
    public int Columns { get; set; } = 1;
    public Vec2 Spacing { get; set; }

    /// <summary>The size of a cell. With zero, all cells are as large as the largest child.</summary>
    public Vec2 CellSize { get; set; }

    protected override Vec2 Measure()
    {
        var cell = GetCellSize();
        var count = CountArranged();
        var columns = Math.Min(Math.Max(Columns, 1), count);
        // Rounds up: 7 children in 3 columns need (7 + 2) / 3 = 3 rows. Without children, columns
        // is 0 and can't be a divisor.
        var rows = columns == 0 ? 0 : (count + columns - 1) / columns;
        return new(Math.Max(columns * (cell.X + Spacing.X) - Spacing.X, 0), Math.Max(rows * (cell.Y + Spacing.Y) - Spacing.Y, 0));
    }

    protected override void PlaceChildren(Rect area)
    {
        var cell = GetCellSize();
        var index = 0;
        foreach (var child in ChildList)
        {
            if (!IsArranged(child)) continue;
            var (row, column) = Math.DivRem(index, Math.Max(Columns, 1));
            var size = GetChildSize(child);
            // Y grows upwards, so each row starts lower, and subtracting the cell height gives the
            // lower corner.
            var corner = new Vec2(area.X + column * (cell.X + Spacing.X), area.Max.Y - row * (cell.Y + Spacing.Y) - cell.Y);
            // Centres the child; one larger than its cell sticks out equally on opposite sides.
            PlaceAt(child, corner + (cell - size) / 2, size);
            index++;
        }
    }

    protected override void AddToHash(ref HashCode hash)
    {
        hash.Add(Columns);
        hash.Add(Spacing);
        hash.Add(CellSize);
    }

    private int CountArranged()
    {
        var count = 0;
        foreach (var child in ChildList)
            if (IsArranged(child)) count++;
        return count;
    }

    private Vec2 GetCellSize()
    {
        if (CellSize != Vec2.Zero) return CellSize;
        var largest = Vec2.Zero;
        foreach (var child in ChildList)
        {
            if (!IsArranged(child)) continue;
            var size = GetChildSize(child);
            largest = new(Math.Max(largest.X, size.X), Math.Max(largest.Y, size.Y));
        }
        return largest;
    }
}
