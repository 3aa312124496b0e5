namespace Quillet.Game;

/// <summary>
/// Shows coins on their way to the balance, from a dialog that it is added to. They are the player's already; the balances
/// only hold back what hasn't landed, or what never flies because the dialog closes.
/// </summary>
public sealed class CoinFlight(int coins) : Component
{
    private const int Pieces = 5;
    private const float Seconds = 0.8f, Rest = 0.3f;

    private static readonly PerStage<int> heldBack = new();

    private int left;

    public static int HeldBack { get => heldBack.Value; private set => heldBack.Value = value; }

    /// <summary>Once, from that node; then what follows, when all have landed.</summary>
    public void Fly(Node from, Action? then = null) => Run(Flight(from, then));

    protected override void OnCreate() => HeldBack += left = coins;

    protected override void OnDestroy() => Land(left);

    private IEnumerator<Wait> Flight(Node from, Action? then)
    {
        if (left > 0)
        {
            var balance = Node.Add(CoinBalance.Make());
            (balance.Anchor, balance.Position, balance.Alpha) = (Anchor.TopRight, CoinBalance.Corner, 0);
            balance.FadeTo(1, 0.15f);
            var aim = balance.Find("CoinPos")!;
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
        then?.Invoke();
    }

    private void Land(int count)
    {
        left -= count;
        HeldBack -= count;
    }
}
