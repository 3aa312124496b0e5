using System.Globalization;

namespace Quillet.Game.Postcards;

/// <summary>The configuration of the present journey, with all its postcards. Levels are counted from 0 on over all postcards.</summary>
public sealed class GoldPigConfigData
{
    /// <summary>Unix times from this number on are in milliseconds: as seconds they would be in the year 2286.</summary>
    private const long MinMilliseconds = 10_000_000_000;

    private string[] path = [];
    private List<GoldPigLevelGift> gifts = [];
    private List<PostCard> postCards = [];

    public bool IsOpen { get; private set; }
    public int StartLevel { get; private set; }
    public int LevelCount { get; private set; }
    public int GoldPigRate { get; private set; }
    public int NormalPigRate { get; private set; }
    public int NextCollectUpLimit { get; private set; }

    public DateTime StartTime => XUtils.TimeStampToDateTime(StartTimestamp);
    public DateTime EndTime => XUtils.TimeStampToDateTime(EndTimeStamp);
    public long StartTimestamp { get; private set; }
    public long EndTimeStamp { get; private set; }

    public int PostCardCount => postCards.Count;
    public PostCard LastPostCard => postCards[^1];

    /// <summary>Applies a configuration. If its postcards have fewer levels than the journey, the last postcard is repeated.</summary>
    public void SetData(GoldPigConfig? config)
    {
        if (config is null) return;
        IsOpen = config.Open;
        StartLevel = config.StartLevel;
        LevelCount = config.LevelCount;
        GoldPigRate = config.GoldPigRate;
        NormalPigRate = config.NormalPigRate;
        NextCollectUpLimit = config.NextCollectUpLimit;
        StartTimestamp = ToSeconds(config.StartTime);
        EndTimeStamp = ToSeconds(config.EndTime);
        path = config.Path.Split(',');
        gifts = config.CollectGift ?? [];
        postCards = [];
        if (config.PostCards is not { Count: > 0 } templates) return;
        for (var levels = 0; levels < LevelCount; levels += postCards[^1].LevelCount)
        {
            var next = new PostCard(templates[Math.Min(postCards.Count, templates.Count - 1)], postCards.Count, levels);
            if (next.LevelCount == 0) return;
            postCards.Add(next);
        }
    }

    /// <summary>Returns the index of the land for a piece of the map, or -1 if the configuration has none.</summary>
    public int GetPathIndex(int i) => int.TryParse(path.ElementAtOrDefault(i), NumberStyles.Integer, CultureInfo.InvariantCulture, out var index) ? index : -1;

    public PostCard? GetPostCard(int i) => postCards.ElementAtOrDefault(i);
    public PostCard? GetPostCardByAllLevel(int level) => postCards.Find(card => level - card.StartAllLevelIndex < card.LevelCount);
    public PostCardLevel? GetLevel(int level) => GetPostCardByAllLevel(level)?.FindLevelByTotalIndex(level);
    public PostCardLevel? GetLevel(int cardIndex, int levelInCard) => GetPostCard(cardIndex)?.FindLevel(levelInCard);
    public GoldPigLevelGift? GetCollectGift(int level) => gifts.Find(gift => gift.level > level) ?? gifts.LastOrDefault();

    private static long ToSeconds(long timestamp) => timestamp >= MinMilliseconds ? timestamp / 1000 : timestamp;
}

public sealed class PostCard
{
    private readonly PostCardLevel[] levels;

    /// <param name="firstLevel">The postcard's first level, counted over all postcards.</param>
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
    public int StartAllLevelIndex { get; }
    public int LevelCount => levels.Length;
    public int CellType { get; }
    public Color PanColor { get; }
    /// <summary>The name of the landscape behind the postcard's levels.</summary>
    public string Background { get; }
    /// <summary>The name of the postcard's picture on the map.</summary>
    public string Icon { get; }

    public PostCardLevel? FindLevel(int i) => levels.ElementAtOrDefault(i);
    public PostCardLevel? FindLevelByTotalIndex(int level) => FindLevel(level - StartAllLevelIndex);
}

/// <summary>A level of a postcard.</summary>
/// <param name="levelIndex">Counted within the postcard.</param>
/// <param name="allLevelIndex">Counted over all postcards.</param>
public sealed class PostCardLevel(GoldPigLevel config, int levelIndex, int allLevelIndex, int postCardIndex)
{
    public int AllLevelIndex => allLevelIndex;
    public int LevelIndex => levelIndex;
    public int PostCardIndex => postCardIndex;
    public int Hammer => config.Hammer;
    public int ExHammer => config.ExHammer;
    public int ExHammerWeight => config.ExHammerWeight;
    public bool HasGoldPig => config.GoldPig > 0;
    /// <summary>The gift box beside the level on the map; null if there is none.</summary>
    public GoldPigGift? gift { get; } = config.Gift is { HasBox: true } box ? box : null;
}
