namespace Quillet.Game;

/// <summary>
/// Animates coins that fly from a dialog to the displayed coin balance. The player already owns the coins, but the displayed number only grows when they
/// arrive. A click, or another dialog on top, ends the animation early.
/// </summary>
/// <param name="coins">The number of coins that the player has received.</param>
public sealed class CoinFlight(int coins) : Component
{
    /// <summary>The number of flying coins. It is the same for all amounts.</summary>
    private const int FlyingCoins = 5;

    // All times are in seconds.
    private const float FlightDuration = 0.8f;
    private const float EndPause = 0.3f;

    /// <summary>The time between the first two flying coins. Each following interval is longer by <see cref="IntervalGrowth"/>.</summary>
    private const float FirstInterval = 0.06f;

    private const float IntervalGrowth = 0.01f;

    private static readonly PerStage<int> HiddenCoinsPerStage = new();

    /// <summary>The number of coins of this animation that haven't arrived yet.</summary>
    private int remainingCoins;

    private bool hasStarted;

    /// <summary>Called once, when the animation has ended. Null before the animation starts, and after the call.</summary>
    private Action? completedCallback;

    /// <summary>The number of coins that haven't arrived yet. The player owns them, but the displayed balance doesn't include them.</summary>
    public static int HiddenCoins { get => HiddenCoinsPerStage.Value; private set => HiddenCoinsPerStage.Value = value; }

    /// <summary>Creates an animation for the coins among the prizes. Other prizes are ignored.</summary>
    public static CoinFlight Create(IEnumerable<Prize> prizes) =>
        new(prizes.Where(static prize => prize.Kind == PrizeKind.Coins).Sum(static prize => prize.Count));

    protected override void OnCreate()
    {
        remainingCoins = coins;
        HiddenCoins += coins;
    }

    /// <summary>Starts the animation. If another dialog opens on top, all coins arrive at once.</summary>
    /// <param name="source">The node from which the coins fly.</param>
    /// <param name="onCompleted">Called when all coins have arrived and no other dialog is on top.</param>
    public void Fly(Node source, Action? onCompleted = null)
    {
        hasStarted = true;
        completedCallback = onCompleted;
        if (ActiveInHierarchy) StartCoroutine(Animate(source));
        else ShowAllCoins();
    }

    private IEnumerator<Wait> Animate(Node source)
    {
        // A click ends the animation early and calls the callback.
        if (completedCallback is not null) Node.Add(new Button { Name = "Tap", Anchor = Anchor.Fill, Click = Finish });
        if (remainingCoins > 0) yield return Wait.For(SendCoins(source));
        Finish();
    }

    private IEnumerator<Wait> SendCoins(Node source)
    {
        var target = Node.Find($"RubyBalance/{CoinBalance.CoinName}") ?? AddBalance().Find(CoinBalance.CoinName)!;
        After(FlightDuration, () => target.Add(CellEffects.CreatePuff()));
        for (var i = 0; i < FlyingCoins; i++)
        {
            RubyFly.Send(Node, source.WorldPosition, target.WorldPosition, FlightDuration);
            After(FlightDuration, () => ShowCoins(coins / FlyingCoins));
            yield return Wait.Seconds(FirstInterval + IntervalGrowth * i);
        }
        yield return Wait.Seconds(FlightDuration);
        ShowAllCoins();
        yield return Wait.Seconds(EndPause);
    }

    /// <summary>Adds a coin balance to a dialog that has none. It stays visible after the animation.</summary>
    private Node AddBalance()
    {
        var balance = Node.Add(CoinBalance.CreateOverlay());
        balance.Alpha = 0;
        balance.FadeTo(1, 0.15f);
        return balance;
    }

    /// <summary>Shows all coins in the balance and calls the callback.</summary>
    private void Finish()
    {
        ShowAllCoins();
        var callback = completedCallback;
        completedCallback = null;
        callback?.Invoke();
    }

    // ---- interruptions by another dialog ----

    /// <summary>Called when another dialog opens on top. It may show the coin balance too, so all flying coins arrive at once.</summary>
    protected override void OnDisable()
    {
        if (hasStarted) ShowAllCoins();
    }

    /// <summary>Called when the other dialog has closed. The interrupted animation doesn't continue, but its callback is still due.</summary>
    protected override void OnEnable()
    {
        if (completedCallback is not null) StartCoroutine(FinishInNextFrame());
    }

    protected override void OnDestroy() => ShowAllCoins();

    private IEnumerator<Wait> FinishInNextFrame()
    {
        // Waits for a frame, because the dialog has only just been enabled and isn't completely open yet.
        yield return Wait.Frame;
        Finish();
    }

    // ---- the displayed balance ----

    private void ShowAllCoins() => ShowCoins(remainingCoins);

    /// <summary>Adds coins to the displayed balance, but never more than the remaining ones.</summary>
    private void ShowCoins(int count)
    {
        // After a slow frame, the last flying coin can arrive when all coins are already counted.
        var arrivingCoins = Math.Min(count, remainingCoins);
        remainingCoins -= arrivingCoins;
        HiddenCoins -= arrivingCoins;
    }
}
