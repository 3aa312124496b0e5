namespace Quillet.Game;

/// <summary>Opens a tool for testers when its button is clicked.</summary>
public sealed class DebugButton : Component
{
    public required Func<Node> template { get; init; }

    public void DebugButtonClick() => Node.Parent!.Add(template());

    protected override void OnStart()
    {
        if (Node is Button button) button.Click = DebugButtonClick;
    }
}
