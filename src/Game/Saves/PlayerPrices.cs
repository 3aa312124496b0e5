using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Sets the player's own prices: the defaults at first, later those of a saved game.</summary>
internal static class PlayerPrices
{
    /// <summary>The minimum length of the JSON with the player's prices, in characters. Shorter texts contain no prices.</summary>
    private const int MinJsonLength = 10;

    private static BusinessData Business => Data.BusinessData;
    private static SkillData Hints => Data.SkillData;

    /// <summary>Sets the default prices for a new player. Prices that are already set stay the same.</summary>
    public static void SetDefaults()
    {
        var prices = new EconomicData();
        SetOnce(PrefKeys.EconomicRewardVideoRatio, () => Business.EcnomicRewardVideoRatio = prices.RewardVideoRatio);
        SetOnce(PrefKeys.EconomicProductHintIndex, () => Business.EcnomicProductHintIndex = prices.ProductHintIndex);
        SetOnce(PrefKeys.EconomicNormalHint, () => Hints.EcnomicNormlHint = prices.NormalHint);
        SetOnce(PrefKeys.EconomicSpecificHint, () => Hints.EcnomicSpecificHint = prices.SpecificHint);
        SetOnce(PrefKeys.EconomicMultiHint, () => Hints.EcnomicMultiHint = prices.MultiHint);
        SetOnce(PrefKeys.EconomicButterflyMoveCoin, () => Business.EconomicButterflyMoveCoin = prices.ButterflyMoveCoin);
        Business.EconomicIsAready = true;

        static void SetOnce(string key, Action set)
        {
            if (!UPlayerPrefs.HasKey(key)) set();
        }
    }

    /// <summary>Replaces the player's prices with those of a save. Invalid JSON is reported and ignored.</summary>
    public static void Replace(string json)
    {
        var player = Data.PlayerData;
        if (json.Length < MinJsonLength || json == player.EconomicConfigData) return;
        player.EconomicConfigData = json;
        try
        {
            var response = JsonConvert.DeserializeObject<EconomicServerEntities>(json)!;
            Business.EconomicGroupAB = response.gid;
            if (JsonConvert.DeserializeObject<EconomicData>(response.data) is not { } prices) return;
            Business.EcnomicRewardVideoRatio = prices.RewardVideoRatio;
            Business.EcnomicProductHintIndex = prices.ProductHintIndex;
            Hints.EcnomicNormlHint = prices.NormalHint;
            Hints.EcnomicSpecificHint = prices.SpecificHint;
            // Subscribers pay half the price.
            Hints.EcnomicMultiHint = player.IsSubscription ? prices.MultiHint / 2 : prices.MultiHint;
            Business.EconomicButterflyMoveCoin = prices.ButterflyMoveCoin;
            Business.EconomicHalloweenMoveCoin = prices.HalloweenMoveCoin;
            Business.EconomicIsAready = true;
            ReportDataManager.DataSyncUpdateEconomic(response.gid, $"{prices.RewardVideoRatio}");
        }
        catch (Exception error) { ReportDataManager.DataSyncUpdateEconomicError(error.Message); }
    }
}
