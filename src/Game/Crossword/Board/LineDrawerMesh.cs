namespace Quillet.Game;

/// <summary>Emits sparks along a line.</summary>
public sealed class LineDrawerMesh : Component
{
    /// <summary>Sparks for each section of the line between two letters.</summary>
    private const int SparksPerSection = 12;

    public required Particles Sparks { get; init; }

    public void Begin(Line lines)
    {
        if (lines.Points.Count < 2) return;
        if (Sparks.Parent != lines) lines.Add(Sparks);
        // Sparks must not follow the emitter when it moves on to the next point.
        Sparks.UsesWorldSpace = true;
        Sparks.Size = (lines.Thickness, lines.Thickness);
        foreach (var point in LineDrawer.GetLerpPoints(lines.Points, SparksPerSection))
        {
            Sparks.LocalPosition = point;
            Sparks.Burst(1);
        }
    }
}
