namespace Quillet.Game;

/// <summary>
/// The coin jar (<c>PiggyBank</c>), into which each win puts some coins. The player only gets these coins by buying the jar. From time to time, a full jar
/// is free. This file contains the stored values. Each is loaded once, and stored again whenever it is set.
/// </summary>
public sealed partial class PiggyBankData : IData
{
    /// <summary>How full the jar is. With <see cref="AboveLimit"/> and <see cref="Full"/>, the player can buy it.</summary>
    public enum State { Empty, Little, AboveLimit, Full }

    /// <summary>This level number is stored if the coin jar was never offered or filled.</summary>
    private const int Never = -10;

    private const int CoinsAfterReset = 50;

    /// <summary>Whether the player has a coin jar.</summary>
    public bool IsActive { get; set => CPlayerPrefs.SetBool(PrefKeys.PiggyBankActive, field = value); } =
        CPlayerPrefs.GetBool(PrefKeys.PiggyBankActive, false);

    /// <summary>The number of coins in the coin jar.</summary>
    public int CurrencyBalance { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankCurrencyBalance, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PiggyBankCurrencyBalance);

    /// <summary>Decides which products of the shop's catalogue are offered for the coin jar.</summary>
    public int Level { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankLevel, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PiggyBankLevel);

    /// <summary>
    /// The products with which the player can buy the jar. They are stored when the jar is first shown, so that a new catalogue doesn't change a jar
    /// that is filling.
    /// </summary>
    public List<IapItem> ShowingIapList { get; set => CPlayerPrefs.SetObject(PrefKeys.PiggyBankShowingIapList, field = value); } =
        CPlayerPrefs.GetObject<List<IapItem>>(PrefKeys.PiggyBankShowingIapList, []);

    /// <summary>The level after which the player was last offered the coin jar.</summary>
    public int AccountLevel { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankAccountLevel, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PiggyBankAccountLevel, Never);

    /// <summary>The level after which coins were last put into the coin jar.</summary>
    public int AccountAnimationLevel { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankAnimationLevel, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PiggyBankAnimationLevel, Never);

    /// <summary>How often the player has seen the coin jar since it was last emptied.</summary>
    public int Popuptimes { get; set => UPlayerPrefs.SetInt(PrefKeys.PiggyBankPopupTimes, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.PiggyBankPopupTimes);

    /// <summary>How often the player has seen the coin jar while it was full.</summary>
    public int FullPopuptimes { get; set => UPlayerPrefs.SetInt(PrefKeys.PiggyBankFullPopupTimes, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.PiggyBankFullPopupTimes);

    public int PurchaseCount { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankBuyCount, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PiggyBankBuyCount);
    public int FreeClaimTimes { get; set => CPlayerPrefs.SetInt(PrefKeys.PiggyBankClaimFreeTimes, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PiggyBankClaimFreeTimes);

    /// <summary>When the player last got a full jar for free. After a video, an earlier time is stored, so that the next jar is free sooner.</summary>
    public DateTime ClaimTime { get; set => CPlayerPrefs.SetString(PrefKeys.PiggyBankClaimTime, UPlayerPrefs.ToInvariantString(field = value)); } =
        CUtils.ConvertTime(CUtils.GetStringPlayerPrefs(PrefKeys.PiggyBankClaimTime, ""), DateTime.MinValue);

    public void Initilize()
    {
        // Older versions of the game had another kind of coin jar, and stored this preference. Players who still have it start again with the new jar.
        if (!CPlayerPrefs.HasKey(PrefKeys.ABPurchase)) return;
        CurrencyBalance = CoinsAfterReset;
        Level = 0;
        AccountLevel = 0;
        AccountAnimationLevel = Never;
        IsActive = false;
        CPlayerPrefs.DeleteKey(PrefKeys.ABPurchase);
    }
}
