using System.Numerics;

namespace Quillet.Engine;

/// <summary>
/// Draws the nodes of its layers. Cameras with a higher <see cref="Node.DrawOrder"/> draw later, and so in front. The pointer ignores what a camera
/// with <see cref="Node.IgnoresPointer"/> draws.
/// </summary>
public class Camera : Node
{
    public Camera(string name = "Camera") : base(name) { }

    /// <summary>The height of the visible area in world units. With 0, the camera shows the whole canvas of the word game.</summary>
    public float ViewHeight { get; set; }

    /// <summary>The layers that the camera draws. Bit 0 stands for layer 0, bit 1 for layer 1, and so on.</summary>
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

    /// <summary>
    /// Converts a world position to a position on the screen, where (0, 0) is the lower left corner and (1, 1) the upper right one.
    /// </summary>
    public Vec2 ToViewport(Vec2 world) => ToScreen(world) / Stage.Screen.Size;

    /// <summary>Whether the camera draws the node's layer. The node may still be outside the visible area.</summary>
    public bool Sees(Node node) => (LayerMask >> node.RealLayer & 1) != 0;

    /// <summary>Draws objects that belong to the camera itself, such as 3D models. The camera's nodes are drawn in front of them.</summary>
    internal virtual void DrawWorld(Painter painter) { }

    protected override void OnActiveChanged(bool isActive)
    {
        if (isActive) Stage.Cameras.Add(this);
        else Stage.Cameras.Remove(this);
    }
}
