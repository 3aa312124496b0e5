using System.Numerics;

namespace Quillet.Engine;

// How a node looks: its colour, opacity and order, and whether it reacts to the pointer.
public partial class Node
{
    /// <summary>Tints the node itself. Children aren't affected.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Opacity of the node and everything below it, from 0 to 1.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>
    /// Only cameras whose <see cref="Camera.LayerMask"/> includes this layer draw the node. With -1, the node is on its parent's layer.
    /// </summary>
    public int Layer { get; set; } = -1;

    /// <summary>
    /// Nodes with a higher draw order are in front of nodes with a lower one, wherever they are in the tree. With 0, the node has the draw order of its
    /// parent. Nodes with a negative draw order are behind all nodes without one. A node whose number of pictures changes should also come last in the
    /// tree: without a graphics card, the game would otherwise draw everything again.
    /// </summary>
    public int DrawOrder { get; set; }

    /// <summary>Whether the pointer can hit the node. If so, the node also blocks the pointer for nodes behind it.</summary>
    public bool Touchable { get; set; }

    /// <summary>
    /// Whether the node and everything below it react to the pointer. If this is false, they still block the pointer for nodes behind them.
    /// </summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Whether the pointer ignores the node and everything below it, so that it hits what is behind them.</summary>
    public bool IgnoresPointer { get; set; }

    /// <summary>Whether all nodes below this one are cut off at its edges. The pointer can't hit the parts that are cut off.</summary>
    public bool ClipsChildren { get; set; }

    /// <summary>The node's own layer, or the inherited one.</summary>
    public int RealLayer => Layer >= 0 ? Layer : Parent?.RealLayer ?? 0;

    /// <summary>The node's alpha multiplied by those of all nodes above it.</summary>
    public float RealAlpha => Alpha * (Parent?.RealAlpha ?? 1);

    /// <summary>
    /// Whether a point hits the node. The point is relative to the node's pivot. The base class tests the rectangle; nodes of another shape override
    /// this.
    /// </summary>
    protected internal virtual bool ContainsPoint(Vec2 point, Vec2 size) => GetRect(size).Contains(point);

    /// <summary>Draws the node itself. Its children are drawn afterwards, in front of it.</summary>
    /// <param name="size">The node's <see cref="RealSize"/>.</param>
    protected internal virtual void Draw(Painter painter, Vec2 size) { }

    /// <summary>Returns the index of the clip region for the children. This is the region of the node itself, or a new one inside it.</summary>
    /// <param name="outer">Index of the region to which the node itself is clipped.</param>
    internal virtual int GetChildClipRegion(ClipRegions regions, int outer, in Matrix3x2 matrix, Vec2 size) =>
        ClipsChildren ? regions.AddRectangle(outer, GetRect(size), matrix) : outer;
}
