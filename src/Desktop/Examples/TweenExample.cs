/*
 * Shows tweens that repeat without end: balls that compare easings, a star that turns while it
 * follows a path, and a heart that pulses. `Create` sets up each tween while it builds the column.
 */
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

internal static class TweenExample
{
    public static Node Create()
    {
        var column = new Column { Picture = "ui/card-plain", Padding = 60, Spacing = 14, FitWidth = true, FitHeight = true };
        foreach (var (name, ease) in new (string, Easing)[]
        {
            ("Linear", Ease.Linear), ("QuadOut", Ease.QuadOut), ("CubicInOut", Ease.CubicInOut),
            ("BackOut", Ease.BackOut), ("ElasticOut", Ease.ElasticOut), ("BounceOut", Ease.BounceOut),
        })
        {
            // At X = 200, the ball's edge is at 222 and the track's at 240, which leaves 18 for
            // easings that overshoot, such as `BackOut`.
            var ball = new Panel { Picture = "ui/dot", Size = (44, 44), Color = Coral, X = -200 };
            ball.MoveXTo(200, 1).Ease(ease).Delay(0.4f).Loop(mirror: true);
            column.Add(new Panel { Picture = "ui/track", Size = (480, 56), Children = [new Label { Text = name, TextSize = Small, Color = SoftInk }, ball] });
        }

        var star = new Panel { Picture = "ui/icon-star", Size = (90, 90), X = -180 };
        star.FollowPath([(-60, 60), (60, -60), (180, 0)], 1.5f).Loop(mirror: true);
        // A full turn ends at the angle where it began, and linear easing keeps the speed
        // constant, so the loop has no visible seam.
        star.RotateTo(360, 3).Ease(Ease.Linear).Loop();
        column.Add(new Node { Size = (480, 180), Children = [star] });

        var heart = new Panel { Picture = "ui/icon-heart", Size = (90, 90) };
        new Sequence(heart).Append(heart.PunchScale((0.3f, 0.3f), 0.5f, 3)).AppendInterval(0.5f).Loop();
        column.Add(heart);
        return column;
    }
}
