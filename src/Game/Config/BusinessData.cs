namespace Quillet.Game;

/// <summary>The player's segment, and the prices that go with it.</summary>
public sealed class BusinessData : IData
{
    public UserConfigData ConfigData { get; } = new();

    /// <summary>The name of the player's segment.</summary>
    public string PlayerTag => Const.DefaultTag;

    /// <summary>Whether the player was given prices.</summary>
    public bool EconomicIsAready { get; set => UPlayerPrefs.SetBool(PrefKeys.EconomicIsAready, field = value); } =
        UPlayerPrefs.GetBool(PrefKeys.EconomicIsAready, false);
    public string EconomicGroupAB { get; set => UPlayerPrefs.SetString(PrefKeys.EconomicGroupAB, field = value); } =
        UPlayerPrefs.GetString(PrefKeys.EconomicGroupAB, "-1");
    public int EconomicButterflyMoveCoin { get; set => UPlayerPrefs.SetInt(PrefKeys.EconomicButterflyMoveCoin, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.EconomicButterflyMoveCoin, Const.ButterFlyMoveCoin);
    public float EcnomicRewardVideoRatio { get; set => UPlayerPrefs.SetFloat(PrefKeys.EconomicRewardVideoRatio, field = value); } =
        UPlayerPrefs.GetFloat(PrefKeys.EconomicRewardVideoRatio, 1);
    /// <summary>Whether the player keeps the prices and rewards of old.</summary>
    public bool IsHasHintDoubleKey { get; private set; }
    /// <summary>By which those are multiplied.</summary>
    public int HintDouble { get; set => CPlayerPrefs.SetInt(PrefKeys.PlayerHintDouble, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PlayerHintDouble, 1);
    public int EcnomicProductHintIndex { get; set => UPlayerPrefs.SetInt(PrefKeys.EconomicProductHintIndex, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.EconomicProductHintIndex);

    public void Initilize() => IsHasHintDoubleKey = DataHepler.IsOldHintPlayer();

    /// <summary>Finds the player's segment anew.</summary>
    public void TaggingPlayer() { }
}
