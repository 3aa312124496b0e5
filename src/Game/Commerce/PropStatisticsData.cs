namespace Quillet.Game;

/// <summary>What the player was given and what they used up.</summary>
public sealed class PropStatisticsData : IData
{
    public void Initilize() { }
}
