namespace Quillet.Engine;

/// <summary>What the game is shown on. Points on the screen count pixels from the lower left corner.</summary>
public sealed class Screen
{
    public Vec2 Size { get; private set; } = (720, 1280);

    /// <summary>Pixels for each point of the window system: 2 on a high-density screen.</summary>
    public float Density { get; private set; } = 1;

    /// <summary>Height by width: 1.78 on the usual phone, below 1.4 on a tablet, 2 and more on a tall one.</summary>
    public float HeightToWidth => Size.Y / Size.X;

    public event Action? Resized;

    public void Resize(Vec2 size, float density = 1)
    {
        if (size.X < 1 || size.Y < 1 || (size == Size && density == Density)) return;
        Size = size;
        Density = density;
        Listeners.Notify(Resized, static listener => listener());
    }
}
