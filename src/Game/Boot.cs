namespace Quillet.Game;

/// <summary>Sets the game going on an open stage.</summary>
public static class Boot
{
    public static void Start() { }
}
