namespace Quillet.Game.SideGames;

/// <summary>Shows for how many more seconds a game's clock is frozen.</summary>
public sealed class FreezeSign : Panel
{
    public static readonly Color IceColor = "#bfeaff";

    private readonly Label label = new() { TextSize = Theme.Small + 2, Color = Theme.Blue.Dark, X = 14 };

    public FreezeSign()
    {
        (Name, Picture, Color, Size, Active) = ("Freeze", "ui/pill", IceColor, (96, 42), false);
        Add(new Panel { Picture = "ui/snowflake", Color = Theme.Blue, Size = (28, 28), X = -24 });
        Add(label);
    }

    /// <summary>Updates the display, and hides it at 0.</summary>
    public void Show(float secondsLeft)
    {
        Active = secondsLeft > 0;
        label.SetNumber((int)MathF.Ceiling(secondsLeft));
    }
}
