namespace Quillet.Game;

/// <summary>
/// The winding road through one sub-world, with its levels at equal distances. Positions are in canvas units, relative to the road's lower end. All
/// roads begin and end in the middle and in the same direction, so that they fit together.
/// </summary>
public sealed class MapRoad
{
    /// <summary>The height of one bend. Each bend leads to the right, to the left, and back to the middle.</summary>
    public const float BendHeight = 490;

    /// <summary>The road's greatest distance from the middle. Further out, buttons at the edges of the screen would cover the levels.</summary>
    private const float MaxOffset = 176;

    /// <summary>Makes the road flatter where it crosses the middle, and steeper where it turns.</summary>
    private const float CrossingFlatness = 34;

    private const int PointsPerBend = 40;

    /// <summary>The approximate number of levels on each bend. The number of bends depends on it.</summary>
    private const int LevelsPerBend = 5;

    /// <summary>The length of the road before the first level, where the sub-world's sign stands, and after the last.</summary>
    private const float StartLength = 270, EndLength = 150;

    /// <summary>Creates a road with this number of levels.</summary>
    /// <param name="shape">Varies the widths of the bends.</param>
    public MapRoad(int levelCount, int shape)
    {
        var bendCount = (levelCount + LevelsPerBend / 2) / LevelsPerBend;
        Height = bendCount * BendHeight;
        Points = new Vec2[bendCount * PointsPerBend + 1];
        for (var i = 0; i < Points.Length; i++) Points[i] = GetPoint(i / (float)PointsPerBend, bendCount, shape);
        LevelPositions = new Vec2[levelCount];
        LevelPointIndices = new int[levelCount];
        PlaceLevels();
    }

    public float Height { get; }
    public Vec2[] Points { get; }
    public Vec2[] LevelPositions { get; }

    /// <summary>The index in <see cref="Points"/> of each level's position.</summary>
    public int[] LevelPointIndices { get; }

    /// <summary>Returns the distance from a position to the nearest point of the road.</summary>
    public float GetDistanceTo(Vec2 position)
    {
        var nearest = float.MaxValue;
        foreach (var point in Points) nearest = Math.Min(nearest, Vec2.Distance(point, position));
        return nearest;
    }

    /// <summary>Returns a point of the road.</summary>
    /// <param name="bend">The distance along the road, in bends: 1.5 is in the middle of the second bend.</param>
    private static Vec2 GetPoint(float bend, int bendCount, int shape)
    {
        var angle = bend * MathF.Tau;
        // Near the road's ends, all bends have the same width, so that roads of all shapes fit together.
        var distanceFromEnds = MathF.Sin(bend / bendCount * MathF.PI);
        // A wave between 0 and 1 that is different for each shape. It makes some bends narrower.
        var narrowing = 0.5f + 0.5f * MathF.Sin(bend * (1.9f + shape * 0.7f) + shape * 2);
        var offset = MaxOffset * (1 - 0.3f * distanceFromEnds * distanceFromEnds * narrowing);
        return new(offset * MathF.Sin(angle), bend * BendHeight - CrossingFlatness * MathF.Sin(2 * angle));
    }

    private void PlaceLevels()
    {
        var levelDistance = (GetLength() - StartLength - EndLength) / Math.Max(LevelPositions.Length - 1, 1);
        var level = 0;
        var travelled = 0f;
        for (var i = 1; i < Points.Length && level < LevelPositions.Length; i++)
        {
            travelled += Vec2.Distance(Points[i - 1], Points[i]);
            var levelStart = StartLength + level * levelDistance;
            if (travelled < levelStart - 0.01f) continue;

            PlaceLevel(level, i);
            level++;
        }
        // Because of rounding errors, the last level may not have a position yet.
        for (; level < LevelPositions.Length; level++) PlaceLevel(level, Points.Length - 1);
    }

    private float GetLength()
    {
        var length = 0f;
        for (var i = 1; i < Points.Length; i++) length += Vec2.Distance(Points[i - 1], Points[i]);
        return length;
    }

    private void PlaceLevel(int level, int pointIndex)
    {
        LevelPositions[level] = Points[pointIndex];
        LevelPointIndices[level] = pointIndex;
    }
}
