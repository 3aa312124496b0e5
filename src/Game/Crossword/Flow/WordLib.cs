namespace Quillet.Game;

/// <summary>A collection of levels that share one version number.</summary>
public abstract class WordLib
{
    public int Version;
}

/// <summary>The classic levels, by world and sub-world. A world is found by its <see cref="World.Index"/>, not by its place in the list.</summary>
public sealed partial class ClassicWordLib : WordLib
{
    public int WorldCount;
    public List<World> Worlds = [];

    public SubWorld? GetSubWorldByIndex(int worldIndex, int subWorldIndex) =>
        Worlds.Find(world => world.Index == worldIndex)?.GetSubWorldByIndex(subWorldIndex);

    public GameLevel? GetGameLevel(int worldIndex, int subWorldIndex, int levelIndex) =>
        GetSubWorldByIndex(worldIndex, subWorldIndex)?.GetGameLevel(levelIndex);
}

public sealed partial class World
{
    public int Index;
    public List<SubWorld> SubWorlds = [];

    public SubWorld? GetSubWorldByIndex(int index) => SubWorlds.ElementAtOrDefault(index);
}
