namespace Quillet.Game;

/// <summary>Scales its node so that content designed for <see cref="Canvas.WordGameSize"/> is completely visible in any window.</summary>
public sealed class ScaleToFit : Component
{
    protected override void OnCreate() => OnUpdate();

    protected override void OnUpdate()
    {
        var availableSize = Node.Parent?.RealSize ?? Canvas.WordGameSize;
        Node.Scale = Vec2.One * Math.Min(availableSize.X / Canvas.WordGameSize.X, availableSize.Y / Canvas.WordGameSize.Y);
    }
}
