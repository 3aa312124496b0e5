namespace Quillet.Game;

/// <summary>Emits sparks along the line between the linked letters.</summary>
public sealed class LineDrawerMesh : Component
{
    /// <summary>The number of sparks on each section of the line between two letters.</summary>
    private const int SparksPerSection = 12;

    public required Particles Sparks { get; init; }

    public void Begin(Line line)
    {
        if (line.Points.Count < 2) return;
        if (Sparks.Parent != line) line.Add(Sparks);
        // The sparks must stay where they are when the emitter moves to the next point.
        Sparks.UsesWorldSpace = true;
        Sparks.Size = (line.Thickness, line.Thickness);
        foreach (var point in LineDrawer.GetLerpPoints(line.Points, SparksPerSection))
        {
            Sparks.LocalPosition = point;
            Sparks.Burst(1);
        }
    }
}
