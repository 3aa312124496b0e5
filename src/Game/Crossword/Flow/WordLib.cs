namespace Quillet.Game;

/// <summary>A collection of levels with a common version.</summary>
public abstract class WordLib
{
    public int Version;
}

/// <summary>Classic levels by world and sub-world. Levels are looked up by <see cref="World.Index"/>, not by the world's place in the list.</summary>
public sealed class ClassicWordLib : WordLib
{
    public int WorldCount;
    public List<World> Worlds = [];

    public SubWorld? GetSubWorldByIndex(int worldIndex, int subWorldIndex) =>
        Worlds.Find(world => world.Index == worldIndex)?.GetSubWorldByIndex(subWorldIndex);

    public GameLevel? GetGameLevel(int worldIndex, int subWorldIndex, int levelIndex) =>
        GetSubWorldByIndex(worldIndex, subWorldIndex)?.GetGameLevel(levelIndex);
}

public sealed class World
{
    public int Index;
    public List<SubWorld> SubWorlds = [];

    public SubWorld? GetSubWorldByIndex(int index) => SubWorlds.ElementAtOrDefault(index);
}
