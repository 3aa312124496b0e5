namespace Quillet.Game;

/// <summary>Recognises screens with a notch by their size in pixels.</summary>
public static class Notch
{
    /// <summary>The size of the most common screen with a notch.</summary>
    public static readonly Vec2 Usual = (1125, 2436);

    /// <summary>Whether the screen has one of these sizes.</summary>
    public static bool Has(params ReadOnlySpan<Vec2> screens) => screens.Contains(Stage.Screen.Size);
}
