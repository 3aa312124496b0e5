namespace Quillet.Game;

/// <summary>Simulates clicks for automated tests. It only moves the game's pointer, not that of the system.</summary>
public static class BootUtils
{
    /// <summary>Moves the pointer. The coordinates are in pixels from the lower left corner. Returns false if they are outside the window.</summary>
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
