namespace Quillet.Game.Postcards;

/// <summary>A pig that hides on a letter. Its word catches it, and it flies to the bar.</summary>
public sealed class GoldPig : Component
{
    private const float Share = 0.8f, Pop = 0.35f, GrowDelay = 0.35f, FlightDelay = 0.7f, Flight = 0.7f;

    /// <summary>A plain one.</summary>
    public static GoldPig Create() => Create(ObjectPool.PlainPigName, new() { Picture = "ui/icon-pig", Anchor = Anchor.Fill });

    public static GoldPig CreateGolden() => Create("Cell_GoldPigs(Clone)",
        new()
        {
            Picture = "ui/node-current", Anchor = Anchor.Fill, Size = (10, 10),
            Children = [new Panel { Picture = "ui/icon-pig", Anchor = Anchor.Fill, Size = (-20, -20), Y = 3 }],
        });

    /// <summary>Hides on a square.</summary>
    /// <param name="delay">Until it pops up there.</param>
    public void SetparentTrans(Node parent, float side, float delay)
    {
        parent.Add(Node);
        (Node.Position, Node.Size, Node.Alpha, Node.Scale, Node.Active) = (Vec2.Zero, Vec2.One * (side * Share), 1, Vec2.Zero, true);
        Node.ScaleTo(1, Pop).Ease(Ease.BackOut).Delay(delay);
    }

    /// <summary>It jumps out and flies to the bar.</summary>
    public IEnumerator<Wait> MoveBeCatched(Node sky, Node target)
    {
        Node.KillTweens();
        Node.SetParent(sky, keepPlace: true);
        Node.ScaleTo(1.5f, Pop).Ease(Ease.BackOut).Delay(GrowDelay);
        yield return Wait.Seconds(FlightDelay);
        Node.ScaleTo(0.9f, Flight).Ease(Ease.QuadIn);
        var middle = CUtils.GetMiddlePoint(Node.WorldPosition, target.WorldPosition, 0.6f);
        yield return Wait.For(Node.FollowPathInWorld([middle, target.WorldPosition], Flight).Ease(Ease.QuadInOut));
    }

    private static GoldPig Create(string name, Panel look)
    {
        var pig = new GoldPig();
        _ = new Node(name) { TouchThrough = true, Children = [look], Components = [pig] };
        return pig;
    }
}
