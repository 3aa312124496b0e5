namespace Quillet.Game;

/// <summary>The player's coins. Every change is stored at once, under two keys. If their values differ at the next start, that is reported.</summary>
public sealed class CurrencyData : IData
{
    /// <summary>Raised after coins were added or taken, with their number. The number is positive in both cases.</summary>
    public event Action<int>? OnBalanceChanged;

    /// <summary>Raised after coins were taken, with their number.</summary>
    public event Action<int>? OnDeBalanced;

    public int CurrentBalance { get; private set; }

    /// <summary>Coins that the player has received but that aren't in the balance yet, since their animation is still running.</summary>
    public int PendingBalance { get; private set => UPlayerPrefs.SetInt(PrefKeys.PendingBalance, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.PendingBalance);

    public void Initilize()
    {
        CurrentBalance = CPlayerPrefs.GetInt(PrefKeys.Currency, UPlayerPrefs.GetInt(PrefKeys.NewCurrency, Const.DEFAULT_CURRENCY));
        var mirror = UPlayerPrefs.GetInt(PrefKeys.NewCurrency, CurrentBalance);
        if (mirror != CurrentBalance) ReportDataManager.CurrencyError($"{CurrentBalance}", $"{mirror}");
        // The game was closed before the animation of these coins had ended.
        if (PendingBalance > 0) CreditPending(PendingBalance);
    }

    /// <summary>Sets the balance without raising <see cref="OnBalanceChanged"/>. It is limited to the range that can be stored.</summary>
    public void SetBalance(int balance)
    {
        CurrentBalance = Math.Clamp(balance, 0, UPlayerPrefs.MaxInt);
        CPlayerPrefs.SetInt(PrefKeys.Currency, CurrentBalance);
        UPlayerPrefs.SetInt(PrefKeys.NewCurrency, CurrentBalance);
        ReportDataManager.ShopRemainCoins(CurrentBalance);
        EventDispatcher.TriggerEvent(GlobalEvents.E_TileGameRefreshGold, CurrentBalance);
    }

    /// <summary>Adds coins.</summary>
    public void CreditBalance(int coins)
    {
        SetBalance((int)Math.Min((long)CurrentBalance + coins, int.MaxValue));
        OnBalanceChanged?.Invoke(coins);
    }

    /// <summary>
    /// Records coins that are added after an animation, with <see cref="CreditPending"/>. If the game is closed before that, they are added at the next
    /// start.
    /// </summary>
    public void AddPending(int coins) => PendingBalance += coins;

    /// <summary>
    /// Replaces the balance by the balance of another saved game. Pending coins are dropped, because they belonged to the previous saved game.
    /// </summary>
    public void ReplaceBalance(int balance)
    {
        PendingBalance = 0;
        SetBalance(balance);
    }

    /// <summary>Moves coins from <see cref="PendingBalance"/> to the balance when their animation has ended.</summary>
    public void CreditPending(int coins)
    {
        var creditedCoins = Math.Min(coins, PendingBalance);
        PendingBalance -= creditedCoins;
        CreditBalance(creditedCoins);
    }

    /// <summary>Takes coins. Returns false and takes none if there aren't enough.</summary>
    public bool DebitBalance(int coins)
    {
        if (CurrentBalance < coins) return false;
        SetBalance(CurrentBalance - coins);
        OnBalanceChanged?.Invoke(coins);
        OnDeBalanced?.Invoke(coins);
        return true;
    }
}
