using Quillet.Game.SideGames;

namespace Quillet.Desktop;

/// <summary>A guide of the puzzle games, which explains one thing after the other.</summary>
internal static class GuideExample
{
    public static Node OnButton() => Make(static (guide, button) =>
    {
        guide.AddCircleGuideStep("This brings your *last tiles* back. Tap it!", button, 230);
        guide.AddFullScreenGuideStep("That's all there is to it.");
    });

    public static Node OnPage() => Make(static (guide, _) => guide.AddFullScreenGuideStep("Pick three of a kind to clear them."));

    private static Node Make(Action<UITileGameGuide, Node> explain)
    {
        var button = new Button { Picture = "props/19002", Size = (132, 132) };
        var page = new Canvas("Example") { ReferenceSize = Canvas.SideGamesSize, Children = [new ScaledWidgets(button) { Y = -500 }] };
        page.AddComponent(new Starter(explain, button));
        return page;
    }

    private sealed class Starter(Action<UITileGameGuide, Node> explain, Node button) : Component
    {
        protected override void OnStart()
        {
            var guide = Node.Add(new UITileGameGuide());
            explain(guide, button);
            guide.StartGuide();
        }
    }
}
