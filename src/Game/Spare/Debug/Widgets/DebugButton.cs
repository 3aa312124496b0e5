namespace Quillet.Game;

/// <summary>Opens a tool beside the button that it stands on.</summary>
public sealed class DebugButton : Component
{
    public required Func<Node> template { get; init; }

    public void DebugButtonClick() => Node.Parent!.Add(template());

    protected override void OnStart()
    {
        if (Node is Button button) button.Click = DebugButtonClick;
    }
}
