namespace Quillet.Game;

/// <summary>A dashed line that runs from letter to letter.</summary>
public sealed class DrawLines : Line
{
    public DrawLines() : base("Line")
    {
        Thickness = 16;
        DashLength = 34;
        GapLength = 20;
        DashSpeed = 70;
        Color = Theme.Gold;
    }

    /// <summary>Draws the line through these points.</summary>
    /// <param name="worldPoints">The positions of the points, in world units.</param>
    public void Draw(List<Vec2> worldPoints)
    {
        Points.Clear();
        foreach (var point in worldPoints) Points.Add(ToLocal(point));
    }
}
