namespace Quillet.Game;

/// <summary>The levels of one sub-world, a section of the map, in the order in which they are played.</summary>
public sealed class SubWorld
{
    /// <summary>The number of the sub-world for which these levels were loaded, counted from 1 over all worlds.</summary>
    public int Number;

    public List<GameLevel> Levels = [];
    private int? maxLetterLength;

    public SubWorld() { }
    public SubWorld(SubWordLayout layout) => Levels.AddRange(layout.Layouts.Select(static level => new GameLevel(level)));

    /// <summary>The number of letters on the largest wheel in these levels.</summary>
    public int MaxLetterLength =>
        maxLetterLength ??= Levels.Select(static level => level.Letters.Length).DefaultIfEmpty().Max();

    public int GetLevelCount() => Levels.Count;
    public GameLevel? GetGameLevel(int levelIndex) => Levels.ElementAtOrDefault(levelIndex);
}
