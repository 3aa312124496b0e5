using System.Numerics;

namespace Quillet.Engine;

/// <summary>
/// Draws the scene tree from its own position and rotation. Cameras of a lower <see cref="Node.DrawOrder"/> are drawn first, so cameras of a higher order
/// appear in front. The pointer only hits what a camera without <see cref="Node.IgnoresPointer"/> draws.
/// </summary>
public class Camera : Node
{
    public Camera(string name = "Camera") : base(name) { }

    /// <summary>The height of the visible area in world units; 0 to fit the word game's canvas.</summary>
    public float ViewHeight { get; set; }

    /// <summary>The layers that are drawn: bit n stands for layer n.</summary>
    public uint LayerMask { get; set; } = 1;

    /// <summary>The height of the visible area in world units.</summary>
    public float RealViewHeight => ViewHeight > 0 ? ViewHeight : Canvas.GetFittedSize(Canvas.WordGameSize, null).Y / Canvas.WordGameUnitsPerWorldUnit;

    private float PixelsPerUnit => Stage.Screen.Size.Y / RealViewHeight;

    /// <summary>Converts world coordinates to pixels on the screen.</summary>
    public Matrix3x2 Projection
    {
        get
        {
            var position = WorldPosition;
            var rotation = WorldRotation == 0 ? Matrix3x2.Identity : Matrix3x2.CreateRotation(-WorldRotation * (MathF.PI / 180));
            return Matrix3x2.CreateTranslation(-position.X, -position.Y) * rotation * Matrix3x2.CreateScale(PixelsPerUnit)
                * Matrix3x2.CreateTranslation(Stage.Screen.Size.X / 2, Stage.Screen.Size.Y / 2);
        }
    }

    public Vec2 ToScreen(Vec2 world) => Vector2.Transform(world, Projection);

    public Vec2 FromScreen(Vec2 screenPosition) =>
        Matrix3x2.Invert(Projection, out var toWorld) ? Vector2.Transform(screenPosition, toWorld) : Vec2.Zero;

    /// <summary>Converts a world position to fractions of the screen's size, from its lower left corner.</summary>
    public Vec2 ToViewport(Vec2 world) => ToScreen(world) / Stage.Screen.Size;

    /// <summary>Whether the camera draws the node's layer. The node may still be outside the visible area.</summary>
    public bool Sees(Node node) => (LayerMask >> node.RealLayer & 1) != 0;

    /// <summary>Draws objects that belong to the camera itself. The nodes of its layers are drawn on top of them afterwards.</summary>
    internal virtual void DrawWorld(Painter painter) { }

    protected override void OnActiveChanged(bool isActive)
    {
        if (isActive) Stage.Cameras.Add(this);
        else Stage.Cameras.Remove(this);
    }
}
