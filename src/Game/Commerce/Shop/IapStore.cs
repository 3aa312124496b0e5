namespace Quillet.Game;

/// <summary>
/// The shop of the player's segment: what it has, in its order, and how often its offers show themselves. Numbers are text, as in
/// <see cref="IapItem"/>.
/// </summary>
public sealed class IapStore
{
    public string id = "";
    public string iapCampaign = "";
    /// <summary>Ids of items as they are offered one after the other: "2,3,-1", with -1 for the limited sale.</summary>
    public string iapPopupOrder = "";
    public string IsFold = "";

    // When an offer shows itself
    /// <summary>A day.</summary>
    public string SpecialOfferPopupMaxTime = "";
    public string SpecialOfferPopupBeginLevel = "";
    public string SpecialOfferPopupDailyLevel = "", SpecialOfferPopupCompleteLevel = "";
    public string SpecialOfferPopupGapDay = "";
    /// <summary>After how many wrong words in a row a sale is offered.</summary>
    public string SpecialOfferPopupWrongTime = "";
    public string SpecialOfferChangeAfterDays = "";
    public string LimitedOfferExistTime = "", LimitedOfferGapTime = "";
    public string DefaultLimitedOffer = "";
    public string SaleSloganShowLevel = "";

    public string PiggyBankBeginLevel = "", PiggyBankMaxCount = "";

    public IapItemList listStore = new();

    private const IapType Package = IapType.e_GiftPackageActivities, Limited = IapType.e_LimitSale;

    /// <summary>Whether the shop shows only a part at first.</summary>
    public bool StartsFolded => int.TryParse(IsFold, out var fold) && fold != 0;

    public List<IapItem> GetIapItems() => listStore.listItems;

    /// <summary>Also one that stands in for another.</summary>
    public IapItem? GetIapItemById(string productId) =>
        GetIapItems().SelectMany(static item => new[] { item, item.attacthItem }).FirstOrDefault(item => item?.productId == productId);

    // ---- the shop's list ----

    /// <summary>For who has ads: all but sales that were bought.</summary>
    public List<IapItem> GetNoAttatchItems() => GetIapItems().FindAll(static item => !item.IsSale || !item.IsBought);

    /// <summary>For who has none.</summary>
    public List<IapItem> GetAttacthItems() => GetNoAttatchItems().ConvertAll(static item => item.attacthItem ?? item);

    /// <summary>How many sales and subscriptions the list begins with.</summary>
    public int GetSaleItemsCount(bool isSubscription) => GetIapItems().Count(item => IsSale(item, isSubscription));
    public int GetFoldSaleItemsCount(bool isSubscription) => GetIapItems().Count(item => item.ShowsFirst && IsSale(item, isSubscription));

    // ---- offers that show themselves ----

    /// <summary>The first of that id that can still be bought.</summary>
    public IapItem? GetPromoteNoAttatchItems(string itemId, bool isSubscription) =>
        GetIapItems().Find(item => item.id == itemId && (IsEndless(item, isSubscription) || !item.isPurchaserSucceed));

    /// <summary>The same for who has no ads.</summary>
    public IapItem? GetPromoteItems(string itemId, bool isSubscription)
    {
        var found = GetIapItems().Find(item => item.id == itemId && (IsEndless(item, isSubscription) || !item.IsBought));
        return found is null || IsEndless(found, isSubscription) ? found : found.attacthItem ?? found;
    }

    public IapItem? GetPromoteNoAttatchItemsByIapType(int type) => FirstOf(GetIapItems(), (IapType)type);
    public IapItem? GetPromoteAttatchItemsByIapType(int type) =>
        FirstOf((IapType)type == Limited ? GetIapItems() : GetIapItems().ConvertAll(static item => item.attacthItem ?? item), (IapType)type);

    /// <summary>What is offered to who bought that.</summary>
    public IapItem? GetIapItemContainsPurchasedItem(string productId) => GetIapItems().Find(item => item.preBuyId.Contains(productId));
    public IapItem? GetDefaultLimitedOfferIapItem() => GetIapItemById(DefaultLimitedOffer);

    /// <summary>The subscription that the map offers just now, the last of several.</summary>
    public IapItem? MapSlideShowSunscription()
    {
        var player = Data.PlayerData;
        if (player.IsSubscription) return null;
        return (player.IsRemoveAd ? GetAttacthItems() : GetNoAttatchItems()).FindLast(static item => item is { Type: IapType.e_Subscription, IsInTime: true });
    }

    // ---- packages and piggy banks ----

    public List<IapItem> GetIapItemsForDifferentType(int type) => (IapType)type == Package ? GetIapItems().FindAll(static item => item.Type == Package) : [];
    public bool HasPackageUnpurchased() => GetIapItems().Find(static item => item is { Type: Package, isPurchaserSucceed: false }) is { IsInTime: true };
    /// <summary>The one that is marked, or else the next that can still be bought.</summary>
    public IapItem? GetActivePackage() =>
        GetIapItems().Find(static item => item is { Type: Package, isActivePackage: "1" }) is { isPurchaserSucceed: false } marked
            ? marked
            : GetIapItems().Find(static item => item is { Type: Package, isPurchaserSucceed: false });

    /// <summary>What is offered for the piggy bank of that round.</summary>
    public List<IapItem> GetPiggyBankIapItem(int level) =>
        GetIapItems().FindAll(item => item.Type == IapType.e_PiggyBank && int.TryParse(item.piggyround, out var round) && round == level);

    // ---- changes ----

    public void ConvertIapType(int index)
    {
        foreach (var item in GetIapItems())
        {
            item.ConvertIapType(index);
            item.attacthItem?.ConvertIapType(index);
        }
    }

    /// <summary>Takes the place of another of that product, at the end.</summary>
    public void AddItem(IapItem item)
    {
        if (GetIapItems().Find(known => known.productId == item.productId) is { } known) GetIapItems().Remove(known);
        GetIapItems().Add(item);
    }

    /// <summary>Fills in prices, and marks what was bought.</summary>
    public void UpdateItems(PurchaseData purchases)
    {
        foreach (var item in GetIapItems().SelectMany(static item => new[] { item, item.attacthItem }).OfType<IapItem>())
        {
            var product = purchases.GetIapProduct(item.productId);
            if (product is null) KeelLog.Log.Info("local config no exist product " + item.productId);
            if (item.productDollarPrice == "") item.productDollarPrice = product?.productDollarPrice ?? "";
            item.productPrice = product is { productLocalizedPrice: not "" and var price } ? price : $"${item.productDollarPrice}";
            if (item.IsSubscription) item.SubscriptionPrice = $"{item.productPrice}/{item.SubscriptionPrice.Split('/')[^1]}";
            item.isPurchaserSucceed = purchases.IsPurchaserSucceed(item.productId) || purchases.IsPurchaserSucceed(item.attacthItem?.productId);
        }
    }

    /// <summary>Whether it can be bought again and again.</summary>
    private static bool IsEndless(IapItem item, bool isSubscription) => item.Type == Limited || (item.Type == IapType.e_Subscription && !isSubscription);

    private static bool IsSale(IapItem item, bool isSubscription) =>
        item.Type == IapType.e_Subscription ? !isSubscription || !item.IsBought : item.IsSale && !item.IsBought;

    private static IapItem? FirstOf(List<IapItem> items, IapType type) =>
        items.Find(item => item.Type == type && (type == Limited || !item.isPurchaserSucceed));
}

public sealed class IapItemList
{
    public List<IapItem> listItems = [];
}
