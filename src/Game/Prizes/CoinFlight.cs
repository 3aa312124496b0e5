namespace Quillet.Game;

/// <summary>
/// Animates coins that fly from a dialog to the player's balance. The coins have been added to the balance before; until they arrive, they are
/// subtracted from the number that is shown. If the dialog closes earlier, they count as arrived. A click skips the animation.
/// </summary>
public sealed class CoinFlight(int coins) : Component
{
    /// <summary>The number of coins that are drawn, however many the player receives.</summary>
    private const int DrawnCoins = 5;
    private const float FlightTime = 0.8f, EndPause = 0.3f;

    private static readonly PerStage<int> HiddenCoinsPerStage = new();

    private int remainingCoins;
    private bool hasStarted;
    private Action? callback;

    /// <summary>Creates the animation for the coins among some prizes, which the player hasn't seen yet.</summary>
    public static CoinFlight Create(IEnumerable<Prize> prizes) =>
        new(prizes.Where(static prize => prize.Kind == PrizeKind.Coins).Sum(static prize => prize.Count));

    /// <summary>Coins that belong to the player already but that the balance on the screen doesn't include yet.</summary>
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
            After(FlightTime, () => target.Add(CellEffects.CreatePuff()));
            for (var i = 0; i < DrawnCoins; i++)
            {
                RubyFly.Send(Node, source.WorldPosition, target.WorldPosition, FlightTime);
                After(FlightTime, () => Arrive(coins / DrawnCoins));
                yield return Wait.Seconds(0.06f + 0.01f * i);
            }
            yield return Wait.Seconds(FlightTime);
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

    private void Arrive(int count)
    {
        // In a slow frame, the last drawn coin may arrive after all coins have been counted.
        var arriving = Math.Min(count, remainingCoins);
        remainingCoins -= arriving;
        HiddenCoins -= arriving;
    }
}
