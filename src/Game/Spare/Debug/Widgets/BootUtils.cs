namespace Quillet.Game;

/// <summary>Clicks for whoever lets a program play. It is the game's own pointer that moves, so a window does as well as a whole screen.</summary>
public static class BootUtils
{
    /// <summary>In pixels from the lower left corner. False for a place that lies outside.</summary>
    public static bool MoveTo(int x, int y)
    {
        if (x < 0 || y < 0 || x > Stage.Screen.Size.X || y > Stage.Screen.Size.Y) return false;
        Stage.Input.Move((x, y));
        return true;
    }

    public static void LeftClick(int x, int y)
    {
        if (!MoveTo(x, y)) return;
        Stage.Input.Press((x, y));
        Stage.Input.Release((x, y));
    }
}
