using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game;

public enum RequestState { None, Requesting, RequestSuccess, RequestFail, RequestTimeOut }

/// <summary>
/// Stores the player's segment, purchases and prices. The segment is a group of players who get the same ads, shop, gifts and difficulty.
/// </summary>
public sealed partial class BusinessData : IData
{
    private const string UrlKeyPrefix = PrefKeys.SuperNetUrl;
    private const string CountryKey = "CountryCode";

    /// <summary>The configuration of the player's segment.</summary>
    public UserConfigData ConfigData { get; } = new();

    // ---- prices ----

    /// <summary>Whether the player's prices are set: to the defaults, or to those of a saved game.</summary>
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

    /// <summary>Whether the player still has the prices and rewards of early game versions, which depend on <see cref="HintDouble"/>.</summary>
    public bool IsHasHintDoubleKey { get; private set; }

    /// <summary>The factor for prices and rewards, for players from early versions of the game. For newer players, setting it has no effect.</summary>
    public int HintDouble
    {
        get;
        set
        {
            if (!HasCurrentPrices) CPlayerPrefs.SetInt(PrefKeys.PlayerHintDouble, field = value);
        }
    } = CPlayerPrefs.GetInt(PrefKeys.PlayerHintDouble, 1);

    /// <summary>A text that describes the player's prices in reports.</summary>
    public string HintRatio => IsHasHintDoubleKey ? $"{HintDouble}" : $"{Const.EconomicTag}{EcnomicRewardVideoRatio}";

    /// <summary>The number of hints in a shop pack depends on the player's group. This is the group's index.</summary>
    public int HintProduct => IsHasHintDoubleKey ? HintDouble - 1 : EcnomicProductHintIndex;

    private bool HasCurrentPrices { get; set; }

    // ---- payments ----

    public string theLastPayProductID { get; set => CPlayerPrefs.SetString(PrefKeys.Player_theLastPayProductID, field = value); } =
        CUtils.GetStringPlayerPrefs(PrefKeys.Player_theLastPayProductID, "");
    public DateTime PreviousPayMoneyTime { get; set => CPlayerPrefs.SetString(PrefKeys.PlayerTheLastPayTime, UPlayerPrefs.ToInvariantString(field = value)); } =
        CUtils.ConvertTime(CUtils.GetStringPlayerPrefs(PrefKeys.PlayerTheLastPayTime, ""), Stage.Clock.Now);

    /// <summary>The number of whole days between the last two payments.</summary>
    public int PlayerDistanceInTwoPay { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerDistanceInTwoPay, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PlayerDistanceInTwoPay);

    /// <summary>The total amount that the player has spent, in dollars.</summary>
    public float PlayerCostMoney => SpentMoney.CalculateTotal();

    // ---- the rest of the profile ----

    public string CountryCode { get; set => CPlayerPrefs.SetString(CountryKey, field = value is null or "" ? "unknown" : value); } =
        CUtils.GetStringPlayerPrefs(CountryKey, CountryKey);

    /// <summary>How often the player has clicked on each product.</summary>
    public Dictionary<string, int> PlayerClickItems { get; private set; } = [];

    public int PlayerClickItemTimes => PlayerClickItems.Values.Sum();

    /// <summary>A random number from 1 to 100 that is drawn once per player.</summary>
    public int RandId { get; private set; }

    /// <summary>The version of the game that was started last. After an update, the configuration of the previous version isn't used any more.</summary>
    public int VersionId { get; set => CPlayerPrefs.SetInt(PrefKeys.BusinessConfigVersion, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.BusinessConfigVersion);

    /// <summary>The address of each segment's configuration. Empty until the server has sent the addresses.</summary>
    public OrderedDictionary<string, string> ListBusinessUrl { get; } = [];

    public RequestState RequestTextState { get; set; }
    public RequestState RequestUrlState { get; set; }

    public void Initilize()
    {
        IsHasHintDoubleKey = DataHepler.IsOldHintPlayer();
        HasCurrentPrices = !IsHasHintDoubleKey;
        if (!UPlayerPrefs.HasKey(PrefKeys.EconomicRandId)) UPlayerPrefs.SetInt(PrefKeys.EconomicRandId, Stage.Random.Between(1, 101));
        RandId = UPlayerPrefs.GetInt(PrefKeys.EconomicRandId);
        if (!CPlayerPrefs.HasKey(PrefKeys.PlayerTheLastPayTime)) PreviousPayMoneyTime = Stage.Clock.Now;
        if (CPlayerPrefs.GetString(PrefKeys.Player_ClickAllItems) is { Length: > 0 } clicks)
            PlayerClickItems = CUtils.TryOrDefault(() => JsonConvert.DeserializeObject<Dictionary<string, int>>(clicks) ?? [], []);
    }

    public void SavePlayerClickItems() => CPlayerPrefs.SetString(PrefKeys.Player_ClickAllItems, JsonConvert.SerializeObject(PlayerClickItems));

    /// <summary>Updates the number of days between the last two payments. Called after each payment.</summary>
    public void SubPlayerPayDistance()
    {
        PlayerDistanceInTwoPay = Math.Max(0, (Stage.Clock.Now - PreviousPayMoneyTime).Days);
        PreviousPayMoneyTime = Stage.Clock.Now;
    }

    /// <summary>Returns a product's price in dollars as text, or "0" if the price isn't known.</summary>
    public string GetStringPrice(string productId)
    {
        if (Data.ShopData.GetIapProduct(productId) is { } product)
            return XUtils.ParseFloatOrNull(product.productDollarPrice) is null ? "0" : product.productDollarPrice;
        if (AppFacade.Instance.ConfigManager?.GetTileShopConfigByProductId(productId) is { } row) return row.Price.ToString(CultureInfo.InvariantCulture);
        KeelLog.Log.Error("GetPrice IapItems NUll");
        return "0";
    }

    public void SetBussinessUrl(string segment, string url)
    {
        UPlayerPrefs.SetString($"{UrlKeyPrefix}_{segment}", url);
        ListBusinessUrl[segment] = url;
    }

    /// <summary>
    /// Returns the address of a segment's configuration. If the server hasn't sent it yet, returns the stored address from an earlier start, or "".
    /// </summary>
    public string GetBussinessUrl(string segment) => ListBusinessUrl.GetValueOrDefault(segment) ?? UPlayerPrefs.GetString($"{UrlKeyPrefix}_{segment}");
}
