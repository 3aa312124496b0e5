namespace Quillet.Game.SideGames;

/// <summary>Sells packs of props as long as a game is open.</summary>
public sealed class UITilePropShop : PageBase
{
    private TallCard card = null!;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    protected override Node View()
    {
        card = new TallCard("Helpers", Theme.Purple) { Close = ClickClose };
        return card;
    }

    protected override void OnBeginOpen(bool pIsBack)
    {
        Fill();
        AppFacade.Instance.GetAdManager.HideBanner();
    }

    protected override void OnBeginClose() => AppFacade.Instance.GetAdManager.ShowTileBanner();

    protected override void RegisterEvents() => EventDispatcher.AddEventListener(GlobalEvents.E_TileGameRefreshShopItem, Refresh);
    protected override void UnregisterEvents() => EventDispatcher.RemoveEventListener(GlobalEvents.E_TileGameRefreshShopItem, Refresh);

    private void Fill()
    {
        card.Rows.DestroyChildrenNow();
        card.Rows.Add(new OfferClock(static () => Hub.SecondsLeft));
        foreach (var pack in AppFacade.Instance.ConfigManager.GetTileShopConfigInShop()) card.Rows.Add(new UITileShopItem(pack, pageParam as string ?? ""));
        card.Rows.Arrange();
        card.FitRows();
    }

    private void Refresh()
    {
        foreach (var row in card.Rows.Children.OfType<UITileShopItem>()) row.UpdateItem();
    }
}
