namespace Quillet.Game;

/// <summary>How far the player has come in the postcard event.</summary>
public sealed class GoldPigData : IData
{
    public void Initilize() { }
}
