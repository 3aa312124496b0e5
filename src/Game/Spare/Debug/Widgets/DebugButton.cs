namespace Quillet.Game;

/// <summary>Opens a tool for testers when its button is clicked.</summary>
public sealed class DebugButton : Component
{
    public required Func<Node> CreateTool { get; init; }

    public void OpenTool() => Node.Parent!.Add(CreateTool());

    protected override void OnStart()
    {
        if (Node is Button button) button.Click = OpenTool;
    }
}
