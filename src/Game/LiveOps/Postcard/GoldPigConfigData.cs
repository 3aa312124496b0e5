using System.Globalization;

namespace Quillet.Game.Postcards;

/// <summary>The present postcard event: when it takes place, and its postcards and levels. The levels are numbered across all postcards.</summary>
public sealed partial class GoldPigConfigData
{
    /// <summary>Unix times from this number on are in milliseconds. In seconds, this number would be a date in the year 2286.</summary>
    private const long MinMilliseconds = 10_000_000_000;

    private GoldPigConfig config = new();
    private string[] layoutIndices = [];
    private List<PostCard> postCards = [];

    public bool IsOpen => config.Open;
    public int StartLevel => config.StartLevel;
    public int LevelCount => config.LevelCount;
    public int GoldPigRate => config.GoldPigRate;

    // The beginning and the end of the event, as Unix times in seconds and as dates.
    public long StartTimeStamp => ToSeconds(config.StartTime);
    public long EndTimeStamp => ToSeconds(config.EndTime);
    public DateTime StartTime => XUtils.TimeStampToDateTime(StartTimeStamp);
    public DateTime EndTime => XUtils.TimeStampToDateTime(EndTimeStamp);

    public int PostCardCount => postCards.Count;

    /// <summary>Applies a configuration. If the postcards have too few levels for the event, the last postcard is repeated.</summary>
    public void SetData(GoldPigConfig? newConfig)
    {
        if (newConfig is null) return;
        config = newConfig;
        layoutIndices = config.Path.Split(',');
        postCards = CreatePostCards(config.PostCards ?? [], LevelCount);
    }

    /// <summary>Returns the index of the layout for a location on the event's map, or -1 if the configuration has none.</summary>
    public int GetPathIndex(int location) =>
        int.TryParse(layoutIndices.ElementAtOrDefault(location), NumberStyles.Integer, CultureInfo.InvariantCulture, out var index) ? index : -1;

    /// <summary>Returns a postcard, or null if there is none with this index.</summary>
    public PostCard? GetPostCard(int index) => postCards.ElementAtOrDefault(index);

    /// <summary>Returns the postcard to which a level belongs, or null if there is no such level.</summary>
    public PostCard? GetPostCardByAllLevel(int level) =>
        postCards.Find(card => level - card.StartAllLevelIndex < card.LevelCount);

    /// <summary>Returns a level, or null if there is none with this index.</summary>
    public PostCardLevel? GetLevel(int level) => GetPostCardByAllLevel(level)?.FindLevel(level);

    /// <summary>Returns the reward for filling the progress bar with caught pigs. It depends on the level.</summary>
    public GoldPigLevelGift? GetCollectGift(int level)
    {
        var rewards = config.CollectGift ?? [];
        return rewards.Find(reward => reward.EndLevel > level) ?? rewards.LastOrDefault();
    }

    private static List<PostCard> CreatePostCards(List<GoldPigPostCard> templates, int levelCount)
    {
        var postCards = new List<PostCard>();
        if (templates.Count == 0) return postCards;
        var firstLevel = 0;
        while (firstLevel < levelCount)
        {
            var template = templates[Math.Min(postCards.Count, templates.Count - 1)];
            var postcard = new PostCard(template, postCards.Count, firstLevel);
            if (postcard.LevelCount == 0) break;
            postCards.Add(postcard);
            firstLevel += postcard.LevelCount;
        }
        return postCards;
    }

    private static long ToSeconds(long timestamp) => timestamp >= MinMilliseconds ? timestamp / 1000 : timestamp;
}
