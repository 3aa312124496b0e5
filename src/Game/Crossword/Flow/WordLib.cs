namespace Quillet.Game;

/// <summary>A collection of levels with a common version.</summary>
public abstract class WordLib
{
    public int wordVersion;
}

/// <summary>Classic levels by world and sub-world. Levels are looked up by <see cref="World.index"/>, not by the world's place in the list.</summary>
public sealed class ClassicWordLib : WordLib
{
    public int worldCount;
    public List<World> worldlist = [];

    public World? GetWorldByIndex(int index) => worldlist.ElementAtOrDefault(index);

    public SubWorld? GetSubWorldByIndex(int worldIndex, int subWorldIndex) =>
        worldlist.Find(world => world.index == worldIndex)?.GetSubWorldByIndex(subWorldIndex);

    public GameLevel? GetGameLevel(int worldIndex, int subWorldIndex, int levelIndex) =>
        GetSubWorldByIndex(worldIndex, subWorldIndex)?.GetGameLevel(levelIndex);

    public int GetWorldCount() => worldlist.Count;
    public int GetSubWorldCount() => worldlist.Sum(static world => world.GetSubWorldCount());
    public int GetGameLevelCount(int worldIndex, int subWorldIndex) => GetSubWorldByIndex(worldIndex, subWorldIndex)?.GetLevelCount() ?? 0;
}

public sealed class World
{
    public int index;
    public List<SubWorld> subworldlist = [];

    public SubWorld? GetSubWorldByIndex(int index) => subworldlist.ElementAtOrDefault(index);
    public int GetSubWorldCount() => subworldlist.Count;
    public int GetLevelCount() => subworldlist.Sum(static subWorld => subWorld.GetLevelCount());
}
