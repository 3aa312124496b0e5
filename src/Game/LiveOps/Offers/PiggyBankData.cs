namespace Quillet.Game;

/// <summary>
/// The coin jar (<c>PiggyBank</c>), which fills with each win. The player only gets its coins, or a multiple of them, by buying the jar. A full jar
/// is free from time to time.
/// </summary>
public sealed partial class PiggyBankData : IData
{
    /// <summary>How full the jar is. From <see cref="AboveLimit"/> on, it has enough coins to be bought.</summary>
    public enum State { Empty, Little, AboveLimit, Full }

    /// <summary>Stored instead of a level number if the jar was never offered or filled.</summary>
    private const int Never = -10;

    private const int CoinsAfterReset = 50;

    /// <summary>Whether the player has a jar.</summary>
    public bool IsActive { get; set => CPlayerPrefs.SetBool(PrefKeys.PiggyBankActive, field = value); } = CPlayerPrefs.GetBool(PrefKeys.PiggyBankActive, false);

    /// <summary>The coins in the jar.</summary>
    public int CurrencyBalance { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankCurrencyBalance, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PiggyBankCurrencyBalance);

    /// <summary>Selects the jar's offers in the shop's catalogue.</summary>
    public int Level { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankLevel, field = value); } = CPlayerPrefs.GetInt(PrefKeys.PiggyBankLevel);

    /// <summary>The jar's offers. They are copied when the jar is first shown, so that a new catalogue doesn't change a jar that is being filled.</summary>
    public List<IapItem> ShowingIapList { get; set => CPlayerPrefs.SetObject(PrefKeys.PiggyBankShowingIapList, field = value); } =
        CPlayerPrefs.GetObject<List<IapItem>>(PrefKeys.PiggyBankShowingIapList, []);

    /// <summary>The level at which a win last opened the jar's dialog.</summary>
    public int AccountLevel { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankAccountLevel, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PiggyBankAccountLevel, Never);

    /// <summary>The level whose win last put coins into the jar.</summary>
    public int AccountAnimationLevel { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankAnimationLevel, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PiggyBankAnimationLevel, Never);

    /// <summary>How often the jar was shown since it was emptied.</summary>
    public int Popuptimes { get; set => UPlayerPrefs.SetInt(PrefKeys.PiggyBankPopupTimes, field = value); } = UPlayerPrefs.GetInt(PrefKeys.PiggyBankPopupTimes);

    /// <summary>How often the jar was shown while it was full.</summary>
    public int FullPopuptimes { get; set => UPlayerPrefs.SetInt(PrefKeys.PiggyBankFullPopupTimes, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.PiggyBankFullPopupTimes);

    public int PurchaseCount { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankBuyCount, field = value); } = CPlayerPrefs.GetInt(PrefKeys.PiggyBankBuyCount);
    public int FreeClaimTimes { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankClaimFreeTimes, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PiggyBankClaimFreeTimes);

    /// <summary>When the player last got a full jar for free. Watching a video moves this time back, so that the next jar is free earlier.</summary>
    public DateTime ClaimTime { get; set => CPlayerPrefs.SetString(PrefKeys.PiggyBankClaimTime, UPlayerPrefs.ToInvariantString(field = value)); } =
        CUtils.ConvertTime(CUtils.GetStringPlayerPrefs(PrefKeys.PiggyBankClaimTime, ""), DateTime.MinValue);

    public void Initilize()
    {
        // Older versions of the game had another kind of jar, and left this key.
        if (!CPlayerPrefs.HasKey(PrefKeys.ABPurchase)) return;
        CurrencyBalance = CoinsAfterReset;
        Level = 0;
        AccountLevel = 0;
        AccountAnimationLevel = Never;
        IsActive = false;
        CPlayerPrefs.DeleteKey(PrefKeys.ABPurchase);
    }
}
