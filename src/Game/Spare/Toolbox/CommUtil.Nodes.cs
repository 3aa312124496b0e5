using System.Numerics;

namespace Quillet.Game;

// Helper methods for positions on the screen.
public static partial class CommUtil
{
    public static bool IsTallScreen() => Stage.Screen.HeightToWidth >= 2;

    /// <summary>Whether a position is on the screen, or at most <paramref name="padding"/> pixels away from it.</summary>
    public static bool IsNearScreen(Vec2 worldPosition, float padding)
    {
        var screen = new Rect(Vec2.Zero, Stage.Screen.Size);
        return screen.Grow(padding).Contains(Stage.UiCamera.ToScreen(worldPosition));
    }

    // ---- positions and nodes ----

    /// <summary>Returns a point beside the middle of the line between two points. Used for curved paths.</summary>
    /// <param name="offset">The distance from the line. Positive values are to the left, seen from the first point.</param>
    public static Vec2 GetMiddlePoint(Vec2 begin, Vec2 end, float offset)
    {
        Vec2 direction = Vector2.Normalize(end - begin);
        return (begin + end) / 2 + new Vec2(-direction.Y, direction.X) * offset;
    }

    public static void SetParentActive(Component component, bool isActive) => component.Node.Parent?.Active = isActive;

    public static void SetVisible(Node node, bool isVisible)
    {
        node.Alpha = isVisible ? 1 : 0;
        node.Interactable = isVisible;
        node.IgnoresPointer = !isVisible;
    }

    public static void DestroyChildren(Node node) => node.DestroyChildren();
}
