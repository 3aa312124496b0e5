using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Where the subscription was opened from.</summary>
public enum SubscriptionDialogOpenStype { e_shop, e_activity, e_promotion }

/// <summary>What the player bought, and how far the offers have come that show themselves.</summary>
public sealed class PurchaseData : IData
{
    private const string Offer = Const.AppName + "offer";

    private const int IdLetters = 12;

    private static readonly string[] HalfHourOffers = [Offer + "50", Offer + "50.a", Offer + "50.c"],
        OneHourOffers = [Offer + "100", Offer + "100.a", Offer + "100.c"];
    private static readonly DateTime Never = new(1970, 1, 1);

    private readonly DatePrefData popupDay = new(PrefKeys.PromotionPopupDay, Never);
    /// <summary>Each delivery by itself, with what of it isn't spent.</summary>
    private readonly ObjectPrefData<List<SavedPurchase>?> purchases = new(PrefKeys.Purchases, null);

    /// <summary>How often each product was delivered, the first one first.</summary>
    public OrderedDictionary<string, int> PurchasedItems { get; set; } = CPlayerPrefs.GetObject<OrderedDictionary<string, int>>(PrefKeys.PurchasedItem, []);
    /// <summary>The same since it could be bought last: what stands here is sold.</summary>
    public OrderedDictionary<string, int> OncePurchasedItems { get; set; } =
        UPlayerPrefs.GetObject<OrderedDictionary<string, int>>(PrefKeys.OncePurchasedItem, []);
    public DateTime LastOnceOfferRefreshTime { get; set => UPlayerPrefs.SetDate(PrefKeys.LastOnceOfferRefreshTime, field = value); } =
        UPlayerPrefs.GetDate(PrefKeys.LastOnceOfferRefreshTime, Never);

    // Offers that show themselves
    /// <summary>Which one is next.</summary>
    public int PromotePopupProgress { get; set => CPlayerPrefs.SetInt(PrefKeys.PromotionPopupProgress, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PromotionPopupProgress);
    public int PromotePopupTimes { get; set => CPlayerPrefs.SetInt(PrefKeys.PromotionPopupTimes, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PromotionPopupTimes);
    /// <summary>Today, also for who has played since yesterday.</summary>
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
        CUtils.ConvertTime(CUtils.GetStringPlayerPrefs(PrefKeys.LimitSaleActiveTime, ""), Never);
    public bool ShowNoAdsSale { get; set => CPlayerPrefs.SetBool(PrefKeys.ShowNoAdsSale, field = value); } =
        CPlayerPrefs.GetBool(PrefKeys.ShowNoAdsSale, false);

    // How many periods of half-priced hints were bought
    public int PurchaseHalfHourTimes { get; set => CPlayerPrefs.SetInt(PrefKeys.PurchasedHalfHoursHalfHint, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PurchasedHalfHoursHalfHint);
    public int PurchaseOneHourTimes { get; set => CPlayerPrefs.SetInt(PrefKeys.PurchasedOneHoursHalfHint, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PurchasedOneHoursHalfHint);

    /// <summary>From 1 to 100, drawn once. Servers tell the players of one shop from those of another by it.</summary>
    public int RandId { get; set => UPlayerPrefs.SetInt(PrefKeys.GroupPurchase, field = value); } = UPlayerPrefs.GetInt(PrefKeys.GroupPurchase);
    /// <summary>The shop that the server gave in this run.</summary>
    public string GroupId { get; set; } = "A";
    /// <summary>Nobody sets one yet.</summary>
    public string StoreId => "";
    public SubscriptionDialogOpenStype SubDialogOpenStyle { get; set; }

    /// <summary>All that can be bought, by id.</summary>
    public Dictionary<string, IapServerPruduct> ServerProductList { get; set; } = [];

    public void Initilize()
    {
        purchases.SetValue(purchases.Value?.FindAll(static one => one is { IsValid: true }));
        // Offers of an earlier edition, each marked by itself
        if (HalfHourOffers.Any(static id => CPlayerPrefs.GetBool(id, false))) PurchaseHalfHourTimes = 1;
        if (OneHourOffers.Any(static id => CPlayerPrefs.GetBool(id, false))) PurchaseOneHourTimes = 1;
        if (!UPlayerPrefs.HasKey(PrefKeys.GroupPurchase)) RandId = Stage.Random.Between(1, 101);
    }

    /// <summary>One delivery of a product.</summary>
    /// <param name="price">In dollars; that of the list if left out.</param>
    public void PurchaserSucceed(string productId, IReadOnlyList<Prize>? contents = null, float? price = null)
    {
        purchases.Value = SavedPurchase.Add(Purchases, new($"{Guid.NewGuid():N}"[..IdLetters], productId)
        {
            Coins = Count(PrizeKind.Coins), Hint1 = Count(PrizeKind.NormalHints), Hint2 = Count(PrizeKind.SpecificHints),
            Hint3 = Count(PrizeKind.MultiHints), Price = price,
        }, Stage.Clock.UtcNow);
        PurchasedItems[productId] = PurchasedItems.GetValueOrDefault(productId) + 1;
        OncePurchasedItems[productId] = OncePurchasedItems.GetValueOrDefault(productId) + 1;
        CPlayerPrefs.SetString(PrefKeys.PurchasedItem, JsonConvert.SerializeObject(PurchasedItems));
        SaveOnceRecord();
        EventDispatcher.TriggerEvent(GlobalEvents.PurchaseRecordChanged);
        KeelLog.Log.Info("send event PurchaseRecordChanged");

        int Count(PrizeKind kind) => contents?.Where(prize => prize.Kind == kind).Sum(static prize => prize.Count) ?? 0;
    }

    /// <summary>Whether they were only counted, and nobody has told yet which ones they are.</summary>
    public bool HasOnlyCounts => purchases.Value is null;

    /// <summary>All purchases, after what the player has now.</summary>
    public List<SavedPurchase> UpdateUnspent(int coins, int hint1, int hint2, int hint3)
    {
        var left = SavedPurchase.GetUnspent(Purchases, coins, hint1, hint2, hint3);
        if (!left.SequenceEqual(Purchases)) purchases.Value = left;
        return left;
    }

    /// <summary>What the player has bought on another computer comes here too, as far as it isn't spent. What was bought for good holds at once.</summary>
    public void MergePurchases(IReadOnlyCollection<SavedPurchase> others)
    {
        purchases.Value ??= SavedPurchase.FromCounts(PurchasedItems, others);
        var game = DataSyncManager.GetLocalSyncData();
        var news = game.MergePurchases(others);
        if (news.Count == 0) return;
        ReplacePurchases(game);
        List<Prize> prizes = [.. new Prize[]
        {
            new(PrizeKind.Coins, news.Sum(static one => one.Coins)), new(PrizeKind.NormalHints, news.Sum(static one => one.Hint1)),
            new(PrizeKind.SpecificHints, news.Sum(static one => one.Hint2)), new(PrizeKind.MultiHints, news.Sum(static one => one.Hint3)),
        }.Where(static prize => prize.Count > 0)];
        if (prizes.Count == 0) return;
        Prize.Give(PropStatisticsData.RewardLocation.buy, [.. prizes]);
        Toast.instance?.ShowMessage("What you bought on your other computer is here too.", 3);
    }

    /// <summary>The purchases of another record, which has all those of this one, take their place.</summary>
    public void ReplacePurchases(SyncData record)
    {
        (PurchasedItems, purchases.Value) = (record.PurchaseRecord ?? [], record.Purchases);
        CPlayerPrefs.SetString(PrefKeys.PurchasedItem, JsonConvert.SerializeObject(PurchasedItems));
        PurchaserManager.Restore();
    }

    /// <summary>For testers: as if nothing had ever been bought.</summary>
    public void ClearPurchases()
    {
        (PurchasedItems, purchases.Value) = ([], []);
        CPlayerPrefs.DeleteKey(PrefKeys.PurchasedItem);
    }

    public bool IsPurchaserSucceed(string? productId) => productId is not null && OncePurchasedItems.ContainsKey(productId);

    /// <summary>Packs that come back can be bought again.</summary>
    public void ResetOncePurchasedItems(IapStore store)
    {
        foreach (var id in OncePurchasedItems.Keys.Where(id => store.GetIapItemById(id) is { ComesBack: true }).ToList()) OncePurchasedItems.Remove(id);
        SaveOnceRecord();
        LastOnceOfferRefreshTime = Stage.Clock.Now;
    }

    public IapServerPruduct? GetIapProduct(string? id) => id is null ? null : ServerProductList.GetValueOrDefault(id);

    /// <summary>Those from before they were kept apart are known on all computers of the player.</summary>
    public List<SavedPurchase> Purchases => purchases.Value ?? SavedPurchase.FromCounts(PurchasedItems);

    private void SaveOnceRecord() => UPlayerPrefs.SetString(PrefKeys.OncePurchasedItem, JsonConvert.SerializeObject(OncePurchasedItems));
}
