namespace Quillet.Game;

/// <summary>The levels of one sub-world, in the order in which they are played.</summary>
public sealed class SubWorld(SubWordLayout layout)
{
    private readonly GameLevel[] gamelevellist = [.. layout.Layouts.Select(static level => new GameLevel(level))];

    /// <summary>Which sub-world of all worlds this was loaded for, from 1 on.</summary>
    public int index;

    public GameLevel? GetGameLevel(int levelIndex) => levelIndex < gamelevellist.Length ? gamelevellist[levelIndex] : null;
}
