using System.Numerics;

namespace Quillet.Engine;

public partial class Node
{
    /// <summary>What the node hangs on in its parent.</summary>
    public Anchor Anchor { get; set; } = Anchor.Center;

    /// <summary>The point of the own rectangle that is placed, turned and scaled about, as a fraction.</summary>
    public Vec2 Pivot { get; set; } = Vec2.Half;

    /// <summary>From the anchor to the pivot, in the parent's units.</summary>
    public Vec2 Position { get; set; }

    /// <summary>The own size; with a stretching anchor, what is added to the stretched one.</summary>
    public Vec2 Size { get; set; }

    public float X { get => Position.X; set => Position = new(value, Position.Y); }
    public float Y { get => Position.Y; set => Position = new(Position.X, value); }
    public float Width { get => Size.X; set => Size = new(value, Size.Y); }
    public float Height { get => Size.Y; set => Size = new(Size.X, value); }

    /// <summary>A layout above leaves the node at its own place and keeps no room for it.</summary>
    public bool OutOfLayout { get; set; }

    /// <summary>Degrees, against the clock.</summary>
    public float Rotation { get; set; }
    public Vec2 Scale { get; set; } = Vec2.One;

    /// <summary>
    /// How much larger or smaller the node looks for the moment, about its middle: what a press does to a button.
    /// Its scale stays free for other uses.
    /// </summary>
    protected internal float PressScale { get; set; } = 1;

    /// <summary>How large the rectangle really is, stretching counted in.</summary>
    public Vec2 RealSize
    {
        get
        {
            if (Parent is null || Anchor.Min == Anchor.Max) return Size;
            return Parent.RealSize * (Anchor.Max - Anchor.Min) + Size;
        }
    }

    /// <summary>The rectangle around the own pivot.</summary>
    public Rect Rect => GetRect(RealSize);

    /// <summary>From the parent's pivot to the own one.</summary>
    public Vec2 LocalPosition
    {
        get => Parent is null ? Position : AnchorPoint(Parent.RealSize, Parent.Pivot) + Position;
        set => Position = Parent is null ? value : value - AnchorPoint(Parent.RealSize, Parent.Pivot);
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

    /// <summary>From points around the own pivot to the world.</summary>
    public Matrix3x2 WorldMatrix => Parent is null ? LocalMatrix(Position) : LocalMatrix(LocalPosition) * Parent.WorldMatrix;

    public Vec2 ToWorld(Vec2 local) => Vector2.Transform(local, WorldMatrix);

    public Vec2 ToLocal(Vec2 world) =>
        Matrix3x2.Invert(WorldMatrix, out var back) ? Vector2.Transform(world, back) : Vec2.Zero;

    /// <summary>Changes the pivot and leaves the rectangle where it is.</summary>
    public void MovePivot(Vec2 pivot)
    {
        Vec2 turned = Vector2.TransformNormal((pivot - Pivot) * RealSize, LocalMatrix(Vec2.Zero));
        var local = LocalPosition;
        Pivot = pivot;
        LocalPosition = local + turned;
    }

    internal PunchRestValues PunchRest => field ??= new();

    internal Rect GetRect(Vec2 size) => new(-Pivot * size, size);

    /// <summary>Where the anchor lies from the parent's pivot, for the own pivot.</summary>
    internal Vec2 AnchorPoint(Vec2 parentSize, Vec2 parentPivot)
    {
        var at = Anchor.Min + (Anchor.Max - Anchor.Min) * Pivot;
        return (at - parentPivot) * parentSize;
    }

    internal Matrix3x2 LocalMatrix(Vec2 at)
    {
        if (PressScale != 1) return Matrix3x2.CreateScale(PressScale, Rect.Center) * PlainMatrix(at);
        return PlainMatrix(at);
    }

    private Matrix3x2 PlainMatrix(Vec2 at)
    {
        if (Rotation == 0) return new(Scale.X, 0, 0, Scale.Y, at.X, at.Y);
        var (sin, cos) = MathF.SinCos(Rotation * (MathF.PI / 180));
        return new(cos * Scale.X, sin * Scale.X, -sin * Scale.Y, cos * Scale.Y, at.X, at.Y);
    }
}
