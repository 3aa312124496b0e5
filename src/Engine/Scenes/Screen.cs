namespace Quillet.Engine;

/// <summary>The drawing area of the window. Screen positions are in pixels from its lower left corner.</summary>
public sealed class Screen
{
    /// <summary>The size of the drawing area in pixels.</summary>
    public Vec2 Size { get; private set; } = (720, 1280);

    /// <summary>How many pixels of the screen are one point of the window system: 2 on many high-density screens.</summary>
    public float Density { get; private set; } = 1;

    /// <summary>The height divided by the width: 1.78 for a 16:9 phone, below 1.4 for a tablet, 2 and more for a tall phone.</summary>
    public float HeightToWidth => Size.Y / Size.X;

    public event Action? Resized;

    public void Resize(Vec2 size, float density = 1)
    {
        if (size.X < 1 || size.Y < 1 || (size == Size && density == Density)) return;
        Size = size;
        Density = density;
        EventInvoker.Notify(Resized, static listener => listener());
    }
}
