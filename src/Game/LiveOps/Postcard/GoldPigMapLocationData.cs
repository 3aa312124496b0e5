namespace Quillet.Game.Postcards;

/// <summary>A level or a postcard on the road of the postcard event's map.</summary>
/// <param name="NodeIndex">The index on the whole road, counting levels and postcards.</param>
/// <param name="AllLevelIndex">The index of the level, or -1 for a postcard.</param>
public sealed record GoldPigMapNodeData(int NodeIndex, int AllLevelIndex, int PostCardIndex)
{
    public bool IsLevel => AllLevelIndex >= 0;
}

/// <summary>A section of the postcard event's map: its landscape, and the levels and the postcard on its road.</summary>
public sealed class GoldPigMapLocationData(GoldPigMapLand land, int number)
{
    public GoldPigMapLand mapLocation => land;
    public int Number { get; } = number;

    /// <summary>The levels and postcards on the road of this map section. The last section can have fewer than the others.</summary>
    public List<GoldPigMapNodeData> nodeDatas { get; } = [];

    public bool ContainLevel(int level) => nodeDatas.Exists(node => node.AllLevelIndex == level);

    /// <summary>Creates all sections of the map.</summary>
    public static GoldPigMapLocationData[] CreateAll(GoldPigConfigData config, IReadOnlyList<GoldPigMapLand> lands)
    {
        if (lands.Count == 0) return [];
        var nodes = CreateNodes(config).ToArray();
        var pieces = new GoldPigMapLocationData[(nodes.Length + GoldPigMapLand.StopCount - 1) / GoldPigMapLand.StopCount];
        for (var i = 0; i < pieces.Length; i++)
        {
            var isLast = i == pieces.Length - 1;
            var landIndex = isLast ? lands.Count - 1 : GetLandIndex(config, i, lands.Count);
            pieces[i] = new(lands[landIndex], i);
            pieces[i].nodeDatas.AddRange(nodes.Skip(i * GoldPigMapLand.StopCount).Take(GoldPigMapLand.StopCount));
        }
        return pieces;
    }

    /// <summary>
    /// Returns the index of the landscape for a section of the map. If the game doesn't have the configured one, returns the last but one, because the
    /// last landscape is only for the end of the map.
    /// </summary>
    private static int GetLandIndex(GoldPigConfigData config, int piece, int landCount)
    {
        var index = config.GetPathIndex(piece);
        return index >= 0 && index < landCount ? index : Math.Max(landCount - 2, 0);
    }

    /// <summary>
    /// Returns the levels and postcards along the whole road: the levels of the first postcard, then the second postcard, its levels, and so on.
    /// </summary>
    private static IEnumerable<GoldPigMapNodeData> CreateNodes(GoldPigConfigData config)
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
