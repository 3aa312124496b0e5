using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The frame of most dialogs: a card that is as high as its content. It has a ribbon if <see cref="Title"/> is set, and a close button if
/// <see cref="Close"/> is set.
/// </summary>
public class Card : Column
{
    /// <summary>The largest width that content can have on a card of the usual width.</summary>
    public const float InnerWidth = 470;

    /// <summary>The width of the shadow that surrounds the card in its picture.</summary>
    private const float ShadowWidth = 20;

    private readonly Ribbon ribbon;
    private readonly Button closeButton;

    public Card(string title = "", Tone? tone = null)
    {
        Picture = "ui/card";
        Width = 620;
        FitHeight = true;
        Spacing = 34;
        Touchable = true;
        ribbon = Add(new Ribbon(title, tone ?? Theme.Coral)
        {
            Anchor = TopRow, Width = Ribbon.ExtraWidth, Y = -ShadowWidth, IgnoresLayout = true,
        });
        closeButton = Add(CreateCloseButton(tone));
        closeButton.Position = (4 - ShadowWidth, -ShadowWidth - 4);
        closeButton.IgnoresLayout = true;
        Title = title;
    }

    /// <summary>Creates the close button of a card, hidden at first. The colour of the button differs from that of the card's ribbon.</summary>
    public static Button CreateCloseButton(Tone? ribbonTone)
    {
        var tone = ribbonTone == Theme.Blue ? Theme.Coral : Theme.Blue;
        return new Button
        {
            Name = "Close", Picture = tone.Round, Icon = "ui/close", IconSize = 40, Size = (84, 84), Anchor = TopRight, Active = false,
        };
    }

    public string Title
    {
        get => ribbon.Text;
        set
        {
            ribbon.Text = value;
            ribbon.Active = value != "";
            Padding = (ShadowWidth, value == "" ? 70 : 130, ShadowWidth, 74);
        }
    }

    /// <summary>Called when the close button is clicked. If null, there is no close button.</summary>
    public Action? Close
    {
        get => closeButton.Click;
        set
        {
            closeButton.Click = value;
            closeButton.Active = value is not null;
        }
    }
}
