namespace Quillet.Game;

/// <summary>The player's coins. Every change is stored at once, in both stores.</summary>
public sealed class CurrencyData : IData
{
    /// <summary>The amount, whether it was paid in or out.</summary>
    public event Action<int>? OnBalanceChanged;
    /// <summary>The amount that was paid out.</summary>
    public event Action<int>? OnDeBalanced;

    public int CurrentBalance { get; private set; }

    /// <summary>Coins that are the player's already but still fly to the balance.</summary>
    public int PendingBalance { get; private set => UPlayerPrefs.SetInt(PrefKeys.PendingBalance, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.PendingBalance);

    public void Initilize()
    {
        CurrentBalance = CPlayerPrefs.GetInt(PrefKeys.Currency, UPlayerPrefs.GetInt(PrefKeys.NewCurrency, Const.DEFAULT_CURRENCY));
        var mirror = UPlayerPrefs.GetInt(PrefKeys.NewCurrency, CurrentBalance);
        if (mirror != CurrentBalance) ReportDataManager.CurrencyError($"{CurrentBalance}", $"{mirror}");
        // The game ended before they had landed.
        if (PendingBalance > 0) CreditPending(PendingBalance);
    }

    /// <summary>More than the store gives back there can't be, nor less than nothing.</summary>
    public void SetBalance(int value)
    {
        CurrentBalance = value = Math.Clamp(value, 0, UPlayerPrefs.MaxInt);
        CPlayerPrefs.SetInt(PrefKeys.Currency, value);
        UPlayerPrefs.SetInt(PrefKeys.NewCurrency, value);
        ReportDataManager.ShopRemainCoins(value);
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshGold, value);
    }

    public void CreditBalance(int value)
    {
        SetBalance((int)Math.Min((long)CurrentBalance + value, int.MaxValue));
        OnBalanceChanged?.Invoke(value);
    }

    /// <summary>Promises coins that are shown on their way first. Whatever becomes of that way, they will be paid.</summary>
    public void AddPending(int value) => PendingBalance += value;

    /// <summary>Another purse takes the place of this one. What still flies here belonged to the old one.</summary>
    public void ReplaceBalance(int value)
    {
        PendingBalance = 0;
        SetBalance(value);
    }

    /// <summary>They have landed.</summary>
    public void CreditPending(int value)
    {
        value = Math.Min(value, PendingBalance);
        PendingBalance -= value;
        CreditBalance(value);
    }

    /// <summary>Answers false, and takes nothing, when there are too few coins.</summary>
    public bool DebitBalance(int value)
    {
        if (CurrentBalance < value) return false;
        SetBalance(CurrentBalance - value);
        OnBalanceChanged?.Invoke(value);
        OnDeBalanced?.Invoke(value);
        return true;
    }
}
