namespace Quillet.Game;

/// <summary>
/// The configuration of the shop for the player's segment: its items in their order, and how often offers open by themselves. Numbers are
/// stored as texts, as in <see cref="IapItem"/>.
/// </summary>
public sealed class IapStore
{
    private const IapType GiftPackage = IapType.e_GiftPackageActivities, LimitedSale = IapType.e_LimitSale;

    public string id = "";
    public string iapCampaign = "";

    /// <summary>The ids of the items that open by themselves, one after the other: "2,3,-1". -1 stands for the limited sale.</summary>
    public string iapPopupOrder = "";

    /// <summary>"1" if the shop's list is collapsed at first.</summary>
    public string IsFold = "";

    // When offers open by themselves. PromoteController.ShouldPopUp combines these conditions.
    /// <summary>The maximum number of pop-ups per day.</summary>
    public string SpecialOfferPopupMaxTime = "";

    /// <summary>The level at which the first offer opens.</summary>
    public string SpecialOfferPopupBeginLevel = "";

    /// <summary>The number of wins per day after which an offer opens once.</summary>
    public string SpecialOfferPopupDailyLevel = "";

    /// <summary>An offer opens each time the player has won so many levels on a day.</summary>
    public string SpecialOfferPopupCompleteLevel = "";

    /// <summary>An offer opens each time the player has played on so many days.</summary>
    public string SpecialOfferPopupGapDay = "";

    /// <summary>The number of consecutive wrong words after which an offer opens.</summary>
    public string SpecialOfferPopupWrongTime = "";

    /// <summary>The number of days without a purchase after which the next offer follows.</summary>
    public string SpecialOfferChangeAfterDays = "";

    /// <summary>How long the limited sale runs, in hours.</summary>
    public string LimitedOfferExistTime = "";

    /// <summary>The pause between two limited sales, in hours.</summary>
    public string LimitedOfferGapTime = "";

    /// <summary>The product of the limited sale for players who haven't bought anything yet.</summary>
    public string DefaultLimitedOffer = "";

    /// <summary>The number of levels between two appearances of the "No ads?" badge, see <see cref="AdsOnSaleIconCtrl"/>.</summary>
    public string SaleSloganShowLevel = "";

    /// <summary>The level from which the coin jar (piggy bank) is available.</summary>
    public string PiggyBankBeginLevel = "";

    /// <summary>How often the player can buy the jar.</summary>
    public string PiggyBankMaxCount = "";

    public IapItemList listStore = new();

    /// <summary><see cref="IsFold"/> as a Boolean.</summary>
    public bool StartsFolded => int.TryParse(IsFold, out var fold) && fold != 0;

    public List<IapItem> GetIapItems() => listStore.listItems;

    /// <summary>Also finds items that replace others for players without ads.</summary>
    public IapItem? GetIapItemById(string productId) =>
        GetItemsWithReplacements().FirstOrDefault(item => item.productId == productId);

    // ---- the shop's list ----

    /// <summary>Returns the items for players with ads: all except sales that were already bought.</summary>
    public List<IapItem> GetNoAttatchItems() => GetIapItems().FindAll(static item => !item.IsSale || !item.IsBought);

    /// <summary>Returns the items for players who have bought the removal of ads.</summary>
    public List<IapItem> GetAttacthItems() => GetNoAttatchItems().ConvertAll(static item => item.attacthItem ?? item);

    /// <summary>Returns the number of sales and subscriptions that the player can still buy.</summary>
    /// <param name="isSubscription">Whether the player has a subscription.</param>
    public int CountAvailableSales(bool isSubscription) => GetIapItems().Count(item => IsSale(item, isSubscription));

    /// <summary>Returns how many of these sales and subscriptions are visible while the shop's list is collapsed.</summary>
    /// <param name="isSubscription">Whether the player has a subscription.</param>
    public int CountCollapsedSales(bool isSubscription) => GetIapItems().Count(item => item.ShowsFirst && IsSale(item, isSubscription));

    // ---- offers that open by themselves ----

    /// <summary>Returns the first item with this id that a player with ads can still buy.</summary>
    public IapItem? GetPromoteNoAttatchItems(string itemId, bool isSubscription) =>
        GetIapItems().Find(item => item.id == itemId && (IsRepeatable(item, isSubscription) || !item.isPurchaserSucceed));

    /// <summary>Returns the first item with this id that a player without ads can still buy.</summary>
    public IapItem? GetPromoteItems(string itemId, bool isSubscription)
    {
        var found = GetIapItems().Find(item => item.id == itemId && (IsRepeatable(item, isSubscription) || !item.IsBought));
        return found is null || IsRepeatable(found, isSubscription) ? found : found.attacthItem ?? found;
    }

    /// <summary>Returns the first item of an <see cref="IapType"/> that a player with ads can still buy.</summary>
    public IapItem? GetPromoteNoAttatchItemsByIapType(int type) => FindAvailable(GetIapItems(), (IapType)type);

    /// <summary>Returns the first item of an <see cref="IapType"/> that a player without ads can still buy.</summary>
    public IapItem? GetPromoteAttatchItemsByIapType(int type)
    {
        var items = (IapType)type == LimitedSale ? GetIapItems() : GetIapItems().ConvertAll(static item => item.attacthItem ?? item);
        return FindAvailable(items, (IapType)type);
    }

    /// <summary>Returns the item that is offered to buyers of a product.</summary>
    public IapItem? GetIapItemContainsPurchasedItem(string productId) => GetIapItems().Find(item => item.preBuyId.Contains(productId));

    public IapItem? GetDefaultLimitedOfferIapItem() => GetIapItemById(DefaultLimitedOffer);

    /// <summary>Returns the subscription that the map offers now. Null if the player already has one.</summary>
    public IapItem? MapSlideShowSunscription()
    {
        var player = Data.PlayerData;
        if (player.IsSubscription) return null;
        var items = player.IsRemoveAd ? GetAttacthItems() : GetNoAttatchItems();
        return items.FindLast(static item => item is { Type: IapType.e_Subscription, IsInTime: true });
    }

    // ---- packages and piggy banks ----

    public List<IapItem> GetIapItemsForDifferentType(int type) =>
        (IapType)type == GiftPackage ? GetIapItems().FindAll(static item => item.Type == GiftPackage) : [];
    public bool HasUnboughtPackage() => GetIapItems().Find(static item => item is { Type: GiftPackage, isPurchaserSucceed: false }) is { IsInTime: true };

    /// <summary>Returns the package that is marked as active. If that was bought already, returns the first one that wasn't.</summary>
    public IapItem? GetActivePackage()
    {
        var active = GetIapItems().Find(static item => item is { Type: GiftPackage, isActivePackage: "1" });
        return active is { isPurchaserSucceed: false }
            ? active
            : GetIapItems().Find(static item => item is { Type: GiftPackage, isPurchaserSucceed: false });
    }

    /// <summary>Returns the offers for the coin jar (piggy bank) of a round.</summary>
    public List<IapItem> GetPiggyBankIapItem(int level) =>
        GetIapItems().FindAll(item => item.Type == IapType.e_PiggyBank && int.TryParse(item.piggyround, out var round) && round == level);

    // ---- changes ----

    /// <summary>Selects the contents of all items for the player's group.</summary>
    /// <param name="index">The index of the player's group.</param>
    public void ConvertIapType(int index)
    {
        foreach (var item in GetIapItems())
        {
            item.ConvertIapType(index);
            item.attacthItem?.ConvertIapType(index);
        }
    }

    /// <summary>Adds an item at the end. Replaces an item with the same product.</summary>
    public void AddItem(IapItem item)
    {
        if (GetIapItems().Find(other => other.productId == item.productId) is { } existing) GetIapItems().Remove(existing);
        GetIapItems().Add(item);
    }

    /// <summary>Sets the prices of all items, and whether they were bought.</summary>
    public void UpdateItems(PurchaseData purchases)
    {
        foreach (var item in GetItemsWithReplacements())
        {
            var product = purchases.GetIapProduct(item.productId);
            if (product is null) KeelLog.Log.Info($"The shop contains the unknown product {item.productId}");
            if (item.productDollarPrice == "") item.productDollarPrice = product?.productDollarPrice ?? "";
            item.productPrice = product is { productLocalizedPrice: not "" and var price } ? price : $"${item.productDollarPrice}";
            if (item.IsSubscription) item.SubscriptionPrice = $"{item.productPrice}/{item.SubscriptionPrice.Split('/')[^1]}";
            item.isPurchaserSucceed = purchases.IsPurchaserSucceed(item.productId) || purchases.IsPurchaserSucceed(item.attacthItem?.productId);
        }
    }

    /// <summary>Returns all items, each followed by the one that replaces it for players without ads.</summary>
    private IEnumerable<IapItem> GetItemsWithReplacements() =>
        GetIapItems().SelectMany(static item => new[] { item, item.attacthItem }).OfType<IapItem>();

    /// <summary>Whether the item can be bought several times.</summary>
    private static bool IsRepeatable(IapItem item, bool isSubscription) => item.Type == LimitedSale || (item.Type == IapType.e_Subscription && !isSubscription);

    private static bool IsSale(IapItem item, bool isSubscription) =>
        item.Type == IapType.e_Subscription ? !isSubscription || !item.IsBought : item.IsSale && !item.IsBought;

    private static IapItem? FindAvailable(List<IapItem> items, IapType type) =>
        items.Find(item => item.Type == type && (type == LimitedSale || !item.isPurchaserSucceed));
}

public sealed class IapItemList
{
    public List<IapItem> listItems = [];
}
