namespace Quillet.Game;

/// <summary>Flowers that can fly over the board of the daily puzzle.</summary>
public sealed class FlyFlowerPool : Component
{
    /// <summary>Flowers that were created in advance.</summary>
    public Queue<Node> flyFlowerList { get; init; } = new();

    /// <summary>Creates a flower when the list is empty.</summary>
    public required Func<Node> flyFlowerListPrefab { get; init; }

    public Node GetFlyFlower() => flyFlowerList.TryDequeue(out var flower) ? flower : flyFlowerListPrefab();
}

/// <summary>Lets a flower disappear.</summary>
public sealed class flyFlower : Component
{
    private const float Duration = 0.5f;

    public void SelfDestroy()
    {
        Node.ScaleTo(0.4f, Duration);
        Node.FadeTo(0, Duration).Then(Node.Destroy);
    }
}
