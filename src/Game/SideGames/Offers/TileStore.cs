using System.Globalization;

namespace Quillet.Game.SideGames;

/// <summary>
/// Sells packs of props for money. What was paid for is the player's in the frame in which it is, whoever shows it then; each pack
/// is sold so many times while a game is open.
/// </summary>
public sealed class TileStore : Component
{
    /// <summary>Where the pack was bought that is being paid for.</summary>
    private string sceneName = "";

    private static ConfigManager Tables => AppFacade.Instance.ConfigManager;

    /// <summary>How often a pack can still be bought.</summary>
    public static int GetRemainingCount(TileShopConfig_Data pack) => UPlayerPrefs.GetInt(pack.ProductID, TilePropManager.MaxPackNum);

    /// <summary>A game's packs are sold while it is open, and to whoever still plays a level of it.</summary>
    public static bool IsForSale(TileShopConfig_Data pack) =>
        GetRemainingCount(pack) > 0 && AppFacade.Instance.AdditionalGameManager is { IsDuringOpenTime: true } or { CurrentRun: { IsPlaying: true } or { CanPlayOn: true } };

    /// <summary>How much a pack holds, as a share of the coins that its price buys in the coin shop. None where nobody knows those.</summary>
    public static int? GetValuePercent(TileShopConfig_Data pack)
    {
        var coins = CoinsFor(pack.Price);
        var contents = CommonMethod.TryParseStringToRewardItemDataList(pack.PropString);
        return coins > 0 ? (int)Math.Round(100 * contents.Sum(static item => TileProp.GetCoinValue(item.rewardId) * item.rewardCount) / coins) : null;
    }

    /// <param name="sceneName">From where, for reports.</param>
    public void Buy(TileShopConfig_Data pack, string sceneName)
    {
        if (PurchaserManager.IsBuying || !IsForSale(pack)) return;
        this.sceneName = sceneName;
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameIsPurchasing, true);
        PurchaserManager.Buy(new IapItem
        {
            productId = pack.ProductID, productPrice = FormatPrice(pack), productDollarPrice = pack.Price.ToString(CultureInfo.InvariantCulture),
            payType = PayType.Tile, ContentsOverride = TileRewardItemData.ParsePrizes(pack.PropString),
        });
    }

    public static string FormatPrice(TileShopConfig_Data pack) => string.Create(CultureInfo.InvariantCulture, $"${pack.Price:0.00}");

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

    /// <summary>Still in the frame of the purchase.</summary>
    private void OnBought(IapItem item)
    {
        if (item.ContentsOverride is not { } prizes || Tables.GetTileShopConfigByProductId(item.productId) is not { } pack) return;
        UPlayerPrefs.SetInt(pack.ProductID, GetRemainingCount(pack) - 1);
        BQAnalyReport.PutTilePrizes(prizes, sceneName, $"TileShop_{pack.ProductID}",
            $"Tile-{AppFacade.Instance.AdditionalGameManager.EventId}-{pack.ProductID}");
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

    /// <summary>Between two offers of the coin shop, in proportion.</summary>
    private static float CoinsFor(float price)
    {
        var offers = (AppFacade.Instance.GetDataManager.BusinessData.ConfigData.IapStore?.GetNoAttatchItems() ?? [])
            .Where(static item => item.Type == IapType.e_Normal && item.Coins > 0)
            .Select(static item => (Price: item.Dollars, item.Coins)).Where(static offer => offer.Price > 0).OrderBy(static offer => offer.Price).ToList();
        if (offers.Count == 0) return 0;
        var above = offers.FindIndex(offer => offer.Price >= price);
        if (above <= 0) return price * offers[above == 0 ? 0 : ^1].Coins / offers[above == 0 ? 0 : ^1].Price;
        var (low, high) = (offers[above - 1], offers[above]);
        return float.Lerp(low.Coins, high.Coins, (price - low.Price) / (high.Price - low.Price));
    }
}
