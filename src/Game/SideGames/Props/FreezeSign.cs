namespace Quillet.Game.SideGames;

/// <summary>Beside a clock that stands: for how many seconds more.</summary>
public sealed class FreezeSign : Panel
{
    public static readonly Color IceColor = "#bfeaff";

    private readonly Label seconds = new() { TextSize = Theme.Small + 2, Color = Theme.Blue.Dark, X = 14 };

    public FreezeSign()
    {
        (Name, Picture, Color, Size, Active) = ("Freeze", "ui/pill", IceColor, (96, 42), false);
        Add(new Panel { Picture = "ui/snowflake", Color = Theme.Blue, Size = (28, 28), X = -24 });
        Add(seconds);
    }

    /// <summary>At 0 the clock goes on, and the sign has gone.</summary>
    public void Show(float left)
    {
        Active = left > 0;
        seconds.SetNumber((int)MathF.Ceiling(left));
    }
}
