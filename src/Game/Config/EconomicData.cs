namespace Quillet.Game;

/// <summary>The prices that a player was given.</summary>
public sealed class EconomicData
{
    public int NormalHint;
    public int SpecificHint;
    public int MultiHint;
    public float RewardVideoRatio;
    public int ProductHintIndex;
    public int ButterflyMoveCoin;
    public int HalloweenMoveCoin;
}

/// <summary>The reply that brings them, as text in <see cref="data"/>.</summary>
public sealed class EconomicServerEntities
{
    public string tid = "";
    public string gid = "";
    public string data = "";
    public int code;
}
