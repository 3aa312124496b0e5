namespace Quillet.Game;

/// <summary>
/// The player's coin balance. Every change is saved at once, under two keys. If the two saved numbers differ at the next start, this is reported.
/// </summary>
public sealed class CurrencyData : IData
{
    /// <summary>Raised after coins were added or taken. The argument is their number, which is positive in both cases.</summary>
    public event Action<int>? OnBalanceChanged;

    /// <summary>Raised after coins were taken. The argument is their number.</summary>
    public event Action<int>? OnDeBalanced;

    public int CurrentBalance { get; private set; }

    /// <summary>Coins that the player has received, but that are only added to the balance when their animation has ended.</summary>
    public int PendingBalance { get; private set => UPlayerPrefs.SetInt(PrefKeys.PendingBalance, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.PendingBalance);

    public void Initilize()
    {
        CurrentBalance = CPlayerPrefs.GetInt(PrefKeys.Currency, UPlayerPrefs.GetInt(PrefKeys.NewCurrency, Const.DEFAULT_CURRENCY));
        var secondBalance = UPlayerPrefs.GetInt(PrefKeys.NewCurrency, CurrentBalance);
        if (secondBalance != CurrentBalance) ReportDataManager.CurrencyError($"{CurrentBalance}", $"{secondBalance}");
        // The game was closed during the animation that adds these coins, so they are added now.
        if (PendingBalance > 0) CreditPending(PendingBalance);
    }

    /// <summary>Sets the balance without raising <see cref="OnBalanceChanged"/>. Numbers that are too low or too high are limited.</summary>
    public void SetBalance(int balance)
    {
        CurrentBalance = Math.Clamp(balance, 0, UPlayerPrefs.MaxInt);
        CPlayerPrefs.SetInt(PrefKeys.Currency, CurrentBalance);
        UPlayerPrefs.SetInt(PrefKeys.NewCurrency, CurrentBalance);
        ReportDataManager.ShopRemainCoins(CurrentBalance);
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshGold, CurrentBalance);
    }

    /// <summary>Adds coins to the balance.</summary>
    public void CreditBalance(int coins)
    {
        SetBalance((int)Math.Min((long)CurrentBalance + coins, int.MaxValue));
        OnBalanceChanged?.Invoke(coins);
    }

    /// <summary>
    /// Records coins that will be added to the balance after an animation. If the game is closed before that, they are added at the next start.
    /// </summary>
    public void AddPending(int coins) => PendingBalance += coins;

    /// <summary>
    /// Sets the balance when the player switches to another saved game. Coins that haven't been added yet belong to the old saved game, so they are dropped.
    /// </summary>
    public void ReplaceBalance(int balance)
    {
        PendingBalance = 0;
        SetBalance(balance);
    }

    /// <summary>Adds coins from <see cref="PendingBalance"/> to the balance. Called when their animation has ended.</summary>
    public void CreditPending(int coins)
    {
        var creditedCoins = Math.Min(coins, PendingBalance);
        PendingBalance -= creditedCoins;
        CreditBalance(creditedCoins);
    }

    /// <summary>Takes coins from the balance. If there aren't enough, takes none and returns false.</summary>
    public bool DebitBalance(int coins)
    {
        if (CurrentBalance < coins) return false;
        SetBalance(CurrentBalance - coins);
        OnBalanceChanged?.Invoke(coins);
        OnDeBalanced?.Invoke(coins);
        return true;
    }
}
