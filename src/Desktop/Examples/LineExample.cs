/*
 * Draws four lines through points given relative to each line's own node: a plain one, a faint
 * band with dashes along it, and a moving dashed frame.
 */
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

internal static class LineExample
{
    /// <summary>
    /// The band and its dashes repeat the same points, so change both together. The frame closes
    /// because its last point equals its first.
    /// </summary>
    public static Node Create() => new Node
    {
        Children = [
            new Line { Y = 300, Points = [(-220, 0), (-80, 120), (60, -60), (220, 60)], Thickness = 36, Color = Coral },
            new Line { Points = [(-260, 40), (-100, -60), (100, 60), (260, -40)], Thickness = 44, Color = Color.White.Fade(0.4f) },
            new Line { Points = [(-260, 40), (-100, -60), (100, 60), (260, -40)], Thickness = 14, DashLength = 14, GapLength = 22 },
            new Line
            {
                Y = -240, Points = [(-220, 80), (220, 80), (220, -80), (-220, -80), (-220, 80)],
                Thickness = 10, DashLength = 40, GapLength = 20, DashSpeed = 60, Color = Gold,
            },
        ],
    };
}
