namespace Quillet.Game;

/// <summary>The offer of bees before a level.</summary>
public sealed class BeeData : IData
{
    public void Initilize() { }
}
