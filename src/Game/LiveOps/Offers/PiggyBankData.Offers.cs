using System.Globalization;

namespace Quillet.Game;

// How much fits into the coin jar, and what the player pays for it. Both come from the shop's catalogue, which contains numbers as strings. If a required
// number is invalid, the player gets no jar.
public sealed partial class PiggyBankData
{
    private static IapStore? Store => Data.BusinessData.ConfigData.IapStore;

    /// <summary>The products in the shop with which the player can buy the coins in the jar.</summary>
    public List<IapItem> Offers
    {
        get
        {
            if (Store is null) return [];
            return ShowingIapList.Count > 0 ? ShowingIapList : Store.GetPiggyBankIapItem(Level);
        }
    }

    /// <summary>
    /// The first product with which the player can buy the coin jar. It also defines how many coins fit into the jar. Null if the product's numbers are
    /// invalid: the player then gets no jar.
    /// </summary>
    public IapItem? MainOffer
    {
        get
        {
            var offer = Offers.FirstOrDefault();
            var isValid = ParseNumber(offer?.piggybankadjustcoins) is not null && ParseNumber(offer?.piggybanklimitcoins) > 0;
            return isValid ? offer : null;
        }
    }

    /// <summary>How many coins the jar needs before the player can buy it.</summary>
    public int MinCoinsToBuy => ParseNumber(MainOffer?.piggybankadjustcoins) ?? 0;

    /// <summary>The number of coins in a full jar.</summary>
    public int Capacity => ParseNumber(MainOffer?.piggybanklimitcoins) ?? 0;

    public State CurrentState
    {
        get
        {
            if (CurrencyBalance == 0) return State.Empty;
            if (CurrencyBalance < MinCoinsToBuy) return State.Little;
            return CurrencyBalance < Capacity ? State.AboveLimit : State.Full;
        }
    }

    /// <summary>Whether the coin jar contains enough coins for the player to buy it.</summary>
    public bool CanBeBought => MainOffer is not null && CurrentState >= State.AboveLimit;

    public bool IsFull => MainOffer is not null && CurrentState == State.Full;

    /// <summary>Called before each level of the word game. Gives the player a coin jar and shows it, if the player has reached the configured level.</summary>
    public void Activate(string scene)
    {
        if (IsActive || PlayMode.FindByLevelScene(scene) is not { HasClassicLevels: true }) return;
        if (Data.BusinessData.ConfigData.GetCurrentUserConfig() is null || Store is not { } store || MainOffer is null) return;
        var hasReachedLevel = Data.LevelData.CurrentAbsLevel >= ParseNumber(store.PiggyBankBeginLevel);
        IsActive = hasReachedLevel && PurchaseCount < ParseNumber(store.PiggyBankMaxCount);
        if (IsActive) DialogController.Instance?.ShowDialog(DialogType.ShopPiggyBankDialog, DialogShow.STACK);
    }

    /// <summary>
    /// Stores the products with which the player can buy the jar. They stay the same until the player buys it, even if the shop's catalogue changes.
    /// </summary>
    public void FreezeOffers()
    {
        if (ShowingIapList.Count == 0 && Offers is { Count: > 0 } offers) ShowingIapList = offers;
    }

    /// <summary>Counts how often the player has seen the coin jar.</summary>
    public void CountPopup()
    {
        Popuptimes++;
        if (IsFull) FullPopuptimes++;
    }

    /// <summary>Returns how many coins the player would usually get for the price of this product. The shop's smallest coin pack sets the rate.</summary>
    public static float GetRegularCoins(IapItem item)
    {
        var coinPacks = Store?.GetIapItems().Where(static pack => pack.Type == IapType.e_Normal && pack.Dollars > 0);
        var smallestPack = coinPacks?.MinBy(static pack => pack.Dollars);
        return smallestPack is null ? 0 : item.Dollars * smallestPack.Coins / smallestPack.Dollars;
    }

    /// <summary>Returns how many coins the player gets for each coin in the jar when buying it.</summary>
    public static int GetMultiplier(IapItem item) => ParseNumber(item.piggybankmultiple) ?? 1;

    /// <summary>Empties the coin jar after the player has bought it. Returns how many coins the player gets.</summary>
    public int CompletePurchase(IapItem item)
    {
        var coins = CurrencyBalance * GetMultiplier(item);
        ReportDataManager.PiggybankBuySuccess(IsFull, Popuptimes);
        Empty();
        // Hides the jar's button on the map until the next win. The stored list isn't changed, so the button also returns with the next start of the game.
        ShowingIapList.Clear();
        AccountLevel = 0;
        PurchaseCount++;
        if (PurchaseCount >= ParseNumber(Store?.PiggyBankMaxCount)) IsActive = false;
        ReportDataManager.PiggybankObtain(Level, PurchaseCount);
        return coins;
    }

    private void Empty()
    {
        FullPopuptimes = 0;
        Popuptimes = 0;
        CurrencyBalance = 0;
    }

    private static int? ParseNumber(string? text) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;
}
