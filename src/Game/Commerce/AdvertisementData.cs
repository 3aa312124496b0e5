namespace Quillet.Game;

/// <summary>Where the player came from, and how many ads they saw.</summary>
public sealed class AdvertisementData : IData
{
    public void Initilize() { }
}
