namespace Quillet.Game;

/// <summary>Two or three buttons side by side that fill the width of a card.</summary>
public class ButtonRow : Row
{
    /// <summary>The width of the shadow in a button's picture. It may extend over the card's inner edge.</summary>
    private const float ShadowWidth = 8;

    public ButtonRow(params Button[] buttons)
    {
        FitWidth = true;
        FitHeight = true;
        foreach (var button in buttons)
        {
            button.Width = (Card.InnerWidth + ShadowWidth * 2) / buttons.Length;
            Add(button);
        }
    }
}
