using System.Numerics;

namespace Quillet.Engine;

// Where a node is: its position, size, rotation and scale, and the conversion between its coordinates and those of the world.
public partial class Node
{
    /// <summary>The point or area of the parent's rectangle to which the node is attached.</summary>
    public Anchor Anchor { get; set; } = Anchor.Center;

    /// <summary>
    /// The point of the node that lies at <see cref="Position"/>, as a fraction of the node's size. The node rotates and scales around this point.
    /// </summary>
    public Vec2 Pivot { get; set; } = Vec2.Half;

    /// <summary>The distance from the anchor to the pivot, in units of the parent.</summary>
    public Vec2 Position { get; set; }

    /// <summary>The node's size. If the anchor stretches the node, this is added to the stretched size; see <see cref="RealSize"/>.</summary>
    public Vec2 Size { get; set; }

    public float X { get => Position.X; set => Position = new(value, Position.Y); }
    public float Y { get => Position.Y; set => Position = new(Position.X, value); }
    public float Width { get => Size.X; set => Size = new(value, Size.Y); }
    public float Height { get => Size.Y; set => Size = new(Size.X, value); }

    /// <summary>Whether a layout ignores this node, so that it neither moves the node nor reserves space for it.</summary>
    public bool IgnoresLayout { get; set; }

    /// <summary>The rotation in degrees, anticlockwise.</summary>
    public float Rotation { get; set; }

    public Vec2 Scale { get; set; } = Vec2.One;

    /// <summary>
    /// A second scale, with which buttons shrink around their centre while they are pressed. <see cref="Scale"/> can be animated at the same time.
    /// </summary>
    protected internal float PressScale { get; set; } = 1;

    /// <summary>The real size of the node, including what a stretching anchor adds.</summary>
    public Vec2 RealSize => Parent is null || !IsStretched ? Size : GetRealSize(Parent.RealSize);

    private bool IsStretched => Anchor.Min != Anchor.Max;

    /// <summary>The node's rectangle, relative to its pivot.</summary>
    public Rect Rect => GetRect(RealSize);

    /// <summary>The position of this node's pivot, relative to the parent's pivot.</summary>
    public Vec2 LocalPosition
    {
        get => Parent is null ? Position : GetAnchorPoint(Parent.RealSize, Parent.Pivot) + Position;
        set => Position = Parent is null ? value : value - GetAnchorPoint(Parent.RealSize, Parent.Pivot);
    }

    public Vec2 WorldPosition
    {
        get => Parent is null ? Position : Parent.ToWorld(LocalPosition);
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Vec2 WorldScale
    {
        get => Parent is null ? Scale : Parent.WorldScale * Scale;
        set => Scale = Parent is null ? value : value / Parent.WorldScale;
    }

    public float WorldRotation
    {
        get => Parent is null ? Rotation : Parent.WorldRotation + Rotation;
        set => Rotation = Parent is null ? value : value - Parent.WorldRotation;
    }

    /// <summary>Converts points relative to this node's pivot to world coordinates.</summary>
    public Matrix3x2 WorldMatrix => Parent is null ? GetLocalMatrix(Position) : GetLocalMatrix(LocalPosition) * Parent.WorldMatrix;

    public Vec2 ToWorld(Vec2 local) => Vector2.Transform(local, WorldMatrix);

    /// <summary>Converts a world position to one that is relative to this node's pivot. Returns zero if the node has a scale of 0.</summary>
    public Vec2 ToLocal(Vec2 world) =>
        Matrix3x2.Invert(WorldMatrix, out var toLocal) ? Vector2.Transform(world, toLocal) : Vec2.Zero;

    /// <summary>Changes the pivot without moving the node on the screen.</summary>
    public void MovePivot(Vec2 pivot)
    {
        Vec2 offset = Vector2.TransformNormal((pivot - Pivot) * RealSize, GetLocalMatrix(Vec2.Zero));
        var oldPosition = LocalPosition;
        Pivot = pivot;
        LocalPosition = oldPosition + offset;
    }

    /// <summary>Where the node returns to after a punch animation, such as <see cref="PunchExtensions.PunchPosition"/>.</summary>
    internal PunchRestValues PunchRest => field ??= new();

    internal Rect GetRect(Vec2 size) => new(-Pivot * size, size);

    /// <summary>
    /// Returns <see cref="RealSize"/> for a parent of the given size. This is faster than <see cref="RealSize"/>, which must ask all nodes above.
    /// </summary>
    internal Vec2 GetRealSize(Vec2 parentSize) => IsStretched ? parentSize * (Anchor.Max - Anchor.Min) + Size : Size;

    /// <summary>
    /// Returns the point from which <see cref="Position"/> is measured, relative to the parent's pivot. In a stretched node, this point depends on
    /// the node's own pivot.
    /// </summary>
    internal Vec2 GetAnchorPoint(Vec2 parentSize, Vec2 parentPivot)
    {
        var fraction = Anchor.Min + (Anchor.Max - Anchor.Min) * Pivot;
        return (fraction - parentPivot) * parentSize;
    }

    /// <summary>
    /// Returns a matrix that converts points from this node's coordinates to those of its parent. Both are relative to the node's pivot.
    /// </summary>
    /// <param name="position">The node's <see cref="LocalPosition"/>.</param>
    internal Matrix3x2 GetLocalMatrix(Vec2 position)
    {
        var matrix = GetMatrixWithoutPress(position);
        return PressScale == 1 ? matrix : Matrix3x2.CreateScale(PressScale, Rect.Center) * matrix;
    }

    private Matrix3x2 GetMatrixWithoutPress(Vec2 position)
    {
        if (Rotation == 0) return new(Scale.X, 0, 0, Scale.Y, position.X, position.Y);
        var (sin, cos) = MathF.SinCos(Rotation * (MathF.PI / 180));
        return new(cos * Scale.X, sin * Scale.X, -sin * Scale.Y, cos * Scale.Y, position.X, position.Y);
    }
}
