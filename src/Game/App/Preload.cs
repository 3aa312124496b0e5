namespace Quillet.Game;

/// <summary>What a first run, or the first run of a new version, has to find in the store.</summary>
public static class Preload
{
    public static void Init() { }
}
