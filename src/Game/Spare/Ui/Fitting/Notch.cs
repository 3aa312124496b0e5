namespace Quillet.Game;

/// <summary>Recognises screens with a notch by their size in pixels.</summary>
public static class Notch
{
    public static readonly Vec2 Usual = (1125, 2436);

    public static bool Has(params ReadOnlySpan<Vec2> screens) => screens.Contains(Stage.Screen.Size);
}
