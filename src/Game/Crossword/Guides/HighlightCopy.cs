namespace Quillet.Game;

/// <summary>Shows something of the screen a second time, in the same place, above the dark of a lesson.</summary>
public sealed class HighlightCopy : Component
{
    private readonly Node original;
    private Node? copy;
    private int look;

    private HighlightCopy(Node original) => this.original = original;

    public static Node Create(Node original) => new("Twin") { TouchThrough = true, Components = [new HighlightCopy(original)] };

    protected override void OnCreate() => Follow();
    protected override void OnLateUpdate() => Follow();

    private void Follow()
    {
        if (!original.ActiveInHierarchy) return;
        if (look != (look = Look()))
        {
            copy?.DestroyNow();
            copy = original.Copy();
            (copy.Anchor, copy.Position, copy.Scale, copy.Rotation, copy.Size, copy.Active) = (Anchor.Center, Vec2.Zero, Vec2.One, 0, original.RealSize, true);
            Node.Add(copy);
        }
        (Node.WorldPosition, Node.WorldScale) = (original.WorldPosition, original.WorldScale);
    }

    /// <summary>Changes when something comes to it, moves on it or leaves it, such as a letter or a coin.</summary>
    private int Look()
    {
        var hash = new HashCode();
        AddBelow(original, ref hash);
        return hash.ToHashCode();
    }

    private static void AddBelow(Node node, ref HashCode hash)
    {
        for (var i = 0; i < node.Children.Count; i++)
        {
            var child = node.Children[i];
            hash.Add((child, child.Active, child.Alpha, child.Position, child.Scale, child.Color));
            if (child is Label label) hash.Add(label.Text);
            AddBelow(child, ref hash);
        }
    }
}
