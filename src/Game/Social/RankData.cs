namespace Quillet.Game;

/// <summary>The player's place in the weekly ranking.</summary>
public sealed class RankData
{
    public void Init() { }
}
