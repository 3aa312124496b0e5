namespace Quillet.Game;

/// <summary>The player's coins. Every change is stored at once, in both stores.</summary>
public sealed class CurrencyData : IData
{
    /// <summary>The amount, whether it was paid in or out.</summary>
    public event Action<int>? OnBalanceChanged;
    /// <summary>The amount that was paid out.</summary>
    public event Action<int>? OnDeBalanced;

    public int CurrentBalance { get; private set; }

    public void Initilize()
    {
        CurrentBalance = CPlayerPrefs.GetInt(PrefKeys.Currency, Const.DEFAULT_CURRENCY);
        var mirror = UPlayerPrefs.GetInt(PrefKeys.NewCurrency, CurrentBalance);
        if (mirror != CurrentBalance) ReportDataManager.CurrencyError($"{CurrentBalance}", $"{mirror}");
    }

    public void SetBalance(int value)
    {
        CurrentBalance = value;
        CPlayerPrefs.SetInt(PrefKeys.Currency, value);
        UPlayerPrefs.SetInt(PrefKeys.NewCurrency, value);
        ReportDataManager.ShopRemainCoins(value);
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshGold, value);
    }

    public void CreditBalance(int value)
    {
        SetBalance(CurrentBalance + value);
        OnBalanceChanged?.Invoke(value);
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
