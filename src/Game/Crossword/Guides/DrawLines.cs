namespace Quillet.Game;

/// <summary>A dashed line that runs from letter to letter.</summary>
public sealed class DrawLines : Line
{
    public DrawLines() : base("Line") => (Thickness, Dash, Gap, DashSpeed, Color) = (16, 34, 20, 70, Theme.Gold);

    /// <param name="world">Where it bends.</param>
    public void Draw(IReadOnlyList<Vec2> world)
    {
        Points.Clear();
        for (var i = 0; i < world.Count; i++) Points.Add(ToLocal(world[i]));
    }
}
