using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>A player's own prices, in coins. They come from the player's saved game; the service changes none. Without one, the defaults apply.</summary>
public sealed class EconomicData
{
    public int NormalHint = Const.HINT_COST;
    public int SpecificHint = Const.SPECIFIC_HINT_COST;
    public int MultiHint = Const.MULTI_HINT_COST;
    public float RewardVideoRatio = 1;
    public int ProductHintIndex;
    public int ButterflyMoveCoin = Const.ButterFlyMoveCoin;
    public int HalloweenMoveCoin = Const.HalloweenMoveCoin;
}

/// <summary>The player's prices as part of a saved game, in the form of a server's response. The prices are JSON in <see cref="data"/>.</summary>
public sealed class EconomicServerEntities
{
    public string tid = "";

    /// <summary>The player's test group, which determines the prices.</summary>
    public string gid = "";

    public string data = "";
    public int code;

    /// <summary>Returns the player's current prices as JSON.</summary>
    public static string CreateJson()
    {
        var hints = Data.SkillData;
        var business = Data.BusinessData;
        var prices = new EconomicData
        {
            NormalHint = hints.EcnomicNormlHint,
            SpecificHint = hints.EcnomicSpecificHint,
            // Subscribers pay half the price. The saved price is the full one.
            MultiHint = hints.EcnomicMultiHint * (Data.PlayerData.IsSubscription ? 2 : 1),
            RewardVideoRatio = business.EcnomicRewardVideoRatio,
            ProductHintIndex = business.EcnomicProductHintIndex,
            ButterflyMoveCoin = business.EconomicButterflyMoveCoin,
        };
        return JsonConvert.SerializeObject(new EconomicServerEntities
        {
            gid = business.EconomicGroupAB,
            data = JsonConvert.SerializeObject(prices),
            code = 200,
        });
    }
}
