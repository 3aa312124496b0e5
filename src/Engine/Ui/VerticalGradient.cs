namespace Quillet.Engine;

/// <summary>A vertical colour gradient. Each colour comes with its position: 0 at the top, 1 at the bottom.</summary>
public class VerticalGradient(params (float Down, Color Color)[] stops) : Node
{
    protected internal override void Draw(Painter painter, Vec2 size) => painter.DrawGradient(new(-Pivot * size, size), stops);
}
