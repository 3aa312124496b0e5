namespace Quillet.Game;

/// <summary>What the scenes of activities are called.</summary>
public static class ActivitySceneName
{
    public const string Butterfly = "Butterfly", Tile3d = "Tile", Jam3d = "Jam";
}
