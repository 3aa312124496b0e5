namespace Quillet.Game;

/// <summary>Helper methods for layouts that depend on the shape of the screen.</summary>
public static partial class CommUtil
{
    public static bool IsPad() => Stage.Screen.HeightToWidth < 1.4f;
}
