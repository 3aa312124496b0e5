using System.Globalization;

namespace Quillet.Game;

/// <summary>What a win has put into the jar: so many points, what they were worth, what was in it, and what it took.</summary>
public readonly record struct Settlement(int FlowerScore, int planRewardCoins, int currentCoins, int finallyRewardedCoins);

// How the jar comes, fills and is emptied. Numbers of the catalogue that can't be read mean that there is none.
public sealed partial class PiggyBankData
{
    private static IapStore? Store => Data.BusinessData.ConfigData.IapStore;

    /// <summary>For what it is offered: what the player saw before, or else the catalogue's.</summary>
    public List<IapItem> Offers => Store is null ? [] : ShowingIapList.Count > 0 ? ShowingIapList : Store.GetPiggyBankIapItem(Level);

    /// <summary>The one that says how large the jar is.</summary>
    public IapItem? MainOffer =>
        Offers.FirstOrDefault() is { } first && Number(first.piggybankadjustcoins) is not null && Number(first.piggybanklimitcoins) > 0
            ? first : null;

    public int AdjustCoins => Number(MainOffer?.piggybankadjustcoins) ?? 0;
    public int LimitCoins => Number(MainOffer?.piggybanklimitcoins) ?? 0;
    public State CurrentState => GetCurrentState(AdjustCoins, LimitCoins);
    /// <summary>From the mark on its bar on. Below, nobody would buy well.</summary>
    public bool IsBargain => MainOffer is not null && CurrentState >= State.AboveLimit;
    public bool IsFull => MainOffer is not null && CurrentState == State.Full;

    public State GetCurrentState(int adjustCoins, int limitCoins) =>
        CurrencyBalance == 0 ? State.Empty
        : CurrencyBalance < adjustCoins ? State.Little
        : CurrencyBalance < limitCoins ? State.AboveLimit : State.Full;

    /// <summary>From a certain level on, the player gets a jar and sees it.</summary>
    public void Activate(string scene)
    {
        if (IsActive || PlayMode.FindByLevelScene(scene) is not { HasClassicLevels: true }) return;
        if (Data.BusinessData.ConfigData.GetCurrentUserConfig() is null || Store is not { } store) return;
        IsActive = Data.LevelData.CurrentAbsLevel >= Number(store.PiggyBankBeginLevel) && PurchaseCount < Number(store.PiggyBankMaxCount);
        if (IsActive) DialogController.instance?.ShowDialog(DialogType.ShopPiggyBankDialog, DialogShow.STACK);
    }

    /// <summary>Whether a win puts coins into it, and shows that.</summary>
    /// <param name="newest">Whether it was the newest level, or one of the tournament.</param>
    public bool ShouldSettle(bool newest)
    {
        if (!IsActive || !newest || MainOffer is not { } offer) return false;
        if (!IsFull || offer.settlementinterval == "") return true;
        // A full one shows itself after more and more levels.
        var intervals = offer.settlementinterval.Split(',');
        return LevelsSince(AccountAnimationLevel) >= Number(intervals[Math.Clamp(FullPopuptimes - 1, 0, intervals.Length - 1)]);
    }

    /// <summary>Puts in what the points of a win are worth, as far as there is room.</summary>
    public Settlement Settle(int points)
    {
        FreezeOffers();
        AccountAnimationLevel = Data.LevelData.CurrentAbsLevel;
        CountPopup();
        var worth = (int)MathF.Floor((XUtils.ParseFloatOrNull(MainOffer?.coinaccumulation) ?? 0) * points);
        var planned = Math.Max(Math.Min(worth, Number(MainOffer?.accumulationlimit) ?? 0), 0);
        var done = new Settlement(points, planned, CurrencyBalance, Math.Clamp(LimitCoins - CurrencyBalance, 0, planned));
        CurrencyBalance += done.finallyRewardedCoins;
        return done;
    }

    /// <summary>Whether the jar offers itself after a settlement: in the moment when it is full, and else seldom.</summary>
    public bool ShouldShowPopup(Settlement done)
    {
        if (CurrentState < State.AboveLimit) return false;
        var level = Data.LevelData.CurrentAbsLevel;
        var offers = (IsFull && done.finallyRewardedCoins > 0) || LevelsSince(AccountLevel) >= Number(MainOffer?.piggybankinterval);
        if (offers) AccountLevel = level;
        return offers;
    }

    /// <summary>A level that lies ahead belongs to a game that has made room for another computer's.</summary>
    private static int LevelsSince(int level) => Data.LevelData.CurrentAbsLevel - level is >= 0 and var levels ? levels : int.MaxValue;

    /// <summary>What is on show stays so until it is sold.</summary>
    public void FreezeOffers()
    {
        if (ShowingIapList.Count == 0 && Offers is { Count: > 0 } offers) ShowingIapList = offers;
    }

    public void CountPopup()
    {
        Popuptimes++;
        if (IsFull) FullPopuptimes++;
    }

    /// <summary>The coins that its price buys at the rate of the smallest pack.</summary>
    public static float GetRegularCoins(IapItem item)
    {
        var smallest = Store?.GetIapItems().Where(static one => one.Type == IapType.e_Normal && one.Dollars > 0).MinBy(static one => one.Dollars);
        return smallest is null ? 0 : item.Dollars * smallest.Coins / smallest.Dollars;
    }

    /// <summary>How many coins a buyer gets for each one in it.</summary>
    public static int GetMultiplier(IapItem item) => Number(item.piggybankmultiple) ?? 1;

    /// <summary>It was bought, and is empty now. How many coins that brings.</summary>
    public int CompletePurchase(IapItem item)
    {
        var coins = CurrencyBalance * GetMultiplier(item);
        ReportDataManager.PiggybankBuySuccess(IsFull, Popuptimes);
        Empty();
        // Until the next win, or the next start, there is nothing to see.
        ShowingIapList.Clear();
        AccountLevel = 0;
        PurchaseCount++;
        if (PurchaseCount >= Number(Store?.PiggyBankMaxCount)) IsActive = false;
        ReportDataManager.PiggybankObtain(Level, PurchaseCount);
        return coins;
    }

    // ---- for nothing ----

    /// <summary>How long until a full jar can be had for nothing again.</summary>
    public TimeSpan TimeUntilFreeClaim
    {
        get
        {
            if (FreeClaimTimes < 1 || MainOffer?.piggybankfreecd is not { Count: > 0 } pauses) return TimeSpan.Zero;
            var pause = TimeSpan.FromSeconds(Number(pauses[Math.Min(FreeClaimTimes, pauses.Count) - 1]) ?? 0);
            // It was emptied while the clock went ahead.
            if (XUtils.GetTimeSince(ClaimTime) < TimeSpan.Zero) ClaimTime = Stage.Clock.Now;
            var left = pause - XUtils.GetTimeSince(ClaimTime);
            return left > TimeSpan.Zero ? left : TimeSpan.Zero;
        }
    }

    /// <summary>Whether it is full, and can be had for nothing now.</summary>
    public bool CanClaimForFree => IsFull && TimeUntilFreeClaim == TimeSpan.Zero;

    /// <summary>Gives the coins of a full jar to the player. How many; none while it isn't full or has to wait.</summary>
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

    private void Empty() => CurrencyBalance = Popuptimes = FullPopuptimes = 0;

    private static int? Number(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;
}
