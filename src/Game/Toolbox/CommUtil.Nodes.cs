using System.Numerics;

namespace Quillet.Game;

public static partial class CommUtil
{
    // The shape of the screen, for layouts that depend on it.
    public static bool IsPad() => Stage.Screen.HeightToWidth < 1.4f;
    public static bool IsTallScreen() => Stage.Screen.HeightToWidth >= 2;

    /// <summary>Returns true if the position is on the screen or at most <paramref name="padding"/> pixels outside, despite the name.</summary>
    public static bool IsNearScreen(Vec2 pos, float padding) => new Rect(Vec2.Zero, Stage.Screen.Size).Grow(padding).Contains(Stage.UiCamera.ToScreen(pos));

    /// <summary>Returns the middle between two points, moved by <paramref name="delta"/> to the left of the direction from the first to the second.</summary>
    public static Vec2 GetMiddlePoint(Vec2 begin, Vec2 end, float delta)
    {
        Vec2 direction = Vector2.Normalize(end - begin);
        return (begin + end) / 2 + new Vec2(-direction.Y, direction.X) * delta;
    }

    public static void SetActive(Component go, bool b) => go.Node.Active = b;
    public static void SetParentActive(Component go, bool b) => go.Node.Parent?.Active = b;
    public static void SetGrandparentActive(Component go, bool b) => go.Node.Parent?.Parent?.Active = b;

    public static void SetVisible(Node canvasGroup, bool visible)
    {
        canvasGroup.Alpha = visible ? 1 : 0;
        canvasGroup.Interactable = visible;
        canvasGroup.IgnoresPointer = !visible;
    }

    public static void DestroyChildren(Node transform) => transform.DestroyChildren();
    public static void DestroyChildrenNow(Node transform) => transform.DestroyChildrenNow();
}
