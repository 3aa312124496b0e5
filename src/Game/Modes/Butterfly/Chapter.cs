namespace Quillet.Game;

/// <summary>The levels of a garden.</summary>
public sealed class Chapter
{
    public int GardenIndex { get; init; }
    public List<ButterFlyGameLevel> Levels { get; init; } = [];

    public ButterFlyGameLevel? GetGameLevel(int levelIndex) => Levels.ElementAtOrDefault(levelIndex);

    /// <summary>Loads the levels of a garden. Returns null if the file is missing or can't be read.</summary>
    public static Chapter? Load(int garden)
    {
        var fileName = string.Format(null, Const.ButterflyLeveText, garden);
        var levels = LoadLevels(fileName);
        return levels is null ? null : new() { GardenIndex = garden, Levels = levels };
    }

    /// <summary>Loads a file with butterfly levels. Returns null if the file is missing or can't be read.</summary>
    public static List<ButterFlyGameLevel>? LoadLevels(string fileName)
    {
        var path = $"{Const.ButterflyLevelFolder}/{fileName}";
        var layout = AppFacade.Instance.GetResourceManager.LoadLocalAsset<ButterflySubWordLayout>(path, fileName);
        return layout?.Layouts.ConvertAll(static level => new ButterFlyGameLevel(level));
    }
}

/// <summary>The levels of the Halloween event.</summary>
public sealed class ButterFlyWordLib : WordLib
{
    public List<ButterFlyGameLevel> Levels { get; init; } = [];
}
