namespace Quillet.Game;

/// <summary>Decides when an offer shows itself.</summary>
public sealed class PromoteController : Singleton<PromoteController>
{
    /// <summary>Gives the free time with cheap hints that is due.</summary>
    public void ShowClaimFreeHintDialog() { }
    public void OnLevelFinishedLoading(string sceneName) => AppFacade.Instance.GetDataManager.PiggyBankData.Activate(sceneName);
}
