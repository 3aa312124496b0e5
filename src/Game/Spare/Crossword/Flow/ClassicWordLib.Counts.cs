namespace Quillet.Game;

// The numbers of worlds, sub-worlds and levels in a collection.
public sealed partial class ClassicWordLib
{
    /// <summary>Returns a world by its place in the list, or null if there is none.</summary>
    public World? GetWorldByIndex(int index) => Worlds.ElementAtOrDefault(index);

    public int GetWorldCount() => Worlds.Count;
    public int GetSubWorldCount() => Worlds.Sum(static world => world.GetSubWordCount());
    public int GetGameLevelCount(int worldIndex, int subWorldIndex) => GetSubWorldByIndex(worldIndex, subWorldIndex)?.GetLevelCount() ?? 0;
}

public sealed partial class World
{
    public int GetSubWordCount() => SubWorlds.Count;
    public int GetLevelCount() => SubWorlds.Sum(static subWorld => subWorld.GetLevelCount());
}
