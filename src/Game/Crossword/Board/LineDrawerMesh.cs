namespace Quillet.Game;

/// <summary>Lets sparks fly up from all of a line.</summary>
public sealed class LineDrawerMesh : Component
{
    /// <summary>From each stretch.</summary>
    private const int Sparks = 12;

    public required Particles par { get; init; }

    public void Begin(Line lines)
    {
        if (lines.Points.Count < 2) return;
        if (par.Parent != lines) lines.Add(par);
        // What has left one place stays there while the next one has its turn.
        (par.InWorld, par.Size) = (true, (lines.Thickness, lines.Thickness));
        foreach (var place in LineDrawer.GetLerpPoints(lines.Points, Sparks))
        {
            par.LocalPosition = place;
            par.Burst(1);
        }
    }
}
