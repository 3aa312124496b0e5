using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>The places from which the player can open the dialog for subscriptions.</summary>
public enum SubscriptionDialogOpenStype { e_shop, e_activity, e_promotion }

/// <summary>Stores what the player has bought, and which offers have already popped up.</summary>
public sealed class PurchaseData : IData
{
    private const string OfferPrefix = Const.AppName + "offer";

    private const int PurchaseIdLength = 12;

    // Offers of older versions that included hints at half price for half an hour, or for an hour
    private static readonly string[] HalfHourOffers = [OfferPrefix + "50", OfferPrefix + "50.a", OfferPrefix + "50.c"];
    private static readonly string[] OneHourOffers = [OfferPrefix + "100", OfferPrefix + "100.a", OfferPrefix + "100.c"];
    private static readonly DateTime UnixEpoch = new(1970, 1, 1);

    private readonly DatePrefData popupDay = new(PrefKeys.PromotionPopupDay, UnixEpoch);

    /// <summary>All purchases, each with the part that isn't spent yet. Null if an older version has stored only <see cref="PurchasedItems"/>.</summary>
    private readonly ObjectPrefData<List<SavedPurchase>?> purchases = new(PrefKeys.Purchases, null);

    // ---- purchases ----

    /// <summary>All purchases. If only their numbers are stored, they get generated ids, which are the same on all of the player's computers.</summary>
    public List<SavedPurchase> Purchases => purchases.Value ?? SavedPurchase.FromCounts(PurchasedItems);

    /// <summary>Whether only the number of purchases is known for each product, because an older version has stored them.</summary>
    public bool HasOnlyCounts => purchases.Value is null;

    /// <summary>How often each product was bought, in the order of the first purchases.</summary>
    public OrderedDictionary<string, int> PurchasedItems { get; set; } = CPlayerPrefs.GetObject<OrderedDictionary<string, int>>(PrefKeys.PurchasedItem, []);

    /// <summary>How often each product was bought since the offers were last refreshed. Offers in this list can't be bought again.</summary>
    public OrderedDictionary<string, int> OncePurchasedItems { get; set; } =
        UPlayerPrefs.GetObject<OrderedDictionary<string, int>>(PrefKeys.OncePurchasedItem, []);

    public DateTime LastOnceOfferRefreshTime { get; set => UPlayerPrefs.SetDate(PrefKeys.LastOnceOfferRefreshTime, field = value); } =
        UPlayerPrefs.GetDate(PrefKeys.LastOnceOfferRefreshTime, UnixEpoch);

    // How often the player has bought an item that includes hints at half price, for half an hour or for an hour
    public int PurchaseHalfHourTimes { get; set => CPlayerPrefs.SetInt(PrefKeys.PurchasedHalfHoursHalfHint, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PurchasedHalfHoursHalfHint);
    public int PurchaseOneHourTimes { get; set => CPlayerPrefs.SetInt(PrefKeys.PurchasedOneHoursHalfHint, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PurchasedOneHoursHalfHint);

    // ---- popups and sales ----

    /// <summary>
    /// The index of the next offer that pops up, in the shop's <see cref="IapStore.iapPopupOrder"/>. Only the rules in src/Game/Spare use it.
    /// </summary>
    public int PromotePopupProgress { get; set => CPlayerPrefs.SetInt(PrefKeys.PromotionPopupProgress, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PromotionPopupProgress);

    public int PromotePopupTimes { get; set => CPlayerPrefs.SetInt(PrefKeys.PromotionPopupTimes, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PromotionPopupTimes);

    /// <summary>How many offers have popped up today. Becomes 0 at midnight, even if the game keeps running.</summary>
    public int PromotePopupTimesPerDay
    {
        get => popupDay.Value == Stage.Clock.Now.Date ? field : 0;
        set
        {
            popupDay.Value = Stage.Clock.Now.Date;
            CPlayerPrefs.SetInt(PrefKeys.PromotionPopupTimesPerDay, field = value);
        }
    } = CPlayerPrefs.GetInt(PrefKeys.PromotionPopupTimesPerDay);

    public bool LimitSaleIsActive { get; set => CPlayerPrefs.SetBool(PrefKeys.LimitSaleIsActive, field = value); } =
        CPlayerPrefs.GetBool(PrefKeys.LimitSaleIsActive, false);
    public DateTime LimitSaleActiveTime { get; set => CPlayerPrefs.SetString(PrefKeys.LimitSaleActiveTime, UPlayerPrefs.ToInvariantString(field = value)); } =
        CUtils.ConvertTime(CUtils.GetStringPlayerPrefs(PrefKeys.LimitSaleActiveTime, ""), UnixEpoch);
    public bool ShowNoAdsSale { get; set => CPlayerPrefs.SetBool(PrefKeys.ShowNoAdsSale, field = value); } =
        CPlayerPrefs.GetBool(PrefKeys.ShowNoAdsSale, false);

    // ---- the player's shop ----

    /// <summary>A random number from 1 to 100 that is drawn once per player. The server uses it to choose a version of the shop.</summary>
    public int RandId { get; set => UPlayerPrefs.SetInt(PrefKeys.GroupPurchase, field = value); } = UPlayerPrefs.GetInt(PrefKeys.GroupPurchase);

    /// <summary>The version of the shop that the server has assigned to the player. Not stored when the game is closed.</summary>
    public string GroupId { get; set; } = "A";

    /// <summary>Always empty, since no shop has an id yet.</summary>
    public string StoreId => "";

    public SubscriptionDialogOpenStype SubDialogOpenStyle { get; set; }

    /// <summary>All products that can be bought, by their ids.</summary>
    public Dictionary<string, IapServerPruduct> ServerProductList { get; set; } = [];

    // ---- changes of the purchases ----

    public void Initilize()
    {
        purchases.SetValue(purchases.Value?.FindAll(static purchase => purchase is { IsValid: true }));
        // Older versions stored only whether the player has bought each of these offers, not how often. For their buyers, the count
        // is 1 after each start, even if they have bought more packs since then.
        if (HalfHourOffers.Any(static id => CPlayerPrefs.GetBool(id, false))) PurchaseHalfHourTimes = 1;
        if (OneHourOffers.Any(static id => CPlayerPrefs.GetBool(id, false))) PurchaseOneHourTimes = 1;
        if (!UPlayerPrefs.HasKey(PrefKeys.GroupPurchase)) RandId = Stage.Random.Between(1, 101);
    }

    /// <summary>Records a purchase.</summary>
    /// <param name="contents">What the player has received.</param>
    /// <param name="price">The price in dollars, or null to use the price in <see cref="ServerProductList"/>.</param>
    public void PurchaserSucceed(string productId, IReadOnlyList<Prize>? contents = null, float? price = null)
    {
        var id = $"{Guid.NewGuid():N}"[..PurchaseIdLength];
        var purchase = new SavedPurchase(id, productId)
        {
            Coins = Count(PrizeKind.Coins),
            Hint1 = Count(PrizeKind.NormalHints),
            Hint2 = Count(PrizeKind.SpecificHints),
            Hint3 = Count(PrizeKind.MultiHints),
            Price = price,
        };
        purchases.Value = SavedPurchase.Add(Purchases, purchase, Stage.Clock.UtcNow);
        PurchasedItems[productId] = PurchasedItems.GetValueOrDefault(productId) + 1;
        OncePurchasedItems[productId] = OncePurchasedItems.GetValueOrDefault(productId) + 1;
        CPlayerPrefs.SetString(PrefKeys.PurchasedItem, JsonConvert.SerializeObject(PurchasedItems));
        SaveOnceRecord();
        EventDispatcher.TriggerEvent(GlobalEvents.PurchaseRecordChanged);
        KeelLog.Log.Info($"Recorded the purchase of {productId}");

        int Count(PrizeKind kind) => contents?.Where(prize => prize.Kind == kind).Sum(static prize => prize.Count) ?? 0;
    }

    /// <summary>Updates how much of each purchase is unspent, based on what the player has now. Returns all purchases.</summary>
    public List<SavedPurchase> UpdateUnspent(int coins, int hint1, int hint2, int hint3)
    {
        var updated = SavedPurchase.GetUnspent(Purchases, coins, hint1, hint2, hint3);
        if (!updated.SequenceEqual(Purchases)) purchases.Value = updated;
        return updated;
    }

    /// <summary>
    /// Adds purchases from the player's other computers. The player receives the part of them that isn't spent yet. Permanent purchases take effect
    /// immediately.
    /// </summary>
    public void MergePurchases(IReadOnlyCollection<SavedPurchase> others)
    {
        purchases.Value ??= SavedPurchase.FromCounts(PurchasedItems, others);
        var localData = DataSyncManager.GetLocalSyncData();
        var added = localData.MergePurchases(others);
        if (added.Count == 0) return;
        ReplacePurchases(localData);
        Prize[] unspent =
        [
            new(PrizeKind.Coins, added.Sum(static purchase => purchase.Coins)),
            new(PrizeKind.NormalHints, added.Sum(static purchase => purchase.Hint1)),
            new(PrizeKind.SpecificHints, added.Sum(static purchase => purchase.Hint2)),
            new(PrizeKind.MultiHints, added.Sum(static purchase => purchase.Hint3)),
        ];
        var prizes = Array.FindAll(unspent, static prize => prize.Count > 0);
        if (prizes.Length == 0) return;
        Prize.Give(PropStatisticsData.RewardLocation.buy, prizes);
        Toast.Instance?.ShowMessage("What you bought on your other computer is here too.", 3);
    }

    /// <summary>Replaces all purchases by those in a saved game.</summary>
    /// <param name="record">The saved game. It must include its purchases.</param>
    public void ReplacePurchases(SyncData record)
    {
        PurchasedItems = record.PurchaseRecord ?? [];
        purchases.Value = record.Purchases;
        CPlayerPrefs.SetString(PrefKeys.PurchasedItem, JsonConvert.SerializeObject(PurchasedItems));
        PurchaserManager.RestorePurchases();
    }

    /// <summary>Deletes the record of all purchases. Only for testers.</summary>
    public void ClearPurchases()
    {
        PurchasedItems = [];
        purchases.Value = [];
        CPlayerPrefs.DeleteKey(PrefKeys.PurchasedItem);
    }

    public bool IsPurchaserSucceed(string? productId) => productId is not null && OncePurchasedItems.ContainsKey(productId);

    /// <summary>Lets the player buy offers again, if the shop's table allows this for them.</summary>
    public void ResetOncePurchasedItems(IapStore store)
    {
        var returningIds = OncePurchasedItems.Keys.Where(id => store.GetIapItemById(id) is { ComesBack: true }).ToList();
        foreach (var id in returningIds) OncePurchasedItems.Remove(id);
        SaveOnceRecord();
        LastOnceOfferRefreshTime = Stage.Clock.Now;
    }

    public IapServerPruduct? GetIapProduct(string? id) => id is null ? null : ServerProductList.GetValueOrDefault(id);

    private void SaveOnceRecord() => UPlayerPrefs.SetString(PrefKeys.OncePurchasedItem, JsonConvert.SerializeObject(OncePurchasedItems));
}
