namespace Quillet.Game;

/// <summary>The activities that run now, and the player's progress in them.</summary>
public sealed class CurrentActivityData : IData
{
    public void Initilize() { }
}
