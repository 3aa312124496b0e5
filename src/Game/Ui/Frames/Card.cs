using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The frame of most dialogs: a card that grows with what it holds, from top to bottom. It has a ribbon if it has a title,
/// and a close button if it is told what that does.
/// </summary>
public class Card : Column
{
    /// <summary>The room between the edges of a card of the usual width.</summary>
    public const float InnerWidth = 470;

    private const float Edge = 20;

    private readonly Ribbon ribbon;
    private readonly Button close;

    public Card(string title = "", Tone? tone = null)
    {
        (Picture, Width, FitHeight, Spacing, Touchable) = ("ui/card", 620, true, 34, true);
        ribbon = Add(new Ribbon(title, tone ?? Theme.Coral) { Anchor = TopRow, Width = Ribbon.ExtraWidth, Y = -Edge, OutOfLayout = true });
        close = Add(new Button
        {
            Name = "Close", Picture = (tone == Theme.Blue ? Theme.Coral : Theme.Blue).Round, Icon = "ui/close", IconSize = 40, Size = (84, 84),
            Anchor = TopRight, Position = (4 - Edge, -Edge - 4), OutOfLayout = true, Active = false,
        });
        Title = title;
    }

    public string Title
    {
        get => ribbon.Text;
        set
        {
            ribbon.Text = value;
            ribbon.Active = value != "";
            Padding = (Edge, value == "" ? 70 : 130, Edge, 74);
        }
    }

    /// <summary>What the close button does. Without it there is none.</summary>
    public Action? Close
    {
        get => close.Click;
        set
        {
            close.Click = value;
            close.Active = value is not null;
        }
    }
}
