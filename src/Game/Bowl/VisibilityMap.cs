using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>A tile that the player can see.</summary>
/// <param name="VisibleShare">How much of the tile is visible, from 0 to 1.</param>
/// <param name="TouchPoint">
/// A point where the player can tap the tile, near the middle of its visible part. It is relative to the middle of the camera's view, in units of the 3D
/// world.
/// </param>
public readonly record struct VisibleTile(TileEntity Tile, float VisibleShare, Vector2 TouchPoint);

/// <summary>
/// Calculates how much of each tile in the bowl the player can see. It draws all tiles into a grid, and remembers which tile is in front in each cell.
/// </summary>
public sealed class VisibilityMap
{
    /// <summary>The grid has this many rows, and the same number of columns.</summary>
    private const int GridSize = 108;

    // The size of a cell, and half the width of the grid, in units of the 3D world.
    private const float CellSize = 0.065f, HalfWidth = GridSize * CellSize / 2;

    private const int NoTile = -1;

    /// <summary>The direction in the 3D world that points up on the screen.</summary>
    private static readonly Vector3 Up = new(0, BowlPhysics.DirectionToCamera.Z, -BowlPhysics.DirectionToCamera.Y);

    /// <summary>The index of the tile in front, for each cell of the grid. Empty cells contain <see cref="NoTile"/>.</summary>
    private readonly int[] nearestTile = new int[GridSize * GridSize];

    /// <summary>How close the tile in front is to the camera, for each cell of the grid.</summary>
    private readonly float[] nearestDepth = new float[GridSize * GridSize];

    /// <summary>The last tile that was drawn into each cell of the grid. This prevents counting a cell twice for the same tile.</summary>
    private readonly int[] lastCountedTile = new int[GridSize * GridSize];

    /// <summary>The corners of the current tile. X and Y are positions in the grid, and Z is larger for points closer to the camera.</summary>
    private Vector3[] projectedVertices = [];

    public List<VisibleTile> FindVisibleTiles(IReadOnlyList<TileEntity> tiles)
    {
        Array.Fill(nearestTile, NoTile);
        Array.Fill(nearestDepth, float.MinValue);
        Array.Fill(lastCountedTile, NoTile);
        // Count how many cells each tile covers, including those where another tile is in front.
        var totalCells = new int[tiles.Count];
        for (var i = 0; i < tiles.Count; i++) totalCells[i] = DrawTile(tiles[i], i);

        var visibleCells = new int[tiles.Count];
        var positionSums = new Vector2[tiles.Count];
        for (var cell = 0; cell < nearestTile.Length; cell++)
        {
            var tileIndex = nearestTile[cell];
            if (tileIndex == NoTile) continue;
            visibleCells[tileIndex]++;
            positionSums[tileIndex] += GetPosition(cell);
        }
        var result = new List<VisibleTile>();
        for (var i = 0; i < tiles.Count; i++)
        {
            if (visibleCells[i] == 0) continue;
            var visibleShare = (float)visibleCells[i] / totalCells[i];
            var visibleMiddle = positionSums[i] / visibleCells[i];
            result.Add(new(tiles[i], visibleShare, FindTouchPoint(i, visibleMiddle)));
        }
        return result;
    }

    /// <summary>Draws a tile into the grid. Returns how many cells it covers, including those where another tile is in front.</summary>
    private int DrawTile(TileEntity tile, int tileIndex)
    {
        var vertices = tile.Model.Vertices;
        if (projectedVertices.Length < vertices.Length) projectedVertices = new Vector3[vertices.Length];
        for (var i = 0; i < vertices.Length; i++)
        {
            var position = Vector3.Transform(vertices[i].Position, tile.Rotation) * tile.Scale + tile.Position;
            var viewY = Vector3.Dot(position, Up);
            var depth = Vector3.Dot(position, BowlPhysics.DirectionToCamera);
            projectedVertices[i] = new((position.X + HalfWidth) / CellSize, (viewY + HalfWidth) / CellSize, depth);
        }
        var cellCount = 0;
        var triangles = tile.Model.Triangles;
        for (var i = 0; i < triangles.Length; i += 3)
        {
            var a = projectedVertices[triangles[i]];
            var b = projectedVertices[triangles[i + 1]];
            var c = projectedVertices[triangles[i + 2]];
            cellCount += DrawTriangle(a, b, c, tileIndex);
        }
        return Math.Max(cellCount, 1);
    }

    /// <summary>Draws a triangle of a tile into the grid. Returns how many cells it covers that weren't already counted for the same tile.</summary>
    private int DrawTriangle(Vector3 a, Vector3 b, Vector3 c, int tileIndex)
    {
        var area = (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
        // Skip triangles that the camera can't see, because they face away from it.
        if (area <= 1e-6f) return 0;
        // The range of cells that the triangle can cover. A cell only counts if the triangle covers its middle.
        var min = Vector3.Min(a, Vector3.Min(b, c));
        var max = Vector3.Max(a, Vector3.Max(b, c));
        var minX = Math.Max((int)MathF.Ceiling(min.X - 0.5f), 0);
        var maxX = Math.Min((int)(max.X - 0.5f), GridSize - 1);
        var minY = Math.Max((int)MathF.Ceiling(min.Y - 0.5f), 0);
        var maxY = Math.Min((int)(max.Y - 0.5f), GridSize - 1);
        var newCells = 0;
        for (var y = minY; y <= maxY; y++)
        {
            for (var x = minX; x <= maxX; x++)
            {
                // Barycentric coordinates of the cell's middle. If one of them is negative, the cell is outside the triangle.
                var (px, py) = (x + 0.5f, y + 0.5f);
                var u = ((c.X - b.X) * (py - b.Y) - (c.Y - b.Y) * (px - b.X)) / area;
                var v = ((a.X - c.X) * (py - c.Y) - (a.Y - c.Y) * (px - c.X)) / area;
                if (u < 0 || v < 0 || u + v > 1) continue;
                var depth = u * a.Z + v * b.Z + (1 - u - v) * c.Z;
                if (DrawCell(y * GridSize + x, depth, tileIndex)) newCells++;
            }
        }
        return newCells;
    }

    /// <summary>Draws a tile into a cell, unless another tile is in front. Returns false if the cell was already counted for this tile.</summary>
    private bool DrawCell(int cell, float depth, int tileIndex)
    {
        if (depth > nearestDepth[cell])
        {
            nearestDepth[cell] = depth;
            nearestTile[cell] = tileIndex;
        }
        if (lastCountedTile[cell] == tileIndex) return false;
        lastCountedTile[cell] = tileIndex;
        return true;
    }

    /// <summary>Returns the visible point of a tile that is closest to the given point. Prefers points that aren't at the edge of the visible part.</summary>
    private Vector2 FindTouchPoint(int tileIndex, Vector2 point)
    {
        // Points at the edge are chosen only if the others are much further away. The penalty is compared with squared distances.
        const float edgePenalty = HalfWidth;
        var bestPoint = point;
        var bestCost = float.MaxValue;
        for (var cell = 0; cell < nearestTile.Length; cell++)
        {
            if (nearestTile[cell] != tileIndex) continue;
            var position = GetPosition(cell);
            var squaredDistance = Vector2.DistanceSquared(position, point);
            var cost = IsSurroundedBySameTile(cell) ? squaredDistance : squaredDistance + edgePenalty;
            if (cost >= bestCost) continue;
            bestPoint = position;
            bestCost = cost;
        }
        return bestPoint;
    }

    private bool IsSurroundedBySameTile(int cell)
    {
        if (cell is < GridSize or >= GridSize * (GridSize - 1)) return false;
        var tile = nearestTile[cell];
        return nearestTile[cell - 1] == tile && nearestTile[cell + 1] == tile
            && nearestTile[cell - GridSize] == tile && nearestTile[cell + GridSize] == tile;
    }

    /// <summary>Returns the middle of a cell, relative to the middle of the grid.</summary>
    private static Vector2 GetPosition(int cell) =>
        new((cell % GridSize + 0.5f) * CellSize - HalfWidth, (cell / GridSize + 0.5f) * CellSize - HalfWidth);
}
