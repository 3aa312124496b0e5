namespace Quillet.Game;

/// <summary>Two or three buttons side by side, as wide as the card allows.</summary>
public class ButtonRow : Row
{
    private const float Shadow = 8;

    public ButtonRow(params Button[] buttons)
    {
        (FitWidth, FitHeight) = (true, true);
        foreach (var button in buttons)
        {
            button.Width = (Card.InnerWidth + Shadow * 2) / buttons.Length;
            Add(button);
        }
    }
}
