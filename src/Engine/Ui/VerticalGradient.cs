namespace Quillet.Engine;

/// <summary>Colours that flow into each other from above to below, each with the share of the height at which it stands.</summary>
public class VerticalGradient(params (float Down, Color Color)[] stops) : Node
{
    protected internal override void Draw(Painter to, Vec2 size) => to.Gradient(new(-Pivot * size, size), stops);
}
