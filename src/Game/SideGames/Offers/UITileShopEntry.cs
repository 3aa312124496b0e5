namespace Quillet.Game.SideGames;

/// <summary>The button that opens the shop for helpers, such as undo or shuffle.</summary>
public sealed class UITileShopEntry : SideButton
{
    /// <param name="sceneName">The name of the page with this button, for reports.</param>
    public UITileShopEntry(string sceneName) : base("ui/icon-shop", "Shop")
    {
        Name = "Shop";
        Click = () => OpenShop(sceneName);
    }

    private static void OpenShop(string sceneName)
    {
        if (AppFacade.Instance.AdditionalGameManager.IsOpen) PageManager.Instance?.OpenUI("UITilePropShop", sceneName);
        else Toast.Instance?.ShowMessage(UITileGameAllLevelFinishParams.TimeIsUp.Title);
    }

    protected override void OnActiveChanged(bool isActive)
    {
        base.OnActiveChanged(isActive);
        if (isActive) this.PunchScale((0.12f, 0.12f), 0.7f, 2).Delay(0.6f);
    }
}
