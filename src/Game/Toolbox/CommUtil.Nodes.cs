using System.Numerics;

namespace Quillet.Game;

public static partial class CommUtil
{
    // Both are asked for a layout that fits the shape of the screen.
    public static bool IsPad() => Stage.Screen.HeightToWidth < 1.4f;
    public static bool IsSpecialScreen() => Stage.Screen.HeightToWidth >= 2;

    /// <summary>Whether the place is on the screen, or no farther outside than that.</summary>
    public static bool IsOutOfScreen(Vec2 pos, float padding) => new Rect(Vec2.Zero, Stage.Screen.Size).Grow(padding).Contains(Stage.UiCamera.ToScreen(pos));

    /// <summary>Half-way, and then so far to the left.</summary>
    public static Vec2 GetMiddlePoint(Vec2 begin, Vec2 end, float delta)
    {
        Vec2 way = Vector2.Normalize(end - begin);
        return (begin + end) / 2 + new Vec2(-way.Y, way.X) * delta;
    }

    public static void SetActive(Component go, bool b) => go.Node.Active = b;
    public static void SetParentActive(Component go, bool b) => go.Node.Parent?.Active = b;
    public static void SetParent2Active(Component go, bool b) => go.Node.Parent?.Parent?.Active = b;

    public static void SetVisible(Node canvasGroup, bool visible) =>
        (canvasGroup.Alpha, canvasGroup.Interactable, canvasGroup.TouchThrough) = (visible ? 1 : 0, visible, !visible);

    public static void DestroyAll(Node transform) => transform.DestroyChildren();
    public static void DestroyAllIm(Node transform) => transform.DestroyChildrenNow();
}
