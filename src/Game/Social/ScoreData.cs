namespace Quillet.Game;

/// <summary>The player's points.</summary>
public sealed class ScoreData : IData
{
    public void Initilize() { }
}
