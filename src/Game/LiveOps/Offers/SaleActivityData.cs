namespace Quillet.Game;

/// <summary>The sale that runs for a time.</summary>
public sealed class SaleActivityData : IData
{
    public void Initilize() { }
}
