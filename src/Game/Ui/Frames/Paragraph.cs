namespace Quillet.Game;

/// <summary>Body text on a card, wrapped to the card's inner width.</summary>
public class Paragraph : Label
{
    public Paragraph(string text)
    {
        Text = text;
        TextSize = Theme.Body;
        Font = Font.Medium;
        Color = Theme.Ink;
        Wrap = true;
        BalanceLines = true;
        Width = Card.InnerWidth;
        LineSpacing = 1.05f;
    }
}
