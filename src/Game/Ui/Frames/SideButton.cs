using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A door at the side of the map: a sign on a white disc, and below it a name or a clock. All of them have this one quiet form.</summary>
public class SideButton : Button
{
    private readonly Panel sign;
    private readonly Label label;
    private readonly Badge badge;

    public SideButton(Picture icon, string text)
    {
        Size = (120, 128);
        var disc = Add(new Panel { Picture = "ui/node-ring", Size = (100, 100), Anchor = Top, Y = -60 });
        sign = disc.Add(new Panel { Picture = icon, Size = (56, 56), Y = 5 });
        var plate = Add(new Panel { Picture = "ui/pill", Color = "#1d4a70", Size = (116, 36), Anchor = Bottom, Y = 26 });
        label = plate.Add(new Label { Text = text, TextSize = Theme.Small, Size = (100, 34), MinTextSize = 14 });
        badge = Add(new Badge { Position = (-18, -28) });
    }

    public Picture? DiscIcon { get => sign.Picture; set => sign.Picture = value; }
    /// <summary>What stands below. A clock may change it each second.</summary>
    public string Caption { get => label.Text; set => label.Text = value; }
    /// <summary>How many seconds it is open still, written below.</summary>
    public int SecondsLeft
    {
        get;
        set
        {
            field = value;
            Caption = $"{new CountDownTime(value)}";
        }
    }
    /// <summary>A few characters in the corner, such as "2" or "!". While this is empty, the badge is hidden.</summary>
    public string BadgeText { get => badge.Text; set => badge.Text = value; }

    /// <summary>Returns a parent for the button and its controller. The controller still receives events there while the button is hidden.</summary>
    public Node WithController(Component controller) =>
        new Column { Name = controller.GetType().Name, FitWidth = true, FitHeight = true, Children = [this], Components = [controller] };

    /// <summary>Turns to another sign.</summary>
    public void FlipToIcon(Picture picture) => new Sequence(this)
        .Append(sign.ScaleTo((0, 1), 0.15f).Ease(Ease.QuadIn))
        .Append(() => sign.Picture = picture)
        .Append(sign.ScaleTo(1, 0.3f).Ease(Ease.BackOut));
}
