namespace Quillet.Game.SideGames;

/// <summary>Sells a helper, such as undo, when the player has none left. Once a day, the player can get it by watching a video instead.</summary>
public sealed class UITilePropPack : PageBase
{
    private readonly Paragraph description = new("");
    private readonly Column offer = new() { FitWidth = true, FitHeight = true };
    private bool isPurchasing;

    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    /// <summary>The id of the helper that this page sells, or 0.</summary>
    private int PropId => pageParam is int id ? id : 0;

    protected override Node CreateView()
    {
        var timeLeft = new CountdownDisplay(static () => AppFacade.Instance.AdditionalGameManager.SecondsLeft);
        return new Card("Need a helper?", Theme.Purple)
        {
            Picture = "ui/card-plain", Width = TallCard.InnerWidth + 88, Close = ClickClose, Children = [timeLeft, description, offer],
        };
    }

    public override void CloseButton()
    {
        if (!isPurchasing) Close();
    }

    protected override void OnBeginOpen(bool isReturning) => Show();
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
        if (ShouldOfferVideo()) PageManager.Instance?.OpenUI("UITileWatchAds", PropId);
        else EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameContinue);
    }

    /// <summary>Returns whether to offer a video for the helper. The player must have none left, and not have watched a video for it today.</summary>
    private bool ShouldOfferVideo()
    {
        var props = TilePropManager.Instance;
        if (PropId == 0 || props.GetPropCount(PropId) > 0) return false;
        if (!Ads.NormalVideoIsAvailable()) return false;
        var isRewardPageOpen = PageManager.Instance?.GetCurrentUIName() == "UITileGameReward";
        return !isRewardPageOpen && props.TileWatchData.GetCurrentPropWatchTime(PropId) == 0;
    }

    private void Show()
    {
        // Remove the asterisks from the text. They mark words that only tutorials highlight.
        description.Text = TileProp.Find(PropId)?.Description.Replace("*", "") ?? "";
        offer.DestroyChildrenNow();
        if (AppFacade.Instance.ConfigManager.GetTileShopConfigSinglePropByPropId(PropId) is { } pack)
            offer.Add(new SinglePropOffer(pack, "Tile_Level"));
    }

    private void OnPurchasing(bool isPurchasing) => this.isPurchasing = isPurchasing;
    private void OnBought() => Close();
}
