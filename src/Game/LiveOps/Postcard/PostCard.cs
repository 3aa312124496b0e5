namespace Quillet.Game.Postcards;

/// <summary>A postcard of the event with its levels. On the map, it lies before them: the player gets it with its first level.</summary>
public sealed class PostCard
{
    private readonly PostCardLevel[] levels;

    /// <param name="firstLevel">The index of the postcard's first level, counted across all postcards.</param>
    public PostCard(GoldPigPostCard config, int index, int firstLevel)
    {
        Index = index;
        StartAllLevelIndex = firstLevel;
        CellType = config.CellType;
        PanColor = CUtils.ConvertColor(config.PanColor);
        Background = config.Background;
        Icon = config.Icon;
        levels = [.. (config.Levels ?? []).Select((level, i) => new PostCardLevel(level, i, firstLevel + i, index))];
    }

    public int Index { get; }

    /// <summary>The index of the postcard's first level, counted across all postcards.</summary>
    public int StartAllLevelIndex { get; }

    public int LevelCount => levels.Length;
    public int CellType { get; }

    /// <summary>The colour of the letter wheel.</summary>
    public Color PanColor { get; }

    /// <summary>The name of the landscape behind the postcard's levels.</summary>
    public string Background { get; }

    /// <summary>The name of the postcard's picture on the map.</summary>
    public string Icon { get; }

    /// <param name="level">The level's index, counted across all postcards.</param>
    public PostCardLevel? FindLevel(int level) => levels.ElementAtOrDefault(level - StartAllLevelIndex);
}

/// <summary>A level of a postcard.</summary>
/// <param name="levelIndex">The level's index within its postcard.</param>
/// <param name="allLevelIndex">The level's index across all postcards.</param>
public sealed class PostCardLevel(GoldPigLevel config, int levelIndex, int allLevelIndex, int postCardIndex)
{
    public int AllLevelIndex => allLevelIndex;
    public int LevelIndex => levelIndex;
    public int PostCardIndex => postCardIndex;

    /// <summary>The number of pigs on the board when the level begins.</summary>
    public int Hammer => config.Hammer;

    /// <summary>The average number of extra pigs, which appear later in the level.</summary>
    public int ExHammer => config.ExHammer;

    /// <summary>How far the number of extra pigs can be above or below the average.</summary>
    public int ExHammerWeight => config.ExHammerWeight;

    /// <summary>Whether the level's pigs are golden.</summary>
    public bool HasGoldPig => config.GoldPig > 0;

    /// <summary>The gift box beside the level on the map, or null if there is none.</summary>
    public GoldPigGift? Gift { get; } = config.Gift is { HasBox: true } box ? box : null;
}
