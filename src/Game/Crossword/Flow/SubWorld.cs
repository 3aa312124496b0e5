namespace Quillet.Game;

/// <summary>The levels of one sub-world, in the order in which they are played.</summary>
public sealed class SubWorld
{
    /// <summary>Which sub-world of all worlds this was loaded for, from 1 on.</summary>
    public int index;
    public List<GameLevel> gamelevellist = [];
    private int m_MaxLetterLength;

    public SubWorld() { }
    public SubWorld(SubWordLayout layout) => gamelevellist.AddRange(layout.Layouts.Select(static level => new GameLevel(level)));

    /// <summary>How many letters its largest wheel has.</summary>
    public int MaxLetterLength =>
        m_MaxLetterLength > 0 ? m_MaxLetterLength : m_MaxLetterLength = gamelevellist.Select(static level => level.letter.Length).DefaultIfEmpty().Max();

    public int GetLevelCount() => gamelevellist.Count;
    public GameLevel? GetGameLevel(int levelIndex) => gamelevellist.ElementAtOrDefault(levelIndex);
}
