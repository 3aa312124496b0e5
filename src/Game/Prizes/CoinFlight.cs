namespace Quillet.Game;

/// <summary>
/// Animates coins that fly from a dialog to the player's balance. The coins were credited before, but the displayed balance leaves them out until they
/// arrive. If the dialog closes earlier, they count as arrived. A click skips the animation.
/// </summary>
/// <param name="coins">The number of coins that the player has received.</param>
public sealed class CoinFlight(int coins) : Component
{
    /// <summary>How many coins the animation shows, however many the player receives.</summary>
    private const int DrawnCoins = 5;

    /// <summary>In seconds.</summary>
    private const float FlightDuration = 0.8f, EndPause = 0.3f;

    private static readonly PerStage<int> HiddenCoinsPerStage = new();

    /// <summary>The coins that haven't arrived yet.</summary>
    private int remainingCoins;

    private bool hasStarted;

    /// <summary>Called at the end of the animation. Null if there is nothing to call, or if that has happened.</summary>
    private Action? callback;

    /// <summary>Creates the animation for the coins among these prizes.</summary>
    public static CoinFlight Create(IEnumerable<Prize> prizes) =>
        new(prizes.Where(static prize => prize.Kind == PrizeKind.Coins).Sum(static prize => prize.Count));

    /// <summary>The coins of all animations that the displayed balance doesn't include yet, although they are credited.</summary>
    public static int HiddenCoins { get => HiddenCoinsPerStage.Value; private set => HiddenCoinsPerStage.Value = value; }

    /// <summary>Starts the animation. If another dialog covers this one, the coins arrive at once.</summary>
    /// <param name="source">The node from which the coins fly.</param>
    /// <param name="onCompleted">Called when all coins have arrived and this dialog is visible.</param>
    public void Fly(Node source, Action? onCompleted = null)
    {
        hasStarted = true;
        callback = onCompleted;
        if (ActiveInHierarchy) StartCoroutine(Animate(source));
        else Arrive(remainingCoins);
    }

    protected override void OnCreate()
    {
        remainingCoins = coins;
        HiddenCoins += coins;
    }

    protected override void OnEnable()
    {
        if (callback is not null) StartCoroutine(EndInNextFrame());
    }

    /// <summary>Called when another dialog covers this one. That dialog may show the balance too, so it has to be complete.</summary>
    protected override void OnDisable()
    {
        if (hasStarted) Arrive(remainingCoins);
    }

    protected override void OnDestroy() => Arrive(remainingCoins);

    private IEnumerator<Wait> EndInNextFrame()
    {
        // The dialog isn't completely open yet when it is enabled.
        yield return Wait.Frame;
        End();
    }

    /// <summary>Lets all coins arrive at once and calls the callback.</summary>
    private void End()
    {
        Arrive(remainingCoins);
        var finishedCallback = callback;
        callback = null;
        finishedCallback?.Invoke();
    }

    private IEnumerator<Wait> Animate(Node source)
    {
        if (callback is not null) Node.Add(new Button { Name = "Tap", Anchor = Anchor.Fill, Click = End });
        if (remainingCoins > 0)
        {
            var target = Node.Find("RubyBalance/CoinPos") ?? ShowBalance();
            After(FlightDuration, () => target.Add(CellEffects.CreatePuff()));
            for (var i = 0; i < DrawnCoins; i++)
            {
                RubyFly.Send(Node, source.WorldPosition, target.WorldPosition, FlightDuration);
                After(FlightDuration, () => Arrive(coins / DrawnCoins));
                yield return Wait.Seconds(0.06f + 0.01f * i);
            }
            yield return Wait.Seconds(FlightDuration);
            Arrive(remainingCoins);
            yield return Wait.Seconds(EndPause);
        }
        End();
    }

    /// <summary>Shows the balance over a dialog that has none. It stays visible for later animations.</summary>
    private Node ShowBalance()
    {
        var balance = Node.Add(CoinBalance.CreateOverlay());
        balance.Alpha = 0;
        balance.FadeTo(1, 0.15f);
        return balance.Find("CoinPos")!;
    }

    /// <summary>Adds coins to the displayed balance.</summary>
    private void Arrive(int count)
    {
        // In a slow frame, the last drawn coin may arrive after all coins have been counted.
        var arriving = Math.Min(count, remainingCoins);
        remainingCoins -= arriving;
        HiddenCoins -= arriving;
    }
}
