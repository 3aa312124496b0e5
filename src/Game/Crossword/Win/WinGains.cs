namespace Quillet.Game;

/// <summary>
/// Two panels in a win dialog that show what the win has brought: a small number, such as the coins, and the points, which can have six digits.
/// </summary>
public sealed class WinGains : Row
{
    private const float NumberWidth = 176;
    private const float PointsWidth = 274;

    public WinGains(Picture icon, Label smallNumber, params Node[] points)
    {
        Name = nameof(Row);
        Spacing = 20;
        FitWidth = true;
        FitHeight = true;
        NumberPanel = Add(CreatePanel(NumberWidth, "ui/panel-cream", icon, smallNumber));
        PointsPanel = Add(CreatePanel(PointsWidth, "ui/panel-blue", "ui/icon-glowing-star", points));
    }

    public Node NumberPanel { get; }
    public Node PointsPanel { get; }

    /// <summary>Shows or hides the small number. Without it, the points fill the width of the card.</summary>
    public void SetNumberVisible(bool isVisible)
    {
        NumberPanel.Active = isVisible;
        PointsPanel.Width = isVisible ? PointsWidth : Card.InnerWidth;
    }

    private static Row CreatePanel(float width, Picture background, Picture icon, params Node[] texts) => new()
    {
        Picture = background, Size = (width, 112), Spacing = 12,
        Children = [
            new Panel { Picture = icon, Size = (72, 72) },
            new Column { FitWidth = true, FitHeight = true, Spacing = -4, Children = texts },
        ],
    };
}
