namespace Quillet.Game;

/// <summary>Screens with a notch are known by their pixels.</summary>
public static class Notch
{
    public static readonly Vec2 Usual = (1125, 2436);

    public static bool Has(params ReadOnlySpan<Vec2> screens) => screens.Contains(Stage.Screen.Size);
}
