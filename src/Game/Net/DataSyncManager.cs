namespace Quillet.Game;

public sealed class DataSyncManager : Component
{
    /// <summary>Tells the cloud how far the player has come.</summary>
    public void OnCompleteLevel() { }
}
