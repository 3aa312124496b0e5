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

    public SubWorld? GetSubWorldByIndex(int worldIndex, int subWorldIndex) =>
        worldlist.Find(world => world.index == worldIndex)?.GetSubWorldByIndex(subWorldIndex);

    public GameLevel? GetGameLevel(int worldIndex, int subWorldIndex, int levelIndex) =>
        GetSubWorldByIndex(worldIndex, subWorldIndex)?.GetGameLevel(levelIndex);
}

public sealed class World
{
    public int index;
    public List<SubWorld> subworldlist = [];

    public SubWorld? GetSubWorldByIndex(int index) => subworldlist.ElementAtOrDefault(index);
}
