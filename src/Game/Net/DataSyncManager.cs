namespace Quillet.Game;

public sealed class DataSyncManager : Component
{
    /// <summary>Looks once a run whether the cloud knows more than this computer.</summary>
    public void OnAppStart() { }
    /// <summary>The player asks for it.</summary>
    public void OnSyncBtnClick(Action finished) => finished();

    /// <summary>Tells the cloud how far the player has come.</summary>
    public void OnCompleteLevel() { }
}
