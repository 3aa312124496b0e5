namespace Quillet.Game;

/// <summary>A library of levels that was made as a whole.</summary>
public abstract class WordLib
{
    public int wordVersion;
}

/// <summary>Worlds of levels for the word game. They are found by their own numbers, not by their places.</summary>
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
    public int GetSubWorldCount() => worldlist.Sum(static world => world.GetSubWordCount());
    public int GetGameLevelCount(int worldIndex, int subWorldIndex) => GetSubWorldByIndex(worldIndex, subWorldIndex)?.GetLevelCount() ?? 0;
}

public sealed class World
{
    public int index;
    public List<SubWorld> subworldlist = [];

    public SubWorld? GetSubWorldByIndex(int index) => subworldlist.ElementAtOrDefault(index);
    public int GetSubWordCount() => subworldlist.Count;
    public int GetLevelCount() => subworldlist.Sum(static subWorld => subWorld.GetLevelCount());
}
