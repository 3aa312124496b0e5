namespace Quillet.Game;

/// <summary>The other game that is shown to the player.</summary>
public sealed class PushAppData
{
    public void Init() { }
}
