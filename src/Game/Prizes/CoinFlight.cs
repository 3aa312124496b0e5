namespace Quillet.Game;

/// <summary>
/// Animates coins that fly from a dialog to the player's coin balance. The coins are credited before the animation, but the displayed balance only
/// includes them once they arrive. A click, or another dialog that covers this one, ends the animation early.
/// </summary>
/// <param name="coins">The number of coins that the player has received.</param>
public sealed class CoinFlight(int coins) : Component
{
    /// <summary>How many coins the animation shows, however many the player receives.</summary>
    private const int FlyingCoins = 5;

    /// <summary>Durations and pauses in seconds.</summary>
    private const float FlightDuration = 0.8f, EndPause = 0.3f;

    /// <summary>The seconds between the first two flying coins, and by how much each following interval is longer.</summary>
    private const float FirstInterval = 0.06f, IntervalGrowth = 0.01f;

    private static readonly PerStage<int> HiddenCoinsPerStage = new();

    /// <summary>The coins that haven't reached the displayed balance yet.</summary>
    private int remainingCoins;

    private bool hasStarted;

    /// <summary>Called once at the end of the animation, then reset to null.</summary>
    private Action? completedCallback;

    /// <summary>The coins of all animations that are credited, but not included in the displayed balance yet.</summary>
    public static int HiddenCoins { get => HiddenCoinsPerStage.Value; private set => HiddenCoinsPerStage.Value = value; }

    /// <summary>Creates the animation for the coins among these prizes.</summary>
    public static CoinFlight Create(IEnumerable<Prize> prizes) =>
        new(prizes.Where(static prize => prize.Kind == PrizeKind.Coins).Sum(static prize => prize.Count));

    /// <summary>Starts the animation. If another dialog covers this one, the coins arrive at once.</summary>
    /// <param name="source">The node from which the coins fly.</param>
    /// <param name="onCompleted">Called when all coins have arrived and this dialog is visible.</param>
    public void Fly(Node source, Action? onCompleted = null)
    {
        hasStarted = true;
        completedCallback = onCompleted;
        if (ActiveInHierarchy) StartCoroutine(Animate(source));
        else AddToShownBalance(remainingCoins);
    }

    protected override void OnCreate()
    {
        remainingCoins = coins;
        HiddenCoins += coins;
    }

    protected override void OnEnable()
    {
        if (completedCallback is not null) StartCoroutine(FinishInNextFrame());
    }

    /// <summary>Called when another dialog covers this one. That dialog may show the balance too, so it has to be complete.</summary>
    protected override void OnDisable()
    {
        if (hasStarted) AddToShownBalance(remainingCoins);
    }

    protected override void OnDestroy() => AddToShownBalance(remainingCoins);

    private IEnumerator<Wait> Animate(Node source)
    {
        if (completedCallback is not null) Node.Add(new Button { Name = "Tap", Anchor = Anchor.Fill, Click = Finish });
        if (remainingCoins > 0)
        {
            var target = Node.Find("RubyBalance/CoinPos") ?? ShowBalance();
            After(FlightDuration, () => target.Add(CellEffects.CreatePuff()));
            for (var i = 0; i < FlyingCoins; i++)
            {
                RubyFly.Send(Node, source.WorldPosition, target.WorldPosition, FlightDuration);
                After(FlightDuration, () => AddToShownBalance(coins / FlyingCoins));
                yield return Wait.Seconds(FirstInterval + IntervalGrowth * i);
            }
            yield return Wait.Seconds(FlightDuration);
            AddToShownBalance(remainingCoins);
            yield return Wait.Seconds(EndPause);
        }
        Finish();
    }

    /// <summary>Adds the coin balance to a dialog that doesn't show one. The balance stays visible for later animations.</summary>
    private Node ShowBalance()
    {
        var balance = Node.Add(CoinBalance.CreateOverlay());
        balance.Alpha = 0;
        balance.FadeTo(1, 0.15f);
        return balance.Find("CoinPos")!;
    }

    private IEnumerator<Wait> FinishInNextFrame()
    {
        // The dialog isn't completely open yet when it is enabled.
        yield return Wait.Frame;
        Finish();
    }

    /// <summary>Lets all remaining coins arrive at once and calls the callback.</summary>
    private void Finish()
    {
        AddToShownBalance(remainingCoins);
        var callback = completedCallback;
        completedCallback = null;
        callback?.Invoke();
    }

    private void AddToShownBalance(int count)
    {
        // In a slow frame, the last flying coin may arrive after all coins have been counted.
        var arrivingCoins = Math.Min(count, remainingCoins);
        remainingCoins -= arrivingCoins;
        HiddenCoins -= arrivingCoins;
    }
}
