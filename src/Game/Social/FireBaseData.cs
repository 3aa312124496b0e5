namespace Quillet.Game;

/// <summary>Who the player and their friends are to the cloud.</summary>
public sealed class FireBaseData : IData
{
    public void Initilize() { }
}
