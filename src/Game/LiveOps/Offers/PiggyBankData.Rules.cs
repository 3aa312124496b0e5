using System.Globalization;

namespace Quillet.Game;

/// <summary>The coins that a win has put into the coin jar.</summary>
/// <param name="Points">The player's points for the win.</param>
/// <param name="PlannedCoins">How many coins the points are worth.</param>
/// <param name="CoinsBefore">How many coins were in the jar before the win.</param>
/// <param name="AddedCoins">How many coins were added. Fewer than planned if the jar is full.</param>
public readonly record struct Settlement(int Points, int PlannedCoins, int CoinsBefore, int AddedCoins);

// The rules of the coin jar: when it appears, how it fills, and how the player can empty it. The other file of this class contains the stored values.
// The shop's catalogue contains numbers as strings. If a required number is invalid, the player gets no jar.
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
            if (Offers.FirstOrDefault() is not { } first) return null;
            return ParseNumber(first.piggybankadjustcoins) is not null && ParseNumber(first.piggybanklimitcoins) > 0 ? first : null;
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

    /// <summary>Called when a scene has loaded. Gives the player a coin jar and shows it, if the player has reached the configured level.</summary>
    public void Activate(string scene)
    {
        if (IsActive || PlayMode.FindByLevelScene(scene) is not { HasClassicLevels: true }) return;
        if (Data.BusinessData.ConfigData.GetCurrentUserConfig() is null || Store is not { } store) return;
        IsActive = Data.LevelData.CurrentAbsLevel >= ParseNumber(store.PiggyBankBeginLevel) && PurchaseCount < ParseNumber(store.PiggyBankMaxCount);
        if (IsActive) DialogController.Instance?.ShowDialog(DialogType.ShopPiggyBankDialog, DialogShow.STACK);
    }

    /// <summary>Returns whether a win puts coins into the coin jar.</summary>
    /// <param name="isNewestLevel">Whether the player has won the newest level, or a level of the tournament.</param>
    public bool ShouldSettle(bool isNewestLevel)
    {
        if (!IsActive || !isNewestLevel || MainOffer is not { } offer) return false;
        if (!IsFull || offer.settlementinterval == "") return true;
        // A full jar is shown less and less often. The configuration lists how many levels to wait each time before the jar is shown again.
        var intervals = offer.settlementinterval.Split(',');
        var interval = intervals[Math.Clamp(FullPopuptimes - 1, 0, intervals.Length - 1)];
        return CountLevelsSince(AccountAnimationLevel) >= ParseNumber(interval);
    }

    /// <summary>Puts the coins for a win into the coin jar. Coins that don't fit are lost.</summary>
    public Settlement Settle(int points)
    {
        FreezeOffers();
        AccountAnimationLevel = Data.LevelData.CurrentAbsLevel;
        CountPopup();
        var plannedCoins = ConvertToCoins(points);
        var addedCoins = Math.Clamp(Capacity - CurrencyBalance, 0, plannedCoins);
        var settlement = new Settlement(points, plannedCoins, CurrencyBalance, addedCoins);
        CurrencyBalance += addedCoins;
        return settlement;
    }

    /// <summary>
    /// Returns whether to offer the coin jar to the player after a win: when the jar has just become full, or some levels after it was last offered. If so,
    /// also stores the present level.
    /// </summary>
    public bool ShouldShowPopup(Settlement settlement)
    {
        if (CurrentState < State.AboveLimit) return false;
        var hasBecomeFull = IsFull && settlement.AddedCoins > 0;
        var shouldShow = hasBecomeFull || CountLevelsSince(AccountLevel) >= ParseNumber(MainOffer?.piggybankinterval);
        if (shouldShow) AccountLevel = Data.LevelData.CurrentAbsLevel;
        return shouldShow;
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
        // Hides the jar's button on the map until the next win, or the next start of the game.
        ShowingIapList.Clear();
        AccountLevel = 0;
        PurchaseCount++;
        if (PurchaseCount >= ParseNumber(Store?.PiggyBankMaxCount)) IsActive = false;
        ReportDataManager.PiggybankObtain(Level, PurchaseCount);
        return coins;
    }

    // ---- getting the jar for free ----

    /// <summary>How long the player has to wait until a full jar is free again.</summary>
    public TimeSpan TimeUntilFreeClaim
    {
        get
        {
            // The player gets the first full jar without waiting.
            if (FreeClaimTimes < 1 || MainOffer?.piggybankfreecd is not { Count: > 0 } configuredWaits) return TimeSpan.Zero;
            var waitSeconds = ParseNumber(configuredWaits[Math.Min(FreeClaimTimes, configuredWaits.Count) - 1]) ?? 0;
            // If the time of the last claim is in the future, the computer's clock was wrong. The wait then starts again now.
            if (XUtils.GetTimeSince(ClaimTime) < TimeSpan.Zero) ClaimTime = Stage.Clock.Now;
            var timeLeft = TimeSpan.FromSeconds(waitSeconds) - XUtils.GetTimeSince(ClaimTime);
            return timeLeft > TimeSpan.Zero ? timeLeft : TimeSpan.Zero;
        }
    }

    public bool CanClaimForFree => IsFull && TimeUntilFreeClaim == TimeSpan.Zero;

    /// <summary>Gives the player the coins of a full jar for free. Returns how many, or 0 if the jar isn't free at present.</summary>
    public int Claim()
    {
        if (!CanClaimForFree) return 0;
        var coins = CurrencyBalance;
        Empty();
        FreeClaimTimes++;
        ClaimTime = Stage.Clock.Now;
        Prize.Give(PropStatisticsData.RewardLocation.piggybank_free, new Prize(PrizeKind.Coins, coins));
        EventDispatcher.TriggerEvent(GlobalEvents.PiggyBankClaim);
        return coins;
    }

    private int ConvertToCoins(int points)
    {
        var coinsPerPoint = XUtils.ParseFloatOrNull(MainOffer?.coinaccumulation) ?? 0;
        var maxCoinsPerWin = ParseNumber(MainOffer?.accumulationlimit) ?? 0;
        return Math.Max(Math.Min((int)MathF.Floor(coinsPerPoint * points), maxCoinsPerWin), 0);
    }

    private static int CountLevelsSince(int level)
    {
        var count = Data.LevelData.CurrentAbsLevel - level;
        // After the player has loaded a saved game with fewer levels from another computer, the count is negative. The player then doesn't have to wait.
        return count >= 0 ? count : int.MaxValue;
    }

    private void Empty()
    {
        FullPopuptimes = 0;
        Popuptimes = 0;
        CurrencyBalance = 0;
    }

    private static int? ParseNumber(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;
}
