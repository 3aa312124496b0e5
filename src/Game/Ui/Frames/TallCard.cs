using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// A card as high as the screen allows, with rows of any kind that scroll:
/// <c>new TallCard("Quests", Theme.Coral) { Rows = { Children = .. } }</c>
/// </summary>
public class TallCard : Panel
{
    /// <summary>The room between the edges.</summary>
    public const float InnerWidth = 572;
    /// <summary>There it leaves the coins free above the title, and reaches down to where no banner is now.</summary>
    public static readonly (float Above, float Below) ShopMargins = (156, 34);

    /// <summary>The picture's shadow lies around the card.</summary>
    private const float Shadow = 20, Edge = 24;
    /// <summary>What is no row.</summary>
    private const float Head = 84, Foot = Shadow + Edge;
    private const float Lowest = 320;

    private static readonly Anchor MiddleColumn = new((0.5f, 0), (0.5f, 1));

    private readonly Button close;
    private Node? foot;

    public TallCard(string title, Tone tone)
    {
        (Picture, Touchable) = ("ui/card-plain", true);
        (Anchor, Size) = (MiddleColumn, (InnerWidth + 2 * (Shadow + Edge), 0));
        Margins = (108, 130);
        Scroller = Add(new Scroller { Anchor = Anchor.Fill, Size = (0, -Head - Foot), Y = (Foot - Head) / 2, Content = Rows });
        Add(new Ribbon(title, tone) { Anchor = TopRow, Width = Ribbon.ExtraWidth, Y = -34 });
        close = Add(new Button
        {
            Name = "Close", Picture = (tone == Theme.Blue ? Theme.Coral : Theme.Blue).Round, Icon = "ui/close", IconSize = 40, Size = (84, 84),
            Anchor = TopRight, Position = (-34, -34), Active = false,
        });
    }

    public Column Rows { get; } = new() { Width = InnerWidth, FitHeight = true, Spacing = 16, Padding = (0, 40, 0, 0) };

    public Scroller Scroller { get; }

    /// <summary>What it leaves free above and below.</summary>
    public (float Above, float Below) Margins
    {
        get;
        set
        {
            field = value;
            (Height, Y) = (-value.Above - value.Below, (value.Below - value.Above) / 2);
        }
    }

    /// <summary>Stays in sight below the rows, however many there are. None at first.</summary>
    public Node? Footer
    {
        get => foot;
        set
        {
            foot?.DestroyNow();
            foot = value;
            if (foot is not null) (Add(foot).Anchor, foot.Y) = (Bottom, Foot + foot.Height / 2);
            (Scroller.Height, Scroller.Y) = (-Head - FootRoom, (FootRoom - Head) / 2);
        }
    }

    private float FootRoom => foot is null ? Foot : Foot + foot.Height + Edge / 2;

    /// <summary>Where there are few rows, it ends below the last.</summary>
    public void FitHeightToRows()
    {
        // Those that have just come count already.
        Rows.UpdateLayout();
        FitHeightTo(Rows.RealSize.Y);
    }

    /// <summary>Ends below so much content, or where the screen does.</summary>
    public void FitHeightTo(float content)
    {
        var room = Parent!.RealSize.Y;
        var most = room - Margins.Above - Margins.Below;
        var height = Math.Min(Math.Max(content + Head + FootRoom, Lowest), most);
        (Height, Y) = (height - room, (Margins.Below - Margins.Above + most - height) / 2);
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
