namespace Quillet.Game;

/// <summary>The names of the scenes for activities.</summary>
public static class ActivitySceneName
{
    public const string Butterfly = "Butterfly", Tile3d = "Tile", Jam3d = "Jam";
}
