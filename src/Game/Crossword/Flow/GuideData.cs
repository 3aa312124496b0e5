namespace Quillet.Game;

/// <summary>Which guides the player has seen.</summary>
public sealed class GuideData : IData
{
    public void Initilize() { }
}
