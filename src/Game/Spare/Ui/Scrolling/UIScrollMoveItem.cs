namespace Quillet.Game;

/// <summary>Switches off what an item of a long list holds while it is far outside of the screen.</summary>
public sealed class UIScrollMoveItem : Component
{
    private const float Margin = 300;

    private Scroller? _scrollRect;

    protected override void OnStart()
    {
        for (var node = Node.Parent; node is not null && _scrollRect is null; node = node.Parent) _scrollRect = node as Scroller;
        _scrollRect?.Scrolled += Check;
        Check();
    }

    protected override void OnDestroy() => _scrollRect?.Scrolled -= Check;

    private void Check()
    {
        var near = new Rect(Vec2.Zero, Stage.Screen.Size).Grow(Margin).Contains(Stage.UiCamera.ToScreen(Node.WorldPosition));
        foreach (var child in Node.Children) child.Active = near;
    }
}
