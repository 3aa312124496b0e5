using System.Numerics;

namespace Quillet.Engine;

/// <summary>
/// Draws the chosen layers of the world, seen from where it stands. Lower orders are drawn first. While the pointer falls
/// through a camera, it finds nothing that only this one sees.
/// </summary>
public class Camera : Node
{
    public Camera(string name = "Camera") : base(name) { }

    /// <summary>How many world units fit into the screen's height; 0 for as many as the word game's canvas needs.</summary>
    public float ViewHeight { get; set; }

    /// <summary>A bit for each layer that is drawn.</summary>
    public uint LayerMask { get; set; } = 1;

    public float RealViewHeight => ViewHeight > 0 ? ViewHeight : Canvas.GetFittedSize(Canvas.WordGameSize, null).Y / Canvas.WordGameUnitsPerWorldUnit;

    private float PixelsPerUnit => Stage.Screen.Size.Y / RealViewHeight;

    /// <summary>From the world to the screen.</summary>
    public Matrix3x2 Projection
    {
        get
        {
            var at = WorldPosition;
            var turn = WorldRotation == 0 ? Matrix3x2.Identity : Matrix3x2.CreateRotation(-WorldRotation * (MathF.PI / 180));
            return Matrix3x2.CreateTranslation(-at.X, -at.Y) * turn * Matrix3x2.CreateScale(PixelsPerUnit)
                * Matrix3x2.CreateTranslation(Stage.Screen.Size.X / 2, Stage.Screen.Size.Y / 2);
        }
    }

    public Vec2 ToScreen(Vec2 world) => Vector2.Transform(world, Projection);

    public Vec2 FromScreen(Vec2 screen) =>
        Matrix3x2.Invert(Projection, out var back) ? Vector2.Transform(screen, back) : Vec2.Zero;

    /// <summary>As fractions of the screen from its lower left corner.</summary>
    public Vec2 ToViewport(Vec2 world) => ToScreen(world) / Stage.Screen.Size;

    public bool Sees(Node node) => (LayerMask >> node.RealLayer & 1) != 0;

    /// <summary>Draws what this camera alone sees, below the nodes of its layers.</summary>
    internal virtual void DrawWorld(Painter to) { }

    protected override void OnActiveChanged(bool alive)
    {
        if (alive) Stage.Cameras.Add(this);
        else Stage.Cameras.Remove(this);
    }
}
