using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// A card that is as high as the screen allows and contains rows that scroll:
/// <c>new TallCard("Quests", Theme.Coral) { Rows = { Children = .. } }</c>
/// </summary>
public class TallCard : Panel
{
    /// <summary>The width of the rows.</summary>
    public const float InnerWidth = 572;

    /// <summary>
    /// The free space above and below the card of a shop. It leaves room for the coin balance, but not for an ad banner, because shops have none.
    /// </summary>
    public static readonly (float Above, float Below) ShopMargins = (156, 34);

    /// <summary>The width of the shadow that surrounds the card in its picture.</summary>
    private const float ShadowWidth = 20;

    private const float EdgeWidth = 24;

    /// <summary>The height of the card's part above the rows.</summary>
    private const float HeaderHeight = 84;

    /// <summary>The height of the card's part below the rows, if there is no footer.</summary>
    private const float MinFooterHeight = ShadowWidth + EdgeWidth;

    private const float MinHeight = 320;

    private static readonly Anchor MiddleColumn = new((0.5f, 0), (0.5f, 1));

    private readonly Button closeButton;

    public TallCard(string title, Tone tone)
    {
        Picture = "ui/card-plain";
        Touchable = true;
        Anchor = MiddleColumn;
        Size = (InnerWidth + 2 * (ShadowWidth + EdgeWidth), 0);
        Margins = (108, 130);
        Scroller = Add(new Scroller { Anchor = Anchor.Fill, Content = Rows });
        PlaceScroller();
        Add(new Ribbon(title, tone) { Anchor = TopRow, Width = Ribbon.ExtraWidth, Y = -34 });
        closeButton = Add(Card.CreateCloseButton(tone));
        closeButton.Position = (-34, -34);
    }

    public Column Rows { get; } = new() { Width = InnerWidth, FitHeight = true, Spacing = 16, Padding = (0, 40, 0, 0) };

    public Scroller Scroller { get; }

    /// <summary>The free space above and below the card.</summary>
    public (float Above, float Below) Margins
    {
        get;
        set
        {
            field = value;
            // The anchor makes the card as high as its parent. Its own height is the difference to that.
            Height = -value.Above - value.Below;
            Y = (value.Below - value.Above) / 2;
        }
    }

    /// <summary>A node below the rows that doesn't scroll with them; null for none. Setting another footer destroys the old one.</summary>
    public Node? Footer
    {
        get;
        set
        {
            field?.DestroyNow();
            field = value;
            if (value is not null)
            {
                Add(value);
                value.Anchor = Bottom;
                value.Y = MinFooterHeight + value.Height / 2;
            }
            PlaceScroller();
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

    /// <summary>The height of the card's part below the rows.</summary>
    private float FooterHeight => Footer is null ? MinFooterHeight : MinFooterHeight + Footer.Height + EdgeWidth / 2;

    /// <summary>Makes the card only as high as its rows need.</summary>
    public void FitHeightToRows()
    {
        // Updates the layout first, so that rows that were added in this frame count too.
        Rows.UpdateLayout();
        FitHeightTo(Rows.RealSize.Y);
    }

    /// <summary>Makes the card only as high as content of the given height needs, but no higher than the margins allow.</summary>
    public void FitHeightTo(float contentHeight)
    {
        var parentHeight = Parent!.RealSize.Y;
        var maxHeight = parentHeight - Margins.Above - Margins.Below;
        var neededHeight = Math.Max(contentHeight + HeaderHeight + FooterHeight, MinHeight);
        var height = Math.Min(neededHeight, maxHeight);
        Height = height - parentHeight;
        Y = (Margins.Below - Margins.Above + maxHeight - height) / 2;
    }

    private void PlaceScroller()
    {
        Scroller.Height = -HeaderHeight - FooterHeight;
        Scroller.Y = (FooterHeight - HeaderHeight) / 2;
    }
}
