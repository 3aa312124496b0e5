namespace Quillet.Game;

/// <summary>Shows something of the screen a second time, in the same place, above the dark of a lesson.</summary>
public sealed class Twin : Component
{
    private readonly Node original;
    private Node? copy;
    private int parts = -1;

    private Twin(Node original) => this.original = original;

    public static Node Of(Node original) => new("Twin") { TouchThrough = true, Components = [new Twin(original)] };

    protected override void OnCreate() => Follow();
    protected override void OnLateStep() => Follow();

    private void Follow()
    {
        if (!original.Alive) return;
        // Something came to it or left it, such as a coin.
        if (parts != original.Children.Count)
        {
            copy?.DestroyNow();
            copy = original.Copy();
            (copy.Anchor, copy.Position, copy.Scale, copy.Rotation, copy.Size, copy.Active) = (Anchor.Center, Vec2.Zero, Vec2.One, 0, original.RealSize, true);
            Node.Add(copy);
            parts = original.Children.Count;
        }
        (Node.WorldPosition, Node.WorldScale) = (original.WorldPosition, original.WorldScale);
    }
}
