namespace Quillet.Game;

/// <summary>The prices that the server assigns to a player.</summary>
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

/// <summary>The server's response with the player's prices. The prices are JSON in <see cref="data"/>.</summary>
public sealed class EconomicServerEntities
{
    public string tid = "";

    /// <summary>The player's test group, which determines the prices.</summary>
    public string gid = "";

    public string data = "";
    public int code;
}
