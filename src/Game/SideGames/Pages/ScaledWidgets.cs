namespace Quillet.Game.SideGames;

/// <summary>
/// Enlarges widgets of the word game on pages of the puzzle games. Without this they would be too small, because these pages use smaller units.
/// <c>new ScaledWidgets(new Button(Theme.Green, "Play")) { Anchor = Anchor.Bottom, Y = 200 }</c>
/// </summary>
public sealed class ScaledWidgets : Node
{
    public static readonly float ScaleFactor = Canvas.SideGamesSize.X / Canvas.WordGameSize.X;

    public ScaledWidgets(params ReadOnlySpan<Node> widgets)
    {
        Scale = (ScaleFactor, ScaleFactor);
        foreach (var widget in widgets) Add(widget);
    }
}
