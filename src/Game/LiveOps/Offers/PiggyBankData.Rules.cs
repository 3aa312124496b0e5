using System.Globalization;

namespace Quillet.Game;

/// <summary>The coins that a win has put into the coin jar.</summary>
/// <param name="Points">The points of the win.</param>
/// <param name="PlannedCoins">How many coins the points are worth.</param>
/// <param name="CoinsBefore">How many coins were in the jar before.</param>
/// <param name="AddedCoins">How many coins were added. Fewer than planned if the jar is full.</param>
public readonly record struct Settlement(int Points, int PlannedCoins, int CoinsBefore, int AddedCoins);

// The rules for when the coin jar appears, how it fills, and how the player can empty it. The other file contains the stored values. The shop's
// catalogue contains numbers as strings. If a required number is invalid, the player gets no jar.
public sealed partial class PiggyBankData
{
    private static IapStore? Store => Data.BusinessData.ConfigData.IapStore;

    /// <summary>The products with which the player can buy the jar.</summary>
    public List<IapItem> Offers
    {
        get
        {
            if (Store is null) return [];
            return ShowingIapList.Count > 0 ? ShowingIapList : Store.GetPiggyBankIapItem(Level);
        }
    }

    /// <summary>The first offer, which also defines the size of the jar. Null if it is invalid.</summary>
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

    /// <summary>Whether the jar has enough coins to be worth its price. The player can't buy it before.</summary>
    public bool CanBeBought => MainOffer is not null && CurrentState >= State.AboveLimit;

    public bool IsFull => MainOffer is not null && CurrentState == State.Full;

    /// <summary>Called when a scene has loaded. Gives the player a jar and shows it, once the configured level is reached.</summary>
    public void Activate(string scene)
    {
        if (IsActive || PlayMode.FindByLevelScene(scene) is not { HasClassicLevels: true }) return;
        if (Data.BusinessData.ConfigData.GetCurrentUserConfig() is null || Store is not { } store) return;
        IsActive = Data.LevelData.CurrentAbsLevel >= ParseNumber(store.PiggyBankBeginLevel) && PurchaseCount < ParseNumber(store.PiggyBankMaxCount);
        if (IsActive) DialogController.Instance?.ShowDialog(DialogType.ShopPiggyBankDialog, DialogShow.STACK);
    }

    /// <summary>Returns whether a win puts coins into the jar. The player then sees how the jar fills.</summary>
    /// <param name="isNewestLevel">Whether the win was in the newest level, or in one of the tournament.</param>
    public bool ShouldSettle(bool isNewestLevel)
    {
        if (!IsActive || !isNewestLevel || MainOffer is not { } offer) return false;
        if (!IsFull || offer.settlementinterval == "") return true;
        // A full jar is shown less and less often. The configuration contains how many levels to wait each time.
        var intervals = offer.settlementinterval.Split(',');
        var interval = intervals[Math.Clamp(FullPopuptimes - 1, 0, intervals.Length - 1)];
        return CountLevelsSince(AccountAnimationLevel) >= ParseNumber(interval);
    }

    /// <summary>Puts the coins for a win into the jar. Those that don't fit are lost.</summary>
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
    /// Returns whether to offer the jar after a win: when the jar has just become full, or some levels after the last offer. Stores the level of the
    /// offer.
    /// </summary>
    public bool ShouldShowPopup(Settlement settlement)
    {
        if (CurrentState < State.AboveLimit) return false;
        var hasBecomeFull = IsFull && settlement.AddedCoins > 0;
        var shouldShow = hasBecomeFull || CountLevelsSince(AccountLevel) >= ParseNumber(MainOffer?.piggybankinterval);
        if (shouldShow) AccountLevel = Data.LevelData.CurrentAbsLevel;
        return shouldShow;
    }

    /// <summary>Stores the present offers, so that they stay the same until the jar is sold, even if the catalogue changes.</summary>
    public void FreezeOffers()
    {
        if (ShowingIapList.Count == 0 && Offers is { Count: > 0 } offers) ShowingIapList = offers;
    }

    /// <summary>Counts how often the player has seen the jar.</summary>
    public void CountPopup()
    {
        Popuptimes++;
        if (IsFull) FullPopuptimes++;
    }

    /// <summary>Returns how many coins the price would buy at the rate of the shop's smallest coin pack.</summary>
    public static float GetRegularCoins(IapItem item)
    {
        var coinPacks = Store?.GetIapItems().Where(static pack => pack.Type == IapType.e_Normal && pack.Dollars > 0);
        var smallestPack = coinPacks?.MinBy(static pack => pack.Dollars);
        return smallestPack is null ? 0 : item.Dollars * smallestPack.Coins / smallestPack.Dollars;
    }

    /// <summary>Returns how many coins a buyer gets for each coin in the jar.</summary>
    public static int GetMultiplier(IapItem item) => ParseNumber(item.piggybankmultiple) ?? 1;

    /// <summary>Empties the jar after it was bought. Returns how many coins the player gets.</summary>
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
            // If the computer's clock was ahead at the last claim, the wait starts again now.
            if (XUtils.GetTimeSince(ClaimTime) < TimeSpan.Zero) ClaimTime = Stage.Clock.Now;
            var timeLeft = TimeSpan.FromSeconds(waitSeconds) - XUtils.GetTimeSince(ClaimTime);
            return timeLeft > TimeSpan.Zero ? timeLeft : TimeSpan.Zero;
        }
    }

    public bool CanClaimForFree => IsFull && TimeUntilFreeClaim == TimeSpan.Zero;

    /// <summary>Credits the coins of a full jar for free. Returns how many, or 0 if the jar isn't free at present.</summary>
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
        // The count is negative if the player has loaded a save with fewer levels from another computer. This counts as enough levels.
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
