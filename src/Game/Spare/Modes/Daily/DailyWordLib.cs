namespace Quillet.Game;

/// <summary>A collection of daily puzzles. The game loads each puzzle from a file of its own instead.</summary>
public sealed class DailyWordLib : WordLib
{
    public List<DailyGameLevel> gamelevellist { get; init; } = [];

    public DailyGameLevel? GetGameLevel(int index) => gamelevellist.ElementAtOrDefault(index);
    public int GetGameLevelCount() => gamelevellist.Count;
}
