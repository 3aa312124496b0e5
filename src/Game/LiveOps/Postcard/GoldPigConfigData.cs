using System.Globalization;

namespace Quillet.Game.Postcards;

/// <summary>The configuration of the present postcard event. Its levels are numbered across all postcards, starting at 0.</summary>
public sealed class GoldPigConfigData
{
    /// <summary>Unix times from this number on are in milliseconds. In seconds, this number would be a date in the year 2286.</summary>
    private const long MinMilliseconds = 10_000_000_000;

    /// <summary>The index of the landscape for each section of the event's map.</summary>
    private string[] path = [];

    private List<GoldPigLevelGift> barRewards = [];
    private List<PostCard> postCards = [];

    public bool IsOpen { get; private set; }
    public int StartLevel { get; private set; }
    public int LevelCount { get; private set; }
    public int GoldPigRate { get; private set; }
    public int NormalPigRate { get; private set; }
    public int NextCollectUpLimit { get; private set; }

    // The beginning and the end of the postcard event, as Unix times in seconds.
    public long StartTimeStamp { get; private set; }
    public long EndTimeStamp { get; private set; }
    public DateTime StartTime => XUtils.TimeStampToDateTime(StartTimeStamp);
    public DateTime EndTime => XUtils.TimeStampToDateTime(EndTimeStamp);

    public int PostCardCount => postCards.Count;
    public PostCard LastPostCard => postCards[^1];

    /// <summary>Applies a configuration. If the postcards have too few levels for the event, the last postcard is repeated.</summary>
    public void SetData(GoldPigConfig? config)
    {
        if (config is null) return;
        IsOpen = config.Open;
        StartLevel = config.StartLevel;
        LevelCount = config.LevelCount;
        GoldPigRate = config.GoldPigRate;
        NormalPigRate = config.NormalPigRate;
        NextCollectUpLimit = config.NextCollectUpLimit;
        StartTimeStamp = ToSeconds(config.StartTime);
        EndTimeStamp = ToSeconds(config.EndTime);
        path = config.Path.Split(',');
        barRewards = config.CollectGift ?? [];
        postCards = [];
        if (config.PostCards is { Count: > 0 } templates) AddPostCards(templates);
    }

    /// <summary>Returns the index of the landscape for a section of the event's map, or -1 if the configuration has none.</summary>
    public int GetPathIndex(int piece) =>
        int.TryParse(path.ElementAtOrDefault(piece), NumberStyles.Integer, CultureInfo.InvariantCulture, out var index) ? index : -1;

    // The methods for postcards and levels return null if there is none with the given index.
    public PostCard? GetPostCard(int i) => postCards.ElementAtOrDefault(i);

    /// <summary>Returns the postcard to which a level belongs.</summary>
    public PostCard? GetPostCardByAllLevel(int level) => postCards.Find(card => level - card.StartAllLevelIndex < card.LevelCount);

    public PostCardLevel? GetLevel(int level) => GetPostCardByAllLevel(level)?.FindLevelByTotalIndex(level);
    public PostCardLevel? GetLevel(int cardIndex, int levelInCard) => GetPostCard(cardIndex)?.FindLevel(levelInCard);

    /// <summary>Returns the reward for filling the progress bar with caught pigs. It depends on the level.</summary>
    public GoldPigLevelGift? GetCollectGift(int level) => barRewards.Find(gift => gift.EndLevel > level) ?? barRewards.LastOrDefault();

    private void AddPostCards(List<GoldPigPostCard> templates)
    {
        var firstLevel = 0;
        while (firstLevel < LevelCount)
        {
            var template = templates[Math.Min(postCards.Count, templates.Count - 1)];
            var postcard = new PostCard(template, postCards.Count, firstLevel);
            if (postcard.LevelCount == 0) return;
            postCards.Add(postcard);
            firstLevel += postcard.LevelCount;
        }
    }

    private static long ToSeconds(long timestamp) => timestamp >= MinMilliseconds ? timestamp / 1000 : timestamp;
}

/// <summary>A postcard of the event with its levels.</summary>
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
    public Color PanColor { get; }

    /// <summary>The name of the landscape behind the postcard's levels.</summary>
    public string Background { get; }

    /// <summary>The name of the postcard's picture on the map.</summary>
    public string Icon { get; }

    public PostCardLevel? FindLevel(int i) => levels.ElementAtOrDefault(i);

    /// <param name="level">The level's index, counted across all postcards.</param>
    public PostCardLevel? FindLevelByTotalIndex(int level) => FindLevel(level - StartAllLevelIndex);
}

/// <summary>A level of a postcard.</summary>
/// <param name="levelIndex">The level's index within its postcard.</param>
/// <param name="allLevelIndex">The level's index across all postcards.</param>
public sealed class PostCardLevel(GoldPigLevel config, int levelIndex, int allLevelIndex, int postCardIndex)
{
    public int AllLevelIndex => allLevelIndex;
    public int LevelIndex => levelIndex;
    public int PostCardIndex => postCardIndex;

    /// <summary>The number of pigs on the board when the level begins. The configuration calls pigs "hammers".</summary>
    public int Hammer => config.Hammer;

    /// <summary>The average number of pigs that appear later in the level. The configuration calls pigs "hammers".</summary>
    public int ExHammer => config.ExHammer;

    /// <summary>The number of pigs that appear later in the level differs from <see cref="ExHammer"/> by at most this number.</summary>
    public int ExHammerWeight => config.ExHammerWeight;

    /// <summary>Whether the level's pigs are golden.</summary>
    public bool HasGoldPig => config.GoldPig > 0;

    /// <summary>The gift box beside the level on the map, or null if there is none.</summary>
    public GoldPigGift? Gift { get; } = config.Gift is { HasBox: true } box ? box : null;
}
