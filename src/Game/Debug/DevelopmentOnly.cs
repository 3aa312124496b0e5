namespace Quillet.Game;

/// <summary>Switches for whoever works on the game.</summary>
public static class DevelopmentOnly
{
    /// <summary>Cells show their letters from the start.</summary>
    public static bool lettershown { get; set; }
}
