namespace Quillet.Game;

/// <summary>The player's part in the weekly tournament.</summary>
public sealed class WeekendRankData : IData
{
    public void Initilize() { }
}
