/*
 * Finds the nearest Scroller among the node's ancestors and checks the item's position at the
 * start and after each scroll. Without a Scroller, only the first check happens.
 */
namespace Quillet.Game;

/// <summary>Deactivates the children of a list's item while it is far outside the screen.</summary>
public sealed class UIScrollMoveItem : Component
{
    private const float Margin = 300;

    private Scroller? scroller;

    protected override void OnStart()
    {
        for (var node = Node.Parent; node is not null && scroller is null; node = node.Parent) scroller = node as Scroller;
        scroller?.Scrolled += UpdateChildren;
        UpdateChildren();
    }

    protected override void OnDestroy() => scroller?.Scrolled -= UpdateChildren;

    private void UpdateChildren()
    {
        // Tests only the item's position, not its size: on a screen 1000 wide, X may range from
        // about -300 to 1300.
        var isNearScreen = new Rect(Vec2.Zero, Stage.Screen.Size).Grow(Margin).Contains(Stage.UiCamera.ToScreen(Node.WorldPosition));
        foreach (var child in Node.Children) child.Active = isNearScreen;
    }
}
