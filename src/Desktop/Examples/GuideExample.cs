/*
 * Builds a page with one button and starts a tutorial on it. The two public methods differ only in
 * the steps that they hand to CreatePage, which passes them on to a GuideStarter component.
 */
using Quillet.Game.SideGames;

namespace Quillet.Desktop;

/// <summary>Shows a tutorial of the puzzle games, which explains a page step by step.</summary>
internal static class GuideExample
{
    public static Node CreateForButton() => CreatePage(static (guide, button) =>
    {
        guide.AddCircleGuideStep("This brings your *last tiles* back. Tap it!", button, 230);
        guide.AddFullScreenGuideStep("That's all there is to it.");
    });

    public static Node CreateForPage() => CreatePage(static (guide, _) => guide.AddFullScreenGuideStep("Pick three of a kind to clear them."));

    /// <summary>
    /// The button goes to the steps as well as to the page, so that a step can point at it.
    /// </summary>
    private static Node CreatePage(Action<UITileGameGuide, Node> addSteps)
    {
        var button = new Button { Picture = "props/19002", Size = (132, 132) };
        var page = new Canvas("Example") { ReferenceSize = Canvas.SideGamesSize, Children = [new ScaledWidgets(button) { Y = -500 }] };
        page.AddComponent(new GuideStarter(addSteps, button));
        return page;
    }

    private sealed class GuideStarter(Action<UITileGameGuide, Node> addSteps, Node button) : Component
    {
        protected override void OnStart()
        {
            // The guide becomes a child of the page that holds this component. Its steps are added
            // before StartGuide, so that it has something to show.
            var guide = Node.Add(new UITileGameGuide());
            addSteps(guide, button);
            guide.StartGuide();
        }
    }
}
