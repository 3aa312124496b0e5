namespace Quillet.Game.SideGames;

/// <summary>
/// Offers more of a prop that the player hasn't, and says once more what it does.
/// Who doesn't buy may watch a video for one, once a day; then play goes on.
/// </summary>
public sealed class UITilePropPack : PageBase
{
    private readonly Paragraph about = new("");
    private readonly Column offer = new() { FitWidth = true, FitHeight = true };
    private bool isPurchasing;

    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    private int tileGamePropId => pageParam is int id ? id : 0;

    protected override Node CreateView() => new Card("Need a helper?", Theme.Purple)
    {
        Picture = "ui/card-plain", Width = TallCard.InnerWidth + 88, Close = ClickClose,
        Children = [new CountdownDisplay(static () => AppFacade.Instance.AdditionalGameManager.SecondsLeft), about, offer],
    };

    public override void CloseButton()
    {
        if (!isPurchasing) Close();
    }

    protected override void OnBeginOpen(bool pIsBack) => Show();
    protected override void OnReopen() => Show();

    protected override void RegisterEvents()
    {
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameRefreshShopItem, OnBought);
        EventDispatcher.AddEventListener<bool>(GlobalEvents.E_TileGameIsPurchasing, OnPurchasing);
    }

    protected override void UnregisterEvents()
    {
        EventDispatcher.RemoveEventListener(GlobalEvents.E_TileGameRefreshShopItem, OnBought);
        EventDispatcher.RemoveEventListener<bool>(GlobalEvents.E_TileGameIsPurchasing, OnPurchasing);
    }

    protected override void OnClosed()
    {
        var pages = PageManager.Instance;
        if (tileGamePropId != 0 && TilePropManager.Instance.GetPropCount(tileGamePropId) == 0
            && Ads.NormalVideoIsAvailable() && pages?.GetCurrentUIName() != "UITileGameReward"
            && TilePropManager.Instance.TileWatchData.GetCurrentPropWatchTime(tileGamePropId) == 0)
        {
            pages?.OpenUI("UITileWatchAds", tileGamePropId);
        }
        else EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameContinue);
    }

    private void Show()
    {
        about.Text = TileProp.Find(tileGamePropId)?.Description.Replace("*", "") ?? "";
        offer.DestroyChildrenNow();
        if (AppFacade.Instance.ConfigManager.GetTileShopConfigSinglePropByPropId(tileGamePropId) is { } pack)
            offer.Add(new UITileShopItem(pack, "Tile_Level", PackLayout.Single));
    }

    private void OnPurchasing(bool now) => isPurchasing = now;

    /// <summary>The player has what was missing.</summary>
    private void OnBought() => Close();
}
