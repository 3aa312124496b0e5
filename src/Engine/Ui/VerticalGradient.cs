namespace Quillet.Engine;

/// <summary>A vertical colour gradient. Each colour has a position from 0 (top) to 1 (bottom).</summary>
public class VerticalGradient(params (float Down, Color Color)[] stops) : Node
{
    protected internal override void Draw(Painter painter, Vec2 size) => painter.DrawGradient(new(-Pivot * size, size), stops);
}
