namespace Quillet.Game;

/// <summary>
/// Shows coins on their way to the balance, from a dialog that it is added to. They are the player's already; the balances
/// only hold back what hasn't landed, or what never flies because the dialog closes. Whoever waits for them can tap.
/// </summary>
public sealed class CoinFlight(int coins) : Component
{
    private const int Pieces = 5;
    private const float Seconds = 0.8f, Rest = 0.3f;

    private static readonly PerStage<int> heldBack = new();

    private int left;
    private bool flies;
    private Action? next;

    /// <summary>Of prizes that nobody has seen yet: until it is destroyed, no balance tells of them.</summary>
    public static CoinFlight For(IEnumerable<Prize> prizes) =>
        new(prizes.Where(static prize => prize.Kind == PrizeKind.Coins).Sum(static prize => prize.Count));

    public static int HiddenCoins { get => heldBack.Value; private set => heldBack.Value = value; }

    /// <summary>Once, from that node; then what follows, when all have landed. Under another dialog they land, and it follows once this one is back.</summary>
    public void Fly(Node from, Action? then = null)
    {
        (flies, next) = (true, then);
        if (ActiveInHierarchy) StartCoroutine(Flight(from));
        else Land(left);
    }

    protected override void OnCreate() => HiddenCoins += left = coins;

    protected override void OnEnable()
    {
        if (next is not null) StartCoroutine(GoOn());
    }

    /// <summary>Another dialog covers this one, and may show the balance too.</summary>
    protected override void OnDisable()
    {
        if (flies) Land(left);
    }

    protected override void OnDestroy() => Land(left);

    private IEnumerator<Wait> GoOn()
    {
        // The dialog is only being shown.
        yield return Wait.Frame;
        End();
    }

    private void End()
    {
        Land(left);
        var then = next;
        next = null;
        then?.Invoke();
    }

    private IEnumerator<Wait> Flight(Node from)
    {
        if (next is not null) Node.Add(new Button { Name = "Tap", Anchor = Anchor.Fill, Click = End });
        if (left > 0)
        {
            var aim = Node.Find("RubyBalance/CoinPos") ?? ShowPurse();
            After(Seconds, () => aim.Add(CellEffects.CreatePuff()));
            for (var i = 0; i < Pieces; i++)
            {
                RubyFly.Send(Node, from.WorldPosition, aim.WorldPosition, Seconds);
                After(Seconds, () => Land(coins / Pieces));
                yield return Wait.Seconds(0.06f + 0.01f * i);
            }
            yield return Wait.Seconds(Seconds);
            Land(left);
            yield return Wait.Seconds(Rest);
        }
        End();
    }

    /// <summary>It stays for what flies there next.</summary>
    private Node ShowPurse()
    {
        var balance = Node.Add(CoinBalance.CreateOverlay());
        balance.Alpha = 0;
        balance.FadeTo(1, 0.15f);
        return balance.Find("CoinPos")!;
    }

    private void Land(int count)
    {
        // In a slow frame the last piece may come after all have been counted.
        count = Math.Min(count, left);
        left -= count;
        HiddenCoins -= count;
    }
}
