namespace Quillet.Game;

/// <summary>Keeps something that was drawn for one screen of the word game whole in any window.</summary>
public sealed class FitsScreen : Component
{
    protected override void OnCreate() => OnStep();

    protected override void OnStep()
    {
        var room = Node.Parent?.RealSize ?? Canvas.WordGame;
        Node.Scale = Vec2.One * Math.Min(room.X / Canvas.WordGame.X, room.Y / Canvas.WordGame.Y);
    }
}
