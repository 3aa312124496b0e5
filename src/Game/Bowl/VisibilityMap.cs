using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>What can be seen of each tile from above, and where to touch it.</summary>
/// <param name="VisibleShare">0 for hidden, 1 for nothing in front of it.</param>
/// <param name="TouchPoint">A point of it in the middle of what is seen, in units from the middle of the view.</param>
public readonly record struct VisibleTile(TileEntity Tile, float VisibleShare, Vector2 TouchPoint);

/// <summary>Looks at the bowl as the player does: steeply from above, and only at what lies in front.</summary>
public sealed class VisibilityMap
{
    private const int Side = 108;
    private const float Cell = 0.065f, Edge = Side * Cell / 2;

    private static readonly Vector3 Up = new(0, MathF.Cos(BowlPhysics.CameraTilt * (MathF.PI / 180)), -MathF.Sin(BowlPhysics.CameraTilt * (MathF.PI / 180)));
    private static readonly Vector3 ToEye = new(0, -Up.Z, Up.Y);

    private readonly int[] front = new int[Side * Side];
    private readonly float[] height = new float[Side * Side];
    private readonly int[] mark = new int[Side * Side];
    private Vector3[] points = [];

    public List<VisibleTile> FindVisibleTiles(IReadOnlyList<TileEntity> tiles)
    {
        Array.Fill(front, -1);
        Array.Fill(height, float.MinValue);
        Array.Fill(mark, -1);
        var whole = new int[tiles.Count];
        for (var i = 0; i < tiles.Count; i++) whole[i] = Paint(tiles[i], i);

        var (seen, sum) = (new int[tiles.Count], new Vector2[tiles.Count]);
        for (var cell = 0; cell < front.Length; cell++)
        {
            if (front[cell] is not (>= 0 and var tile)) continue;
            seen[tile]++;
            sum[tile] += PlaceOf(cell);
        }
        var found = new List<VisibleTile>();
        for (var i = 0; i < tiles.Count; i++)
            if (seen[i] > 0) found.Add(new(tiles[i], (float)seen[i] / whole[i], Nearest(i, sum[i] / seen[i])));
        return found;
    }

    /// <summary>Marks the cells in which a tile is the highest so far, and counts all that it would cover alone.</summary>
    private int Paint(TileEntity tile, int index)
    {
        var corners = tile.Model.Vertices;
        if (points.Length < corners.Length) points = new Vector3[corners.Length];
        for (var i = 0; i < corners.Length; i++)
        {
            var at = Vector3.Transform(corners[i].Position, tile.Rotation) * tile.Scale + tile.Position;
            points[i] = new((at.X + Edge) / Cell, (Vector3.Dot(at, Up) + Edge) / Cell, Vector3.Dot(at, ToEye));
        }
        var covered = 0;
        var triangles = tile.Model.Triangles;
        for (var i = 0; i < triangles.Length; i += 3) covered += Fill(points[triangles[i]], points[triangles[i + 1]], points[triangles[i + 2]], index);
        return Math.Max(covered, 1);
    }

    private int Fill(Vector3 a, Vector3 b, Vector3 c, int index)
    {
        var area = (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
        // It looks away, or has no width.
        if (area <= 1e-6f) return 0;
        var x0 = Math.Max((int)MathF.Ceiling(Math.Min(a.X, Math.Min(b.X, c.X)) - 0.5f), 0);
        var x1 = Math.Min((int)(Math.Max(a.X, Math.Max(b.X, c.X)) - 0.5f), Side - 1);
        var y0 = Math.Max((int)MathF.Ceiling(Math.Min(a.Y, Math.Min(b.Y, c.Y)) - 0.5f), 0);
        var y1 = Math.Min((int)(Math.Max(a.Y, Math.Max(b.Y, c.Y)) - 0.5f), Side - 1);
        var covered = 0;
        for (var y = y0; y <= y1; y++)
            for (var x = x0; x <= x1; x++)
            {
                var (px, py) = (x + 0.5f, y + 0.5f);
                var u = ((c.X - b.X) * (py - b.Y) - (c.Y - b.Y) * (px - b.X)) / area;
                var v = ((a.X - c.X) * (py - c.Y) - (a.Y - c.Y) * (px - c.X)) / area;
                if (u < 0 || v < 0 || u + v > 1) continue;
                var cell = y * Side + x;
                if (mark[cell] != index)
                {
                    mark[cell] = index;
                    covered++;
                }
                var at = u * a.Z + v * b.Z + (1 - u - v) * c.Z;
                if (at > height[cell]) (height[cell], front[cell]) = (at, index);
            }
        return covered;
    }

    /// <summary>The seen cell of a tile that lies nearest to a point, off its edges if there is such a one.</summary>
    private Vector2 Nearest(int tile, Vector2 point)
    {
        var (best, least) = (point, float.MaxValue);
        for (var cell = 0; cell < front.Length; cell++)
        {
            if (front[cell] != tile) continue;
            var far = Vector2.DistanceSquared(PlaceOf(cell), point) + (IsInside(cell) ? 0 : Edge);
            if (far < least) (best, least) = (PlaceOf(cell), far);
        }
        return best;
    }

    private bool IsInside(int cell) => cell is >= Side and < Side * (Side - 1)
        && front[cell - 1] == front[cell] && front[cell + 1] == front[cell] && front[cell - Side] == front[cell] && front[cell + Side] == front[cell];

    private static Vector2 PlaceOf(int cell) => new((cell % Side + 0.5f) * Cell - Edge, (cell / Side + 0.5f) * Cell - Edge);
}
