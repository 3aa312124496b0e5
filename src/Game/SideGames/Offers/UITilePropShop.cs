namespace Quillet.Game.SideGames;

/// <summary>The shop for packs of helpers, such as undo or shuffle. The most expensive pack comes first.</summary>
public sealed class UITilePropShop : PageBase
{
    private TallCard card = null!;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    protected override Node CreateView()
    {
        var balance = CoinBalance.Create();
        balance.Anchor = Anchor.TopRight;
        balance.Position = CoinBalance.CornerOffset;
        card = new TallCard("Helpers", Theme.Purple) { Close = ClickClose, Margins = TallCard.ShopMargins };
        return new Node { Anchor = Anchor.Fill, Children = [card, balance] };
    }

    protected override void OnBeginOpen(bool isReturning)
    {
        AddPacks();
        AppFacade.Instance.GetAdManager.HideBanner();
    }

    // Packs that are sold out disappear from the list, so its height can change.
    protected override void OnLateUpdate() => card.FitHeightToRows();

    protected override void OnBeginClose() => AppFacade.Instance.GetAdManager.ShowTileBanner();

    protected override void RegisterEvents() =>
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameRefreshShopItem, Refresh);

    protected override void UnregisterEvents() =>
        EventDispatcher.RemoveEventListener(GlobalEvents.E_TileGameRefreshShopItem, Refresh);

    private void AddPacks()
    {
        // The name of the page from which the player opened the shop, for reports.
        var sceneName = pageParam as string ?? "";
        card.Rows.DestroyChildrenNow();
        card.Rows.Add(new CountdownDisplay(static () => Hub.SecondsLeft));
        var packs = AppFacade.Instance.ConfigManager.GetTileShopConfigInShop().OrderByDescending(static pack => pack.Price);
        foreach (var (index, pack) in packs.Index())
        {
            UITileShopItem row = index == 0 ? new BestValuePack(pack, sceneName) : new PackRow(pack, sceneName);
            card.Rows.Add(row);
        }
    }

    private void Refresh()
    {
        foreach (var row in card.Rows.Children.OfType<UITileShopItem>()) row.UpdateItem();
    }
}
