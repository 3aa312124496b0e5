namespace Quillet.Game.Postcards;

/// <summary>A stop on the map: a level, or a postcard that announces the next ones.</summary>
/// <param name="NodeIndex">Its place along the whole way.</param>
/// <param name="AllLevelIndex">-1 for a postcard.</param>
public sealed record GoldPigMapNodeData(int NodeIndex, int AllLevelIndex, int PostCardIndex)
{
    public bool IsLevel => AllLevelIndex >= 0;
}

/// <summary>A piece of the map: the land that it leads through, and what stands at its stops.</summary>
public sealed class GoldPigMapLocationData(GoldPigMapLand land, int number)
{
    public GoldPigMapLand mapLocation => land;
    public int number { get; } = number;
    /// <summary>The last one may end before its last stop.</summary>
    public List<GoldPigMapNodeData> nodeDatas { get; } = [];

    public bool ContainLevel(int level) => nodeDatas.Exists(node => node.AllLevelIndex == level);

    /// <summary>The whole way: the levels of a postcard, then the next card, and so on. Lands that nobody knows are replaced by the last but one.</summary>
    public static GoldPigMapLocationData[] CreateAll(GoldPigConfigData config, IReadOnlyList<GoldPigMapLand> lands)
    {
        var nodes = Nodes(config).ToArray();
        var pieces = new GoldPigMapLocationData[lands.Count == 0 ? 0 : (nodes.Length + GoldPigMapLand.StopCount - 1) / GoldPigMapLand.StopCount];
        for (var i = 0; i < pieces.Length; i++)
        {
            var land = i == pieces.Length - 1
                ? lands.Count - 1
                : config.GetPathIndex(i) is >= 0 and var known && known < lands.Count ? known : Math.Max(lands.Count - 2, 0);
            pieces[i] = new(lands[land], i);
            pieces[i].nodeDatas.AddRange(nodes.Skip(i * GoldPigMapLand.StopCount).Take(GoldPigMapLand.StopCount));
        }
        return pieces;
    }

    private static IEnumerable<GoldPigMapNodeData> Nodes(GoldPigConfigData config)
    {
        var index = 0;
        for (var level = 0; level < config.LevelCount; level++)
        {
            if (config.GetPostCardByAllLevel(level) is not { } card) yield break;
            if (level > 0 && level == card.StartAllLevelIndex) yield return new(index++, -1, card.Index);
            yield return new(index++, level, card.Index);
        }
    }
}
