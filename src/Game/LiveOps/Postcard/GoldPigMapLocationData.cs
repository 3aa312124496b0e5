namespace Quillet.Game.Postcards;

/// <summary>A stop on the road of the postcard event's map: a level or a postcard.</summary>
/// <param name="NodeIndex">The index on the whole road, counting levels and postcards.</param>
/// <param name="AllLevelIndex">The index of the level, or -1 for a postcard.</param>
public sealed record GoldPigMapNodeData(int NodeIndex, int AllLevelIndex, int PostCardIndex)
{
    public bool IsLevel => AllLevelIndex >= 0;
}

/// <summary>A location on the postcard event's map: its layout, and the stops on its road.</summary>
public sealed class GoldPigMapLocationData(LocationLayout layout, int number, IEnumerable<GoldPigMapNodeData> stops)
{
    public LocationLayout mapLocation => layout;
    public int Number => number;

    /// <summary>The stops on the road of this location. The last location can have fewer than the others.</summary>
    public List<GoldPigMapNodeData> nodeDatas { get; } = [.. stops];

    public bool ContainLevel(int level) => nodeDatas.Exists(stop => stop.AllLevelIndex == level);

    /// <summary>Creates all locations of the map.</summary>
    public static GoldPigMapLocationData[] CreateAll(GoldPigConfigData config, IReadOnlyList<LocationLayout> layouts)
    {
        if (layouts.Count == 0) return [];
        var stopsByLocation = CreateStops(config).Chunk(LocationLayout.StopCount).ToArray();
        return [.. stopsByLocation.Select((stops, i) => new GoldPigMapLocationData(GetLayout(i), i, stops))];

        LocationLayout GetLayout(int location)
        {
            // The last layout is only for the end of the map. It isn't used instead of a missing one.
            if (location == stopsByLocation.Length - 1) return layouts[^1];
            var index = config.GetPathIndex(location);
            return index >= 0 && index < layouts.Count ? layouts[index] : layouts[Math.Max(layouts.Count - 2, 0)];
        }
    }

    /// <summary>
    /// Returns the stops along the whole road: the levels of the first postcard, then the second postcard, its levels, and so on.
    /// </summary>
    private static IEnumerable<GoldPigMapNodeData> CreateStops(GoldPigConfigData config)
    {
        var index = 0;
        for (var level = 0; level < config.LevelCount; level++)
        {
            if (config.GetPostCardByAllLevel(level) is not { } postcard) yield break;
            if (level > 0 && level == postcard.StartAllLevelIndex) yield return new(index++, -1, postcard.Index);
            yield return new(index++, level, postcard.Index);
        }
    }
}
