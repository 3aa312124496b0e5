namespace Quillet.Game;

/// <summary>
/// Shows a copy of a node above the dark layer of a tutorial. The copy moves with the original, and is replaced when the original's children change.
/// </summary>
public sealed class HighlightCopy : Component
{
    private readonly Node original;
    private Node? copy;
    private int contentHash;

    private HighlightCopy(Node original) => this.original = original;

    public static Node Create(Node original) => new("Twin")
    {
        IgnoresPointer = true, Components = [new HighlightCopy(original)],
    };

    protected override void OnCreate() => Follow();
    protected override void OnLateUpdate() => Follow();

    private void Follow()
    {
        if (!original.ActiveInHierarchy) return;
        var newHash = GetContentHash();
        if (newHash != contentHash)
        {
            contentHash = newHash;
            ReplaceCopy();
        }
        Node.WorldPosition = original.WorldPosition;
        Node.WorldScale = original.WorldScale;
    }

    private void ReplaceCopy()
    {
        copy?.DestroyNow();
        copy = original.Copy();
        copy.Anchor = Anchor.Center;
        copy.Position = Vec2.Zero;
        copy.Scale = Vec2.One;
        copy.Rotation = 0;
        copy.Size = original.RealSize;
        copy.Active = true;
        Node.Add(copy);
    }

    /// <summary>Returns a hash of the original's children. It changes when, for example, a letter or a coin appears, moves or disappears.</summary>
    private int GetContentHash()
    {
        var hash = new HashCode();
        AddChildren(original, ref hash);
        return hash.ToHashCode();
    }

    private static void AddChildren(Node node, ref HashCode hash)
    {
        for (var i = 0; i < node.Children.Count; i++)
        {
            var child = node.Children[i];
            hash.Add((child, child.Active, child.Alpha, child.Position, child.Scale, child.Color));
            if (child is Label label) hash.Add(label.Text);
            AddChildren(child, ref hash);
        }
    }
}
