using System.Numerics;

namespace Quillet.Engine;

public partial class Node
{
    /// <summary>What the node itself is drawn with. Its children have their own.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>How much is seen of the node and all below it.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Which cameras draw it; -1 for the parent's layer.</summary>
    public int Layer { get; set; } = -1;

    /// <summary>Lifts the node and all below it over (or, below 0, under) everything of lower order.</summary>
    public int Order { get; set; }

    /// <summary>Whether the node takes the pointer, so that it doesn't reach what lies behind.</summary>
    public bool Touchable { get; set; }

    /// <summary>Whether the node and all below it can be used. What can't still hides what lies behind.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Whether the pointer falls through the node and all below it.</summary>
    public bool TouchThrough { get; set; }

    /// <summary>Whether the children are cut off at the own rectangle, for the eye and for the pointer.</summary>
    public bool Clip { get; set; }

    /// <summary>The layer after inheritance.</summary>
    public int RealLayer => Layer >= 0 ? Layer : Parent?.RealLayer ?? 0;

    /// <summary>The own alpha and that of all above.</summary>
    public float RealAlpha => Alpha * (Parent?.RealAlpha ?? 1);

    /// <summary>Whether a point around the own pivot belongs to the node; round widgets say it more closely.</summary>
    protected internal virtual bool ContainsPoint(Vec2 local, Vec2 size) => GetRect(size).Contains(local);

    /// <summary>Draws the node itself, below its children. The size is the real one, stretching counted in.</summary>
    protected internal virtual void Draw(Painter to, Vec2 size) { }

    /// <summary>Returns the index of the clip region for the children: the outer one, or a new one inside it.</summary>
    internal virtual int ClipChildren(ClipRegions regions, int outer, in Matrix3x2 matrix, Vec2 size) =>
        Clip ? regions.AddRectangle(outer, GetRect(size), matrix) : outer;
}
