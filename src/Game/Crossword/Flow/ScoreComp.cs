namespace Quillet.Game;

/// <summary>The panel with the points of the level that is being played.</summary>
public sealed class ScoreComp : Component
{
    public void Reset() { }
}
