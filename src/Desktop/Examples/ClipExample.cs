/*
 * Registers an animation named "open" on a gift box, plays it when the button is clicked, and
 * shows its event and duration as text. The animation raises its event partway through, and the
 * handler writes the event's name into the caption.
 */
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

/// <summary>Shows named animations: code plays them by name, reads their duration, and handles the events that they raise.</summary>
internal static class ClipExample
{
    public static Node Create()
    {
        var box = new Panel { Picture = "ui/icon-gift", Size = (192, 192), Y = 160 };
        var eventText = new Caption("", Heading, Blue) { Y = -40 };

        var clips = box.Add<Animator>();
        // The punch takes 0.6 seconds and each scaling 0.25, so the label below reads 1.1 seconds.
        // The clip must be added before GetDuration asks for it by name.
        clips.Add("open", () => new Sequence(box)
            .Append(box.PunchRotation(14, 0.6f))
            .Append(() => clips.RaiseEvent("it opens"))
            .Append(box.ScaleTo(1.25f, 0.25f).Ease(Ease.BackOut))
            .Append(box.ScaleTo(1, 0.25f)));
        clips.EventRaised += name => eventText.Text = name;

        return new Node
        {
            Children = [
                box,
                eventText,
                new Button(Green, "Open") { Y = -180, Click = () => clips.Play("open") },
                new Label { Text = $"takes {clips.GetDuration("open"):0.0} seconds", TextSize = Body, Y = -270 },
            ],
        };
    }
}
