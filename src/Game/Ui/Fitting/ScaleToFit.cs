namespace Quillet.Game;

/// <summary>Keeps something that was drawn for one screen of the word game whole in any window.</summary>
public sealed class ScaleToFit : Component
{
    protected override void OnCreate() => OnUpdate();

    protected override void OnUpdate()
    {
        var room = Node.Parent?.RealSize ?? Canvas.WordGameSize;
        Node.Scale = Vec2.One * Math.Min(room.X / Canvas.WordGameSize.X, room.Y / Canvas.WordGameSize.Y);
    }
}
