namespace Quillet.Game.SideGames;

/// <summary>
/// Shows the house's own buttons and plates at their usual size on a page, whose units are smaller:
/// <c>new Housed(new Button(Theme.Green, "Play")) { Anchor = Anchor.Bottom, Y = 200 }</c>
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
