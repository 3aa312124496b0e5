namespace Quillet.Game.SideGames;

/// <summary>Shows how long the clock of a game is still frozen.</summary>
public sealed class FreezeSign : Panel
{
    public static readonly Color IceColor = "#bfeaff";

    private readonly Label secondsText = new() { TextSize = Theme.Small + 2, Color = Theme.Blue.Dark, X = 14 };

    public FreezeSign()
    {
        Name = "Freeze";
        Picture = "ui/pill";
        Color = IceColor;
        Size = (96, 42);
        Active = false;
        Add(new Panel { Picture = "ui/snowflake", Color = Theme.Blue, Size = (28, 28), X = -24 });
        Add(secondsText);
    }

    /// <summary>Shows the remaining seconds. At 0, hides the display.</summary>
    public void Show(float secondsLeft)
    {
        Active = secondsLeft > 0;
        secondsText.SetNumber((int)MathF.Ceiling(secondsLeft));
    }
}
