namespace Quillet.Game;

/// <summary>What a card says, in as many lines as it needs.</summary>
public class Paragraph : Label
{
    public Paragraph(string text)
    {
        (Text, TextSize, Font, Color) = (text, Theme.Body, Font.Medium, Theme.Ink);
        (Wrap, BalanceLines, Width, LineSpacing) = (true, true, Card.InnerWidth, 1.05f);
    }
}
