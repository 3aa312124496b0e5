namespace Quillet.Game;

/// <summary>The player's coins on a dark plate. Coins fly to "CoinPos" on it.</summary>
public sealed class CoinBalance : Component
{
    private const float CountTime = 0.4f;

    private readonly Label number = new("Balance") { TextSize = 34, X = 22, Size = (116, 50), BestFitFrom = 18 };
    private readonly Panel coin = new("CoinPos") { Picture = "ui/icon-coin", Size = (56, 56), Anchor = Anchor.Left, X = 32 };
    private int shown;
    private Tween? counting;

    private static CurrencyData Money => AppFacade.Instance.GetDataManager.CurrencyData;

    public static Node Make()
    {
        var balance = new CoinBalance();
        return new Panel("RubyBalance")
        {
            Picture = "ui/bar", Size = (188, 60),
            Children = [balance.number, balance.coin],
            Components = [balance],
        };
    }

    protected override void OnEnable()
    {
        Money.OnBalanceChanged += OnBalanceChanged;
        Show(Money.CurrentBalance);
    }

    protected override void OnDisable() => Money.OnBalanceChanged -= OnBalanceChanged;

    private void OnBalanceChanged(int by)
    {
        counting?.Kill();
        counting = this.Number(shown, Money.CurrentBalance, CountTime, value => Show((int)MathF.Round(value)));
        coin.KillTweens();
        coin.Scale = Vec2.One;
        coin.PunchScale((0.2f, 0.2f), 0.3f, 2);
    }

    private void Show(int coins)
    {
        shown = coins;
        number.SetNumber(coins, "N0");
    }
}
