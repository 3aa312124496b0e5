namespace Quillet.Game.Postcards;

/// <summary>
/// A pig on a letter of the board, in the levels of the postcard event. A found word catches the pigs on its letters, and they fly to the progress bar.
/// </summary>
public sealed class GoldPig : Component
{
    /// <summary>The pig's size, relative to its square on the board.</summary>
    private const float RelativeSize = 0.8f;

    /// <summary>Durations and delays in seconds.</summary>
    private const float PopDuration = 0.35f, GrowDelay = 0.35f, FlightDelay = 0.7f, FlightDuration = 0.7f;

    /// <summary>Creates an ordinary pig, not a golden one.</summary>
    public static GoldPig Create() =>
        Create(ObjectPool.PlainPigName, new() { Picture = "ui/icon-pig", Anchor = Anchor.Fill });

    public static GoldPig CreateGolden() => Create("Cell_GoldPigs(Clone)",
        new()
        {
            Picture = "ui/node-current", Anchor = Anchor.Fill, Size = (10, 10),
            Children = [new Panel { Picture = "ui/icon-pig", Anchor = Anchor.Fill, Size = (-20, -20), Y = 3 }],
        });

    /// <summary>Puts the pig on a square of the board, where it pops up after a delay.</summary>
    /// <param name="side">The length of the square's sides.</param>
    public void SetparentTrans(Node parent, float side, float delay)
    {
        parent.Add(Node);
        Node.Position = Vec2.Zero;
        Node.Size = Vec2.One * (side * RelativeSize);
        Node.Alpha = 1;
        Node.Scale = Vec2.Zero;
        Node.Active = true;
        Node.ScaleTo(1, PopDuration).Ease(Ease.BackOut).Delay(delay);
    }

    /// <summary>Lets the caught pig jump out of its square and fly to the progress bar.</summary>
    /// <param name="layer">The parent node of the pig during the flight. It is in front of the board.</param>
    /// <param name="target">The node to which the pig flies.</param>
    public IEnumerator<Wait> MoveBeCatched(Node layer, Node target)
    {
        Node.KillTweens();
        Node.SetParent(layer, keepWorldPosition: true);
        Node.ScaleTo(1.5f, PopDuration).Ease(Ease.BackOut).Delay(GrowDelay);
        yield return Wait.Seconds(FlightDelay);
        Node.ScaleTo(0.9f, FlightDuration).Ease(Ease.QuadIn);
        var middle = CUtils.GetMiddlePoint(Node.WorldPosition, target.WorldPosition, 0.6f);
        yield return Wait.For(Node.FollowPathInWorld([middle, target.WorldPosition], FlightDuration).Ease(Ease.QuadInOut));
    }

    private static GoldPig Create(string name, Panel look)
    {
        var pig = new GoldPig();
        _ = new Node(name) { IgnoresPointer = true, Children = [look], Components = [pig] };
        return pig;
    }
}
