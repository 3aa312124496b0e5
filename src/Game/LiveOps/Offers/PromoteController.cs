namespace Quillet.Game;

/// <summary>Decides when an offer shows itself.</summary>
public sealed class PromoteController : Singleton<PromoteController>
{
    public void OnLevelFinishedLoading(string sceneName) { }
}
