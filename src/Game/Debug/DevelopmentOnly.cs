namespace Quillet.Game;

/// <summary>Switches for whoever works on the game.</summary>
public static class DevelopmentOnly
{
    private static readonly PerStage<bool> _lettershown = new();

    /// <summary>Cells show their letters from the start.</summary>
    public static bool lettershown { get => _lettershown.Value; set => _lettershown.Value = value; }
}
