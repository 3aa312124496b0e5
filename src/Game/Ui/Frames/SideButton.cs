using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A button at the side of the map: an icon on a white disc, with a name or a countdown below it.</summary>
public class SideButton : Button
{
    private readonly Panel iconPanel;
    private readonly Label captionLabel;
    private readonly Badge badge;

    public SideButton(Picture icon, string text)
    {
        Size = (120, 128);
        var disc = Add(new Panel { Picture = "ui/node-ring", Size = (100, 100), Anchor = Top, Y = -60 });
        iconPanel = disc.Add(new Panel { Picture = icon, Size = (56, 56), Y = 5 });
        var captionBackground = Add(new Panel { Picture = "ui/pill", Color = "#1d4a70", Size = (116, 36), Anchor = Bottom, Y = 26 });
        captionLabel = captionBackground.Add(new Label { Text = text, TextSize = Theme.Small, Size = (100, 34), MinTextSize = 14 });
        badge = Add(new Badge { Position = (-18, -28) });
    }

    public Picture? DiscIcon { get => iconPanel.Picture; set => iconPanel.Picture = value; }

    /// <summary>The text below the disc.</summary>
    public string Caption { get => captionLabel.Text; set => captionLabel.Text = value; }

    /// <summary>Setting this shows the remaining time as the caption.</summary>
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

    /// <summary>Returns a new parent for the button and its controller. The controller receives events even while the button is hidden.</summary>
    public Node WithController(Component controller) =>
        new Column
        {
            Name = controller.GetType().Name, FitWidth = true, FitHeight = true, Children = [this], Components = [controller],
        };

    /// <summary>Turns the icon over like a card, with another picture on its back.</summary>
    public void FlipToIcon(Picture picture) => new Sequence(this)
        .Append(iconPanel.ScaleTo((0, 1), 0.15f).Ease(Ease.QuadIn))
        .Append(() => iconPanel.Picture = picture)
        .Append(iconPanel.ScaleTo(1, 0.3f).Ease(Ease.BackOut));
}
