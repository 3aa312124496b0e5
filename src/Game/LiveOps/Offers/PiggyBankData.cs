namespace Quillet.Game;

/// <summary>
/// The piggy bank, a jar that fills with each win. Its coins aren't the player's yet: they come when the jar is bought, for a
/// multiple of them, or now and then for nothing when it is full.
/// </summary>
public sealed partial class PiggyBankData : IData
{
    public enum State { Empty, Little, AboveLimit, Full }

    private const int Never = -10, AfterReset = 50;

    /// <summary>Whether the player has a jar.</summary>
    public bool IsActive { get; set => CPlayerPrefs.SetBool(PrefKeys.PiggyBankActive, field = value); } = CPlayerPrefs.GetBool(PrefKeys.PiggyBankActive, false);
    /// <summary>The coins in it.</summary>
    public int CurrencyBalance { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankCurrencyBalance, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PiggyBankCurrencyBalance);
    /// <summary>Which round of it this is.</summary>
    public int Level { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankLevel, field = value); } = CPlayerPrefs.GetInt(PrefKeys.PiggyBankLevel);
    /// <summary>What the jar is offered for, as it was when it was first shown: a new catalogue changes none that is being filled.</summary>
    public List<IapItem> ShowingIapList { get; set => CPlayerPrefs.SetObject(PrefKeys.PiggyBankShowingIapList, field = value); } =
        CPlayerPrefs.GetObject<List<IapItem>>(PrefKeys.PiggyBankShowingIapList, []);

    /// <summary>The level at which a win last opened the jar's dialog.</summary>
    public int AccountLevel { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankAccountLevel, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PiggyBankAccountLevel, Never);
    /// <summary>The level whose win was settled last.</summary>
    public int AccountAnimationLevel { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankAnimationLevel, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PiggyBankAnimationLevel, Never);
    /// <summary>How often it was shown since it was emptied, and how often full.</summary>
    public int Popuptimes { get; set => UPlayerPrefs.SetInt(PrefKeys.PiggyBankPopupTimes, field = value); } = UPlayerPrefs.GetInt(PrefKeys.PiggyBankPopupTimes);
    /// <inheritdoc cref="Popuptimes"/>
    public int FullPopuptimes { get; set => UPlayerPrefs.SetInt(PrefKeys.PiggyBankFullPopupTimes, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.PiggyBankFullPopupTimes);

    public int PurchaseCount { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankBuyCount, field = value); } = CPlayerPrefs.GetInt(PrefKeys.PiggyBankBuyCount);
    public int FreeClaimTimes { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankClaimFreeTimes, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PiggyBankClaimFreeTimes);
    /// <summary>When it was last emptied for nothing. A video moves that back.</summary>
    public DateTime ClaimTime { get; set => CPlayerPrefs.SetString(PrefKeys.PiggyBankClaimTime, UPlayerPrefs.ToInvariantString(field = value)); } =
        CUtils.ConvertTime(CUtils.GetStringPlayerPrefs(PrefKeys.PiggyBankClaimTime, ""), DateTime.MinValue);

    /// <summary>An older edition left a jar of another kind.</summary>
    public void Initilize()
    {
        if (!CPlayerPrefs.HasKey(PrefKeys.ABPurchase)) return;
        (CurrencyBalance, Level, AccountLevel, AccountAnimationLevel, IsActive) = (AfterReset, 0, 0, Never, false);
        CPlayerPrefs.DeleteKey(PrefKeys.ABPurchase);
    }
}
