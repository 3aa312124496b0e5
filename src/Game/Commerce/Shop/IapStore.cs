namespace Quillet.Game;

/// <summary>
/// The configuration of the shop for the player's segment: its items in their order, and when offers pop up. Numbers are stored as texts.
/// </summary>
public sealed partial class IapStore
{
    private const IapType GiftPackage = IapType.e_GiftPackageActivities;
    private const IapType LimitedSale = IapType.e_LimitSale;

    public string id = "";
    public string iapCampaign = "";

    /// <summary>The ids of the items that are offered in popups, in their order: "2,3,-1". The id -1 stands for the limited-time sale.</summary>
    public string iapPopupOrder = "";

    /// <summary>"1" if the shop's list is collapsed at first.</summary>
    public string IsFold = "";

    // The following fields decide when an offer pops up. PromoteController.ShouldPopUp combines them. This method is in the folder Spare, so the game
    // itself uses only some of the fields.

    /// <summary>The maximum number of offers that pop up per day.</summary>
    public string SpecialOfferPopupMaxTime = "";

    /// <summary>The level at which the first offer pops up.</summary>
    public string SpecialOfferPopupBeginLevel = "";

    /// <summary>The number of levels that the player must win on a day before an offer pops up. This happens once a day.</summary>
    public string SpecialOfferPopupDailyLevel = "";

    /// <summary>The number of levels that the player must win on a day before each further offer pops up.</summary>
    public string SpecialOfferPopupCompleteLevel = "";

    /// <summary>The number of days on which the player must have played before each further offer pops up.</summary>
    public string SpecialOfferPopupGapDay = "";

    /// <summary>The number of consecutive wrong words after which an offer pops up.</summary>
    public string SpecialOfferPopupWrongTime = "";

    /// <summary>If the player buys nothing for this number of days, the next item is offered.</summary>
    public string SpecialOfferChangeAfterDays = "";

    /// <summary>The duration of the limited-time sale in hours.</summary>
    public string LimitedOfferExistTime = "";

    /// <summary>The pause between two limited-time sales in hours.</summary>
    public string LimitedOfferGapTime = "";

    /// <summary>The product in the limited-time sale for players who haven't bought anything yet.</summary>
    public string DefaultLimitedOffer = "";

    /// <summary>The number of levels between two appearances of the "No ads?" badge, see <see cref="AdsOnSaleIconCtrl"/>.</summary>
    public string SaleSloganShowLevel = "";

    /// <summary>The level from which the coin jar (piggy bank) is available.</summary>
    public string PiggyBankBeginLevel = "";

    /// <summary>How often the player can buy the coin jar.</summary>
    public string PiggyBankMaxCount = "";

    public IapItemList listStore = new();

    /// <summary>Whether the shop's list is collapsed at first.</summary>
    public bool StartsFolded => int.TryParse(IsFold, out var fold) && fold != 0;

    /// <summary>Whether the player has reached the level at which offers begin to pop up. False if the configuration doesn't contain that level.</summary>
    public bool HasReachedFirstOffer() =>
        int.TryParse(SpecialOfferPopupBeginLevel, out var firstLevel) && Data.LevelData.CurrentAbsUnlockLevel >= firstLevel;

    public List<IapItem> GetIapItems() => listStore.listItems;

    /// <summary>Finds an item by its product id, including items that are only offered to players without ads.</summary>
    public IapItem? GetIapItemById(string productId) =>
        GetItemsWithReplacements().FirstOrDefault(item => item.productId == productId);

    // ---- the shop's list ----

    /// <summary>Returns the items for players who see ads. Special offers that were already bought are left out.</summary>
    public List<IapItem> GetNoAttatchItems() => GetIapItems().FindAll(static item => !item.IsSale || !item.IsBought);

    /// <summary>Returns the items for players who have bought the removal of ads.</summary>
    public List<IapItem> GetAttacthItems() => GetNoAttatchItems().ConvertAll(static item => item.attacthItem ?? item);

    /// <summary>Returns how many special offers and subscriptions the player can still buy.</summary>
    /// <param name="isSubscription">Whether the player has a subscription.</param>
    public int CountAvailableSales(bool isSubscription) => GetIapItems().Count(item => IsSale(item, isSubscription));

    // ---- offers that open by themselves ----

    /// <summary>Returns the first item with this id that the player can still buy. For players who see ads.</summary>
    public IapItem? GetPromoteNoAttatchItems(string itemId, bool isSubscription) =>
        GetIapItems().Find(item => item.id == itemId && (IsRepeatable(item, isSubscription) || !item.isPurchaserSucceed));

    /// <summary>Returns the first item with this id that the player can still buy. For players who have removed ads.</summary>
    public IapItem? GetPromoteItems(string itemId, bool isSubscription)
    {
        var found = GetIapItems().Find(item => item.id == itemId && (IsRepeatable(item, isSubscription) || !item.IsBought));
        return found is null || IsRepeatable(found, isSubscription) ? found : found.attacthItem ?? found;
    }

    /// <summary>Returns the first item of an <see cref="IapType"/> that the player can still buy. For players who see ads.</summary>
    public IapItem? GetPromoteNoAttatchItemsByIapType(int type) => FindAvailable(GetIapItems(), (IapType)type);

    /// <summary>Returns the item that is offered to players who have bought this product.</summary>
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

    // ---- gift packages and the coin jar (piggy bank) ----

    public List<IapItem> GetIapItemsForDifferentType(int type) =>
        (IapType)type == GiftPackage ? GetIapItems().FindAll(static item => item.Type == GiftPackage) : [];

    /// <summary>Whether the first gift package that the player hasn't bought is offered now.</summary>
    public bool HasUnboughtPackage() => FindUnboughtPackage() is { IsInTime: true };

    /// <summary>Returns the gift package that is marked as active. If the player has bought it, returns the first one that is still available.</summary>
    public IapItem? GetActivePackage()
    {
        var active = GetIapItems().Find(static item => item is { Type: GiftPackage, isActivePackage: "1" });
        return active is { isPurchaserSucceed: false } ? active : FindUnboughtPackage();
    }

    private IapItem? FindUnboughtPackage() => GetIapItems().Find(static item => item is { Type: GiftPackage, isPurchaserSucceed: false });

    /// <summary>Returns the offers for one round of the coin jar.</summary>
    /// <param name="level">The number of the round.</param>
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

    /// <summary>Adds an item to the end of the shop's list. An existing item for the same product is removed.</summary>
    public void AddItem(IapItem item)
    {
        if (GetIapItems().Find(other => other.productId == item.productId) is { } existing) GetIapItems().Remove(existing);
        GetIapItems().Add(item);
    }

    /// <summary>Updates the prices of all items, and whether the player has bought them.</summary>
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

    /// <summary>Returns all items. Each is followed by its replacement for players without ads, if it has one.</summary>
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
