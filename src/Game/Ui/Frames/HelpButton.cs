namespace Quillet.Game;

/// <summary>The question mark at the upper left corner of a card.</summary>
public sealed class HelpButton : Button
{
    public HelpButton(Action explain)
    {
        (Name, Picture, Icon, IconSize) = ("Help", Theme.Blue.Round, "ui/question", 36);
        (Size, Anchor, Position, Click) = ((76, 76), Anchor.TopLeft, (38, -34), explain);
    }
}
