using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>How far a request has come.</summary>
public enum RequestState { None, Requesting, RequestSuccess, RequestFail, RequestTimeOut }

/// <summary>
/// What the player is to the business: the segment that decides which ads, shop, gifts and difficulty they get, what they have
/// spent, and the prices that they were given.
/// </summary>
public sealed partial class BusinessData : IData
{
    private const string Url = PrefKeys.SuperNetUrl, CostMoney = "PlayerCostMoney", Country = "CountryCode";
    /// <summary>In dollars. Prices aren't exact as floats.</summary>
    private const float SameMoney = 0.1f;

    /// <summary>The configuration of the player's segment.</summary>
    public UserConfigData ConfigData { get; } = new();

    // ---- prices ----

    /// <summary>Whether the player was given prices.</summary>
    public bool EconomicIsAready { get; set => UPlayerPrefs.SetBool(PrefKeys.EconomicIsAready, field = value); } =
        UPlayerPrefs.GetBool(PrefKeys.EconomicIsAready, false);
    public string EconomicGroupAB { get; set => UPlayerPrefs.SetString(PrefKeys.EconomicGroupAB, field = value); } =
        UPlayerPrefs.GetString(PrefKeys.EconomicGroupAB, "-1");
    public int EconomicButterflyMoveCoin { get; set => UPlayerPrefs.SetInt(PrefKeys.EconomicButterflyMoveCoin, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.EconomicButterflyMoveCoin, Const.ButterFlyMoveCoin);
    public int EconomicHalloweenMoveCoin { get; set => UPlayerPrefs.SetInt(PrefKeys.EconomicHalloweenMoveCoin, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.EconomicHalloweenMoveCoin, Const.HalloweenMoveCoin);
    public float EcnomicRewardVideoRatio { get; set => UPlayerPrefs.SetFloat(PrefKeys.EconomicRewardVideoRatio, field = value); } =
        UPlayerPrefs.GetFloat(PrefKeys.EconomicRewardVideoRatio, 1);
    public int EcnomicProductHintIndex { get; set => UPlayerPrefs.SetInt(PrefKeys.EconomicProductHintIndex, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.EconomicProductHintIndex);

    /// <summary>Whether the player keeps the prices and rewards of old.</summary>
    public bool IsHasHintDoubleKey { get; private set; }
    /// <summary>By which those are multiplied. For others it stays what it is.</summary>
    public int HintDouble
    {
        get;
        set
        {
            if (!IsEconomicVersion1) CPlayerPrefs.SetInt(PrefKeys.PlayerHintDouble, field = value);
        }
    } = CPlayerPrefs.GetInt(PrefKeys.PlayerHintDouble, 1);

    /// <summary>What reports call the player's prices.</summary>
    public string HintRatio => IsHasHintDoubleKey ? $"{HintDouble}" : $"{Const.EconomicTag}{EcnomicRewardVideoRatio}";

    /// <summary>Which variant of each pack the player gets.</summary>
    public int HintProduct => IsHasHintDoubleKey ? HintDouble - 1 : EcnomicProductHintIndex;

    private bool IsEconomicVersion1 { get; set; }

    // ---- payments ----

    public string theLastPayProductID { get; set => CPlayerPrefs.SetString(PrefKeys.Player_theLastPayProductID, field = value); } =
        CUtils.GetStringPlayerPrefs(PrefKeys.Player_theLastPayProductID, "");
    public DateTime PreviousPayMoneyTime { get; set => CPlayerPrefs.SetString(PrefKeys.PlayerTheLastPayTime, UPlayerPrefs.ToInvariantString(field = value)); } =
        CUtils.ConvertTime(CUtils.GetStringPlayerPrefs(PrefKeys.PlayerTheLastPayTime, ""), Stage.Clock.Now);
    /// <summary>Whole days between the last two payments.</summary>
    public int PlayerDistanceInTwoPay { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerDistanceInTwoPay, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PlayerDistanceInTwoPay);

    /// <summary>All that was spent, in dollars. It can't shrink, so less than before is reported.</summary>
    public float PlayerCostMoney
    {
        get
        {
            // The service had changed some prices.
            var changed = Data.ShopData.Purchases.Where(static one => one.Price is not null)
                .ToLookup(static one => one.Product, static one => one.Price!.Value);
            var spent = Data.ShopData.PurchasedItems.Sum(item =>
            {
                var others = item.Value - changed[item.Key].Count();
                return changed[item.Key].Sum() + (others > 0 ? others * GetPrice(item.Key) : 0);
            });
            var most = UPlayerPrefs.GetFloat(CostMoney, 0);
            if (most - spent > SameMoney)
            {
                ReportDataManager.PlayerCostMoneyErrorReport(most, spent);
                KeelLog.Log.Info($"PlayerCostMoneyErrorReport{most}_{spent}");
            }
            else if (spent > most) UPlayerPrefs.SetFloat(CostMoney, spent);
            return spent;
        }
    }

    // ---- the rest of the profile ----

    public string CountryCode { get; set => CPlayerPrefs.SetString(Country, field = value is null or "" ? "unknown" : value); } =
        CUtils.GetStringPlayerPrefs(Country, Country);

    /// <summary>How often each product was looked at.</summary>
    public Dictionary<string, int> PlayerClickItems { get; private set; } = [];
    public int PlayerClickItemTimes => PlayerClickItems.Values.Sum();

    /// <summary>Drawn once, from 1 to 100.</summary>
    public int RandId { get; private set; }

    /// <summary>For which version of the game the addresses of the configurations were fetched.</summary>
    public int VersionId { get; set => CPlayerPrefs.SetInt(PrefKeys.BusinessConfigVersion, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.BusinessConfigVersion);

    /// <summary>Where the configuration of each segment lies, as the server said in this run.</summary>
    public OrderedDictionary<string, string> ListBusinessUrl { get; } = [];
    public RequestState RequestTextState { get; set; }
    public RequestState RequestUrlState { get; set; }

    public void Initilize()
    {
        IsHasHintDoubleKey = DataHepler.IsOldHintPlayer();
        IsEconomicVersion1 = !IsHasHintDoubleKey;
        if (!UPlayerPrefs.HasKey(PrefKeys.EconomicRandId)) UPlayerPrefs.SetInt(PrefKeys.EconomicRandId, Stage.Random.Between(1, 101));
        RandId = UPlayerPrefs.GetInt(PrefKeys.EconomicRandId);
        if (!CPlayerPrefs.HasKey(PrefKeys.PlayerTheLastPayTime)) PreviousPayMoneyTime = Stage.Clock.Now;
        if (CPlayerPrefs.GetString(PrefKeys.Player_ClickAllItems) is { Length: > 0 } clicks)
            PlayerClickItems = CUtils.TryOrDefault(() => JsonConvert.DeserializeObject<Dictionary<string, int>>(clicks) ?? [], []);
    }

    public void SavePlayerClickItems() => CPlayerPrefs.SetString(PrefKeys.Player_ClickAllItems, JsonConvert.SerializeObject(PlayerClickItems));

    /// <summary>A payment was made just now.</summary>
    public void SubPlayerPayDistance()
    {
        PlayerDistanceInTwoPay = Math.Max(0, (Stage.Clock.Now - PreviousPayMoneyTime).Days);
        PreviousPayMoneyTime = Stage.Clock.Now;
    }

    /// <summary>In dollars; 0 and a report when nobody knows.</summary>
    public float GetPrice(string id)
    {
        if (Data.ShopData.GetIapProduct(id) is { } product)
        {
            if (XUtils.ParseFloatOrNull(product.productDollarPrice) is { } price) return price;
            KeelLog.Log.Error("GetPrice IapItems productPrice Not Right");
            ReportDataManager.Exception("GetPrice_Not_Right");
            return 0;
        }
        if (AppFacade.Instance.ConfigManager?.GetTileShopConfigByProductId(id) is { } row) return row.Price;
        KeelLog.Log.Error("GetPrice IapItems NUll");
        ReportDataManager.Exception("GetPrice_IapItems_NUll");
        return 0;
    }

    /// <summary>"0" when nobody knows.</summary>
    public string GetStringPrice(string id)
    {
        if (Data.ShopData.GetIapProduct(id) is { } product) return XUtils.ParseFloatOrNull(product.productDollarPrice) is null ? "0" : product.productDollarPrice;
        if (AppFacade.Instance.ConfigManager?.GetTileShopConfigByProductId(id) is { } row) return row.Price.ToString(CultureInfo.InvariantCulture);
        KeelLog.Log.Error("GetPrice IapItems NUll");
        return "0";
    }

    public void SetBussinessUrl(string userLevel, string url)
    {
        UPlayerPrefs.SetString($"{Url}_{userLevel}", url);
        ListBusinessUrl[userLevel] = url;
    }

    /// <summary>Also that of an earlier run; empty if there never was one.</summary>
    public string GetBussinessUrl(string userLevel) => ListBusinessUrl.GetValueOrDefault(userLevel) ?? UPlayerPrefs.GetString($"{Url}_{userLevel}");
}
