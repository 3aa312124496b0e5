using System.Globalization;

namespace Quillet.Game.SideGames;

/// <summary>
/// Sells packs of helpers, such as undo or shuffle, for money. The player can buy each pack only a limited number of times while a game is open.
/// </summary>
public sealed class TileStore : Component
{
    /// <summary>The name of the page on which the player bought the last pack, for reports.</summary>
    private string lastSceneName = "";

    private static ConfigManager Tables => AppFacade.Instance.ConfigManager;
    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    /// <summary>Returns how often the player can still buy a pack.</summary>
    public static int GetRemainingCount(TileShopConfig_Data pack) =>
        UPlayerPrefs.GetInt(pack.ProductID, TilePropManager.MaxPackNum);

    /// <summary>Returns whether the player can buy a pack now. After the game has closed, this is only possible until the current level ends.</summary>
    public static bool IsForSale(TileShopConfig_Data pack)
    {
        var isLevelInPlay = Hub.CurrentRun is { CanContinue: true };
        return GetRemainingCount(pack) > 0 && (Hub.IsDuringOpenTime || isLevelInPlay);
    }

    /// <summary>
    /// Compares a pack with the coins that the player could buy for the same price. Returns 150 if the pack is worth 50 percent more. Returns null if
    /// the coin shop has no offers.
    /// </summary>
    public static int? GetValuePercent(TileShopConfig_Data pack)
    {
        var coins = CoinOffers.GetCoinsForPrice(pack.Price);
        if (coins <= 0) return null;
        var contents = CommonMethod.TryParseStringToRewardItemDataList(pack.PropString);
        var value = contents.Sum(static item => TileProp.GetCoinValue(item.rewardId) * item.rewardCount);
        return (int)Math.Round(100 * value / coins);
    }

    /// <param name="sceneName">The name of the page on which the player buys the pack, for reports.</param>
    public void Buy(TileShopConfig_Data pack, string sceneName)
    {
        if (PurchaserManager.IsBuying || !IsForSale(pack)) return;
        lastSceneName = sceneName;
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameIsPurchasing, true);
        PurchaserManager.Buy(new IapItem
        {
            productId = pack.ProductID,
            productPrice = FormatPrice(pack),
            productDollarPrice = pack.Price.ToString(CultureInfo.InvariantCulture),
            payType = PayType.Tile,
            ContentsOverride = TileRewardItemData.ParsePrizes(pack.PropString),
        });
    }

    public static string FormatPrice(TileShopConfig_Data pack) =>
        string.Create(CultureInfo.InvariantCulture, $"${pack.Price:0.00}");

    protected override void OnCreate()
    {
        EventDispatcher.AddEventListener<IapItem>(GlobalEvents.PurchaseSuccessful, OnBought);
        EventDispatcher.AddEventListener(GlobalEvents.PurchaseFailed, OnFailed);
    }

    protected override void OnDestroy()
    {
        EventDispatcher.RemoveEventListener<IapItem>(GlobalEvents.PurchaseSuccessful, OnBought);
        EventDispatcher.RemoveEventListener(GlobalEvents.PurchaseFailed, OnFailed);
    }

    /// <summary>
    /// Called after every purchase in the whole game, but only handles packs from this shop. The player has already received the contents of the
    /// pack.
    /// </summary>
    private void OnBought(IapItem item)
    {
        var prizes = item.ContentsOverride;
        if (prizes is null) return;
        var pack = Tables.GetTileShopConfigByProductId(item.productId);
        if (pack is null) return;
        UPlayerPrefs.SetInt(pack.ProductID, GetRemainingCount(pack) - 1);
        BQAnalyReport.PutTileRewards(prizes, lastSceneName, $"TileShop_{pack.ProductID}", $"Tile-{Hub.EventId}-{pack.ProductID}");
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameIsPurchasing, false);
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGamePurchaseSuccess, pack.ProductID);
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshShopItem);
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshProp);
        PageManager.Instance?.OpenUI("UITileGameReward", new TileGameRewardParam(prizes));
    }

    private static void OnFailed()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameIsPurchasing, false);
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGamePurchaseFailed);
    }
}
