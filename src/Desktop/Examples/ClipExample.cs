using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

/// <summary>Named animations: code plays them by name, waits for their length and hears their events.</summary>
internal static class ClipExample
{
    public static Node Create()
    {
        var box = new Panel { Picture = "ui/icon-gift", Size = (192, 192), Y = 160 };
        var said = new Caption("", Heading, Blue) { Y = -40 };

        var clips = box.Add<Animator>();
        clips.Add("open", () => new Sequence(box)
            .Append(box.PunchRotation(14, 0.6f))
            .Append(() => clips.RaiseEvent("it opens"))
            .Append(box.ScaleTo(1.25f, 0.25f).Ease(Ease.BackOut))
            .Append(box.ScaleTo(1, 0.25f)));
        clips.EventRaised += what => said.Text = what;

        return new Node
        {
            Children = [
                box,
                said,
                new Button(Green, "Open") { Y = -180, Click = () => clips.Play("open") },
                new Label { Text = $"takes {clips.GetDuration("open"):0.0} seconds", TextSize = Body, Y = -270 },
            ],
        };
    }
}
