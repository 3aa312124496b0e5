namespace Quillet.Engine;

/// <summary>A rectangle, given by its lower left corner and its size. y points up.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public Rect(Vec2 min, Vec2 size) : this(min.X, min.Y, size.X, size.Y) { }

    public Vec2 Min => new(X, Y);
    public Vec2 Max => new(X + Width, Y + Height);
    public Vec2 Size => new(Width, Height);
    public Vec2 Center => new(X + Width / 2, Y + Height / 2);

    public bool Contains(Vec2 point) => point.X >= X && point.Y >= Y && point.X <= X + Width && point.Y <= Y + Height;

    /// <summary>Returns the rectangle with all four edges moved outwards by a distance.</summary>
    public Rect Grow(float distance) => new(X - distance, Y - distance, Width + 2 * distance, Height + 2 * distance);
}
