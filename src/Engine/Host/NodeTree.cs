using System.Text;

namespace Quillet.Engine;

/// <summary>
/// Describes nodes as text, with one line for each active node: its type, name and components, its upper left corner and size in pixels of a
/// screenshot, and what it shows.
/// <code>Button Close [ButtonSound] 430,64 60x60 ui/close</code>
/// </summary>
public static class NodeTree
{
    public static string Describe(Node node)
    {
        var text = new StringBuilder();
        Append(text, node, 0);
        return text.ToString();
    }

    /// <summary>Describes all nodes on the stage.</summary>
    public static string Describe() => Describe(Stage.Root);

    private static void Append(StringBuilder text, Node node, int depth)
    {
        if (!node.ActiveInHierarchy) return;
        var type = node.GetType().Name;
        text.Append(' ', depth * 2).Append(type);
        if (node.Name != type) text.Append(' ').Append(node.Name);
        if (node.Components.Count > 0) text.Append($" [{string.Join(", ", node.Components.Select(static component => component.GetType().Name))}]");
        var bounds = GetBounds(node);
        text.Append($" {bounds.X:0},{bounds.Y:0} {bounds.Width:0}x{bounds.Height:0}");
        if (node.Alpha < 1) text.Append($" alpha {node.Alpha:0.##}");
        if (node is Panel { Picture.Name: { Length: > 0 } picture }) text.Append(' ').Append(picture);
        if (node is Label label) text.Append($" \"{label.Text.ReplaceLineEndings(" ")}\"");
        text.AppendLine();
        foreach (var child in node.Children) Append(text, child, depth + 1);
    }

    /// <summary>Returns the smallest upright rectangle around a node. X and Y are its upper left corner, with Y pointing down.</summary>
    private static Rect GetBounds(Node node)
    {
        var rect = node.Rect;
        Span<Vec2> corners = [(rect.X, rect.Y), (rect.X + rect.Width, rect.Y), (rect.X, rect.Y + rect.Height), (rect.X + rect.Width, rect.Y + rect.Height)];
        var min = new Vec2(float.MaxValue, float.MaxValue);
        var max = new Vec2(float.MinValue, float.MinValue);
        foreach (var corner in corners)
        {
            var point = Picking.LocalToScreen(node, corner);
            min = (Math.Min(min.X, point.X), Math.Min(min.Y, point.Y));
            max = (Math.Max(max.X, point.X), Math.Max(max.Y, point.Y));
        }
        return new(min.X, Stage.Screen.Size.Y - max.Y, max.X - min.X, max.Y - min.Y);
    }
}
