namespace Quillet.Game.SideGames;

/// <summary>
/// Shows widgets of the word game on a full page of the puzzle games at their usual size. The units of such a page are smaller.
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
