namespace Quillet.Game;

/// <summary>The banner of a notice, with an icon and a text. It is hidden above the upper edge of the screen.</summary>
public sealed class NoticeBanner : Panel
{
    private const int VisibleY = -14;

    /// <summary>The free space between a hidden banner and the upper edge of the screen.</summary>
    private const float HiddenGap = 20;

    private const float MinHeight = 92;
    private const float MaxTextWidth = 264;
    private const int MaxTextSize = 25;
    private const int MinTextSize = 20;

    /// <summary>The height of two lines of the largest text. A third line would cover important things below the banner.</summary>
    private const float MaxTextHeight = MaxTextSize * 2.7f;

    private readonly Panel icon = new("Icon") { Picture = "ui/icon-trophy", Size = (60, 60), Anchor = Anchor.Left, X = 50 };
    private readonly Label message = new("Message") { X = 36, Color = Theme.Ink, Wrap = true };

    public NoticeBanner() : base("Notice")
    {
        Picture = "ui/tooltip";
        Anchor = Anchor.Top;
        Pivot = (0.5f, 1);
        Size = (376, MinHeight);
        Y = HiddenY;
        Add(icon);
        Add(message);
    }

    private float HiddenY => Height + HiddenGap;

    /// <summary>Sets the text, and adapts the size of the banner to it.</summary>
    /// <param name="picture">The icon; null to keep the old one.</param>
    public void SetContent(string text, int fontSize, Picture? picture)
    {
        message.Text = text;
        message.TextSize = Math.Min(fontSize, MaxTextSize);
        message.Width = MaxTextWidth;
        while (message.TextExtent.Y > MaxTextHeight && message.TextSize > MinTextSize) message.TextSize--;
        message.ShrinkWidthToText(MaxTextWidth);
        Height = Math.Max(message.TextExtent.Y + 30, MinHeight);
        if (picture is not null) icon.Picture = picture;
    }

    public Tween SlideIn(float duration) => this.MoveYTo(VisibleY, duration).Ease(Ease.BackOut);
    public Tween SlideOut(float duration) => this.MoveYTo(HiddenY, duration);

    /// <summary>Hides the banner without an animation.</summary>
    public void Hide() => Y = HiddenY;
}
