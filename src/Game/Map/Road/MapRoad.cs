namespace Quillet.Game;

/// <summary>
/// The road through one sub-world, in canvas units from its lower end: a row of bends on which the levels lie at even
/// distances. Every road begins and ends in the middle, in the same direction, so that any can follow any.
/// </summary>
public sealed class MapRoad
{
    /// <summary>The height of a bend, first to the right and then to the left.</summary>
    public const float BendHeight = 490;

    /// <summary>How far it swings out: no level comes under the doors at the sides of the map.</summary>
    private const float Swing = 176;
    /// <summary>How much flatter the road runs across than it turns.</summary>
    private const float Lean = 34;
    private const int Steps = 40;
    /// <summary>The sign of the sub-world stands on the first piece.</summary>
    private const float BeforeFirst = 270, AfterLast = 150;

    public MapRoad(int levels, int shape)
    {
        var bends = (levels + 2) / 5;
        Height = bends * BendHeight;
        Points = new Vec2[bends * Steps + 1];
        for (var i = 0; i < Points.Length; i++) Points[i] = At(i / (float)Steps, bends, shape);
        LevelPositions = new Vec2[levels];
        LevelPointIndices = new int[levels];
        PlaceLevels();
    }

    public float Height { get; }
    public Vec2[] Points { get; }
    /// <summary>Where the levels lie.</summary>
    public Vec2[] LevelPositions { get; }
    /// <summary>The point of the road that each level lies at.</summary>
    public int[] LevelPointIndices { get; }

    /// <summary>How near the road comes.</summary>
    public float DistanceTo(Vec2 to)
    {
        var nearest = float.MaxValue;
        foreach (var point in Points) nearest = Math.Min(nearest, Vec2.Distance(point, to));
        return nearest;
    }

    private static Vec2 At(float bend, int bends, int shape)
    {
        var turn = bend * MathF.Tau;
        // Each shape has bends of its own width; at both ends all are alike.
        var inner = MathF.Sin(bend / bends * MathF.PI);
        var swing = Swing * (1 - 0.3f * inner * inner * (0.5f + 0.5f * MathF.Sin(bend * (1.9f + shape * 0.7f) + shape * 2)));
        return new(swing * MathF.Sin(turn), bend * BendHeight - Lean * MathF.Sin(2 * turn));
    }

    private void PlaceLevels()
    {
        var length = 0f;
        for (var i = 1; i < Points.Length; i++) length += Vec2.Distance(Points[i - 1], Points[i]);
        var step = (length - BeforeFirst - AfterLast) / Math.Max(LevelPositions.Length - 1, 1);
        var (next, gone) = (0, 0f);
        for (var i = 1; i < Points.Length && next < LevelPositions.Length; i++)
        {
            gone += Vec2.Distance(Points[i - 1], Points[i]);
            if (gone < BeforeFirst + next * step - 0.01f) continue;
            (LevelPositions[next], LevelPointIndices[next]) = (Points[i], i);
            next++;
        }
        // The sum of many steps may end a little short.
        for (; next < LevelPositions.Length; next++) (LevelPositions[next], LevelPointIndices[next]) = (Points[^1], Points.Length - 1);
    }
}
