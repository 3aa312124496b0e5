using System.Text;

namespace Quillet.Engine;

/// <summary>
/// What a picture is made of, as text: each node that takes part, with its components, where it stands in the picture (its
/// left upper corner and its size, in pixels), and what it shows.
/// <code>Button Close [ButtonSound] 430,64 60x60 ui/close</code>
/// </summary>
public static class NodeTree
{
    public static string Describe(Node node)
    {
        var text = new StringBuilder();
        Add(text, node, 0);
        return text.ToString();
    }

    /// <summary>All that is on the stage.</summary>
    public static string Describe() => Describe(Stage.World.Parent!);

    private static void Add(StringBuilder text, Node node, int depth)
    {
        if (!node.ActiveInHierarchy) return;
        var type = node.GetType().Name;
        text.Append(' ', depth * 2).Append(type);
        if (node.Name != type) text.Append(' ').Append(node.Name);
        if (node.Components.Count > 0) text.Append($" [{string.Join(", ", node.Components.Select(static part => part.GetType().Name))}]");
        var place = Place(node);
        text.Append($" {place.X:0},{place.Y:0} {place.Width:0}x{place.Height:0}");
        if (node.Alpha < 1) text.Append($" alpha {node.Alpha:0.##}");
        if (node is Panel { Picture.Name: { Length: > 0 } picture }) text.Append(' ').Append(picture);
        if (node is Label label) text.Append($" \"{label.Text.ReplaceLineEndings(" ")}\"");
        text.AppendLine();
        foreach (var child in node.Children) Add(text, child, depth + 1);
    }

    /// <summary>The upright rectangle around it, counted from the picture's left upper corner.</summary>
    private static Rect Place(Node node)
    {
        var rect = node.Rect;
        Span<Vec2> corners = [(rect.X, rect.Y), (rect.X + rect.Width, rect.Y), (rect.X, rect.Y + rect.Height), (rect.X + rect.Width, rect.Y + rect.Height)];
        var (min, max) = (new Vec2(float.MaxValue, float.MaxValue), new Vec2(float.MinValue, float.MinValue));
        foreach (var corner in corners)
        {
            var at = Picking.LocalToScreen(node, corner);
            (min, max) = ((Math.Min(min.X, at.X), Math.Min(min.Y, at.Y)), (Math.Max(max.X, at.X), Math.Max(max.Y, at.Y)));
        }
        return new(min.X, Stage.Screen.Size.Y - max.Y, max.X - min.X, max.Y - min.Y);
    }
}
