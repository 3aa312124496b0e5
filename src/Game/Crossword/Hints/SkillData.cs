namespace Quillet.Game;

/// <summary>The player's hints of all three kinds, with their prices and sales.</summary>
public sealed partial class SkillData : IData
{
    private const float HalfPrice = 0.5f;

    private static readonly DateTime NoSaleEnd = new(1970, 1, 1);

    private readonly PropSaleManager sales;
    private readonly HintStock normal;
    private readonly HintStock specific;
    private readonly HintStock multi;

    public SkillData()
    {
        sales = new(this);
        normal = new(sales, PropType.normalHint, Const.HINT_COST, countKey: PrefKeys.NormalHintRemainCount,
            legacyPriceKey: PrefKeys.NormalHint_Cost, economyPriceKey: PrefKeys.EconomicNormalHint);
        specific = new(sales, PropType.specificHint, Const.SPECIFIC_HINT_COST, countKey: PrefKeys.SpecificHintRemainCount,
            legacyPriceKey: PrefKeys.SpecificHint_Cost, economyPriceKey: PrefKeys.EconomicSpecificHint);
        multi = new(sales, PropType.multiHint, Const.MULTI_HINT_COST, countKey: PrefKeys.MultiHintRemainCount,
            legacyPriceKey: PrefKeys.MultiHint_Cost, economyPriceKey: PrefKeys.EconomicMultiHint);
    }

    /// <summary>All values of one kind of hint. The members below give access to the most important ones.</summary>
    public HintStock this[PropType kind] => kind switch
    {
        PropType.normalHint => normal,
        PropType.specificHint => specific,
        _ => multi,
    };

    public void Initilize()
    {
        var usesLegacyPrice = DataHepler.IsOldHintPlayer();
        normal.UsesLegacyPrice = usesLegacyPrice;
        specific.UsesLegacyPrice = usesLegacyPrice;
        multi.UsesLegacyPrice = usesLegacyPrice;
        sales.Init();
    }

    // ---- the number of hints ----

    public int NormalHintRemainCount { get => normal.Count; set => normal.Count = value; }
    public int SpecificHintRemainCount { get => specific.Count; set => specific.Count = value; }
    public int MultiHintRemainCount { get => multi.Count; set => multi.Count = value; }

    public void AddNormalHintCount(int count) => Add(normal, count, GlobalEvents.AddNormalHintCount);
    public void AddSpecificHintCount(int count) => Add(specific, count, GlobalEvents.AddSpecificHintCount);

    /// <summary>Adds multi hints. If the player hasn't unlocked this kind yet, it is unlocked now.</summary>
    public void AddMultiHintCount(int count)
    {
        if (!MultiHintUnlock) UnlockMultiHint();
        Add(multi, count, GlobalEvents.AddMultiHintCount);
    }

    private static void Add(HintStock hint, int count, string eventName)
    {
        hint.Count += count;
        EventDispatcher.TriggerEvent(eventName);
    }

    // ---- the multi hint: it must be unlocked, and the subscription brings one from time to time ----

    public bool MultiHintUnlock { get; set => CPlayerPrefs.SetBool(PrefKeys.MultiHint_Unlock, field = value); } =
        CPlayerPrefs.GetBool(PrefKeys.MultiHint_Unlock, false);

    public void UnlockMultiHint() => MultiHintUnlock = true;

    /// <summary>The number of unused multi hints from the subscription: 0 or 1.</summary>
    public int SubscriptionMultiHintCount { get; set => CPlayerPrefs.SetInt(PrefKeys.SubscriptionMultiHintCount, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.SubscriptionMultiHintCount);

    /// <summary>When the waiting time for the subscription's next multi hint began.</summary>
    public DateTime SubscriptionMultiHintBeginTime { get; set => SetDate(PrefKeys.SubscriptionMultiHintBeginTime, field = value); } =
        GetDate(PrefKeys.SubscriptionMultiHintBeginTime, Stage.Clock.Now);

    /// <summary>Removes used multi hints. If one of them came from the subscription, the waiting time for the next one starts.</summary>
    public void RemoveMultiHintCount(int count)
    {
        multi.Count -= count;
        if (SubscriptionMultiHintCount <= 0) return;
        SubscriptionMultiHintCount = 0;
        SubscriptionMultiHintBeginTime = Stage.Clock.Now;
        EventDispatcher.TriggerEvent(GlobalEvents.SubscriptionBeginTimer);
    }

    // ---- prices ----

    public int NormalHintCost => normal.Price;

    /// <summary>The current price. Setting it only changes the price for players who keep the old price list.</summary>
    public int MultiHintCost { get => multi.Price; set => multi.LegacyPrice = value; }

    // The prices for players who don't use the old price list, without discounts.
    public int EcnomicNormlHint { get => normal.EconomyPrice; set => normal.EconomyPrice = value; }
    public int EcnomicSpecificHint { get => specific.EconomyPrice; set => specific.EconomyPrice = value; }
    public int EcnomicMultiHint { get => multi.EconomyPrice; set => multi.EconomyPrice = value; }

    /// <summary>The total value of the player's hints in coins, at current prices.</summary>
    public int PropTotalcoin => normal.Count * normal.Price + specific.Count * specific.Price + multi.Count * multi.Price;

    // ---- sales ----

    /// <summary>Whether there is a sale of the normal hint.</summary>
    public bool IsHintHalfTime() => normal.IsOnSale;

    public void AddHintSale(float discount, int minutes) =>
        AddSale(normal, discount, minutes, GlobalEvents.AddHintHalfTime);
    public void AddSpecificHintSale(float discount, int minutes) =>
        AddSale(specific, discount, minutes, GlobalEvents.AddSpecificHintHalfTime);
    public void AddMultiHintSale(float discount, int minutes) =>
        AddSale(multi, discount, minutes, GlobalEvents.AddMultiHintHalfTime);

    public void AddHintHalfTime(int hours, int minutes) => AddHintSale(HalfPrice, hours * 60 + minutes);
    public void AddSpecificHintHalfTime(int hours, int minutes) => AddSpecificHintSale(HalfPrice, hours * 60 + minutes);
    public void AddMultiHintHalfTime(int hours, int minutes) => AddMultiHintSale(HalfPrice, hours * 60 + minutes);

    private static void AddSale(HintStock hint, float discount, int minutes, string eventName)
    {
        hint.AddSale(discount, minutes);
        EventDispatcher.TriggerEvent(eventName);
    }

    /// <summary>When the player last received hours of half-price hints that belong to a purchase.</summary>
    public DateTime PurchaseHintHalfTime { get; set => SetDate(PrefKeys.PurchaseHintHalfTime, field = value); } =
        GetDate(PrefKeys.PurchaseHintHalfTime, Stage.Clock.Now);

    // When half-price periods end, as stored by older versions. PropSaleManager converts them to sales.
    public DateTime HintHalfTime => GetDate(PrefKeys.Hint_Half_Time, NoSaleEnd);
    public DateTime SpecificHintHalfTime => GetDate(PrefKeys.SpecificHint_Half_Time, NoSaleEnd);
    public DateTime MultiHintHalfTime => GetDate(PrefKeys.MultiHint_Half_Time, NoSaleEnd);

    private static void SetDate(string key, DateTime value) =>
        CPlayerPrefs.SetString(key, UPlayerPrefs.ToInvariantString(value));
    private static DateTime GetDate(string key, DateTime fallback) =>
        CUtils.ConvertTime(CPlayerPrefs.GetString(key), fallback);
}
