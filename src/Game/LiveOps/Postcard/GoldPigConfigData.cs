using System.Globalization;

namespace Quillet.Game.Postcards;

/// <summary>The journey as it is travelled: its postcards one after the other, with levels that are counted over all of them, from 0 on.</summary>
public sealed class GoldPigConfigData
{
    private const long FirstMilliseconds = 10_000_000_000;

    private string[] path = [];
    private List<GoldPigLevelGift> gifts = [];
    private List<PostCard> postCards = [];

    public bool Open { get; private set; }
    public int StartLevel { get; private set; }
    public int LevelCount { get; private set; }
    public int GoldPigRate { get; private set; }
    public int NormalPigRate { get; private set; }
    public int NextCollectUpLimit { get; private set; }

    public DateTime StartTime => XUtils.TimeStampToDateTime(StartTimeStamp);
    public DateTime EndTime => XUtils.TimeStampToDateTime(EndTimeStamp);
    public long StartTimeStamp { get; private set; }
    public long EndTimeStamp { get; private set; }

    public int PostCardCount => postCards.Count;
    public PostCard LastPostCard => postCards[^1];

    /// <summary>The last postcard comes again and again until there are levels enough.</summary>
    public void SetData(GoldPigConfig? record)
    {
        if (record is null) return;
        (Open, StartLevel, LevelCount) = (record.Open, record.StartLevel, record.LevelCount);
        (GoldPigRate, NormalPigRate, NextCollectUpLimit) = (record.GoldPigRate, record.NormalPigRate, record.NextCollectUpLimit);
        (StartTimeStamp, EndTimeStamp) = (Seconds(record.StartTime), Seconds(record.EndTime));
        (path, gifts, postCards) = (record.Path.Split(','), record.CollectGift ?? [], []);
        if (record.PostCards is not { Count: > 0 } templates) return;
        for (var levels = 0; levels < LevelCount; levels += postCards[^1].LevelCount)
        {
            var next = new PostCard(templates[Math.Min(postCards.Count, templates.Count - 1)], postCards.Count, levels);
            if (next.LevelCount == 0) return;
            postCards.Add(next);
        }
    }

    /// <summary>-1 where the path says nothing that can be read.</summary>
    public int GetPathIndex(int i) => int.TryParse(path.ElementAtOrDefault(i), NumberStyles.Integer, CultureInfo.InvariantCulture, out var index) ? index : -1;

    public PostCard? GetPostCard(int i) => postCards.ElementAtOrDefault(i);
    public PostCard? GetPostCardByAllLevel(int level) => postCards.Find(card => level - card.StartAllLevelIndex < card.LevelCount);
    public PostCardLevel? GetLevel(int level) => GetPostCardByAllLevel(level)?.GetGoldPigAllLevel(level);
    public PostCardLevel? GetLevel(int cardIndex, int levelInCard) => GetPostCard(cardIndex)?.GetGoldPigLevel(levelInCard);
    public GoldPigLevelGift? GetCollectGift(int level) => gifts.Find(gift => gift.level > level) ?? gifts.LastOrDefault();

    private static long Seconds(long stamp) => stamp >= FirstMilliseconds ? stamp / 1000 : stamp;
}

public sealed class PostCard
{
    private readonly PostCardLevel[] levels;

    public PostCard(GoldPigPostCard template, int index, int start)
    {
        (Index, StartAllLevelIndex, CellType) = (index, start, template.CellType);
        (PanColor, Background, Icon) = (CUtils.ConvertColor(template.PanColor), template.Background, template.Icon);
        levels = [.. (template.Levels ?? []).Select((level, i) => new PostCardLevel(level, i, start + i, index))];
    }

    public int Index { get; }
    public int StartAllLevelIndex { get; }
    public int LevelCount => levels.Length;
    public int CellType { get; }
    public Color PanColor { get; }
    /// <summary>The landscape behind its levels.</summary>
    public string Background { get; }
    /// <summary>Its picture on the map.</summary>
    public string Icon { get; }

    public PostCardLevel? GetGoldPigLevel(int i) => levels.ElementAtOrDefault(i);
    public PostCardLevel? GetGoldPigAllLevel(int level) => GetGoldPigLevel(level - StartAllLevelIndex);
}

/// <summary>A level, and where it stands among the postcards.</summary>
public sealed class PostCardLevel(GoldPigLevel template, int levelIndex, int allLevelIndex, int postCardIndex)
{
    public int AllLevelIndex => allLevelIndex;
    public int LevelIndex => levelIndex;
    public int PostCardIndex => postCardIndex;
    public int Hammer => template.Hammer;
    public int ExHammer => template.ExHammer;
    public int ExHammerWeight => template.ExHammerWeight;
    public bool HasGoldPig => template.GoldPig > 0;
    /// <summary>The box beside it; none if it has none.</summary>
    public GoldPigGift? gift { get; } = template.Gift is { HasBox: true } box ? box : null;
}
