namespace Quillet.Game;

/// <summary>The levels and rules of the butterfly mode.</summary>
public sealed class ButterflyData : IData
{
    public void Initilize() { }
}
