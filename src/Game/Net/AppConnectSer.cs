namespace Quillet.Game;

/// <summary>The loads of the start, from the servers and from the game's own files. It stands on an object that outlives the first scene.</summary>
public sealed class AppConnectSer : Component
{
    private Action? loadServerFinfished;
    private bool DownloadconfigFinished;

    /// <summary>Whether the social service has answered.</summary>
    public bool FBFinished
    {
        get;
        set
        {
            field = value;
            GotoNestState();
        }
    }

    public void StartLoad(Action loadServerFinfished, Action loadLocalConfigFinished)
    {
        this.loadServerFinfished = loadServerFinfished;
        Stage.Post(() =>
        {
            loadLocalConfigFinished();
            DownloadconfigFinished = true;
            GotoNestState();
        });
    }

    private void GotoNestState()
    {
        if (DownloadconfigFinished && FBFinished) loadServerFinfished?.Invoke();
    }
}
