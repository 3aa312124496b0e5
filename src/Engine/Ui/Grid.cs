namespace Quillet.Engine;

/// <summary>Children in cells of one size, row by row from the upper left. The last row may be shorter.</summary>
public class Grid : Layout
{
    public int Columns { get; set; } = 1;
    public Vec2 Spacing { get; set; }
    /// <summary>The size of a cell; the largest child's if left out.</summary>
    public Vec2 Cell { get; set; }

    protected override Vec2 Measure()
    {
        var (cell, count) = (CellSize, Count);
        var columns = Math.Min(Math.Max(Columns, 1), count);
        var rows = columns == 0 ? 0 : (count + columns - 1) / columns;
        return new(Math.Max(columns * (cell.X + Spacing.X) - Spacing.X, 0), Math.Max(rows * (cell.Y + Spacing.Y) - Spacing.Y, 0));
    }

    protected override void PlaceAll(Rect into)
    {
        var (cell, i) = (CellSize, 0);
        foreach (var child in ChildList)
        {
            if (!TakesRoom(child)) continue;
            var (row, column) = Math.DivRem(i++, Math.Max(Columns, 1));
            var size = GetChildSize(child);
            var corner = new Vec2(into.X + column * (cell.X + Spacing.X), into.Max.Y - row * (cell.Y + Spacing.Y) - cell.Y);
            PlaceAt(child, corner + (cell - size) / 2, size);
        }
    }

    protected override void AddToHash(ref HashCode hash)
    {
        hash.Add(Columns);
        hash.Add(Spacing);
        hash.Add(Cell);
    }

    private int Count
    {
        get
        {
            var count = 0;
            foreach (var child in ChildList) count += TakesRoom(child) ? 1 : 0;
            return count;
        }
    }

    private Vec2 CellSize
    {
        get
        {
            if (Cell != Vec2.Zero) return Cell;
            var largest = Vec2.Zero;
            foreach (var child in ChildList)
            {
                if (!TakesRoom(child)) continue;
                var size = GetChildSize(child);
                largest = new(Math.Max(largest.X, size.X), Math.Max(largest.Y, size.Y));
            }
            return largest;
        }
    }
}
