using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>A level of the bowl game: its goals, and the tiles in the bowl. The names of the properties are part of the saved JSON.</summary>
public sealed class Tile3dLevelData
{
    /// <summary>The maximum distance between a tile and the middle of the bowl at the start of the level. It applies to each axis.</summary>
    private const float MaxDistance = 3;

    /// <summary>The largest number that fits into ten bits.</summary>
    private const int MaxPackedCoordinate = (1 << 10) - 1;

    /// <summary>Added to each coordinate before it is packed, so that it isn't negative.</summary>
    private const float CoordinateOffset = 10;

    /// <summary>Coordinates are packed as multiples of a tenth.</summary>
    private const float StepsPerUnit = 10;

    public List<CardLayout> cardsLayout { get; set; } = [];
    public List<CardGroup> goalCards { get; set; } = [];

    public void AddItem(CardLayout layout) => cardsLayout.Add(layout);

    /// <param name="packedPosition">The position as a single number, from <see cref="Pack"/>.</param>
    public void AddItem(string kind, int packedPosition)
    {
        var layout = cardsLayout.Find(layout => layout.id == kind);
        if (layout is null)
        {
            layout = new CardLayout(kind);
            cardsLayout.Add(layout);
        }
        layout.AddPos(packedPosition);
    }

    public void AddGoalCard(CardGroup goal) => goalCards.Add(goal);

    /// <summary>Returns what is wrong with the level, or null if it is valid.</summary>
    /// <param name="hasModel">Returns whether there is a 3D model for a kind of tile.</param>
    public string? FindError(Func<string, bool> hasModel)
    {
        if (cardsLayout is not { Count: > 0 } || goalCards is not { Count: > 0 }) return "it has no tiles or no goals";
        var tileCounts = new Dictionary<string, int>();
        foreach (var layout in cardsLayout)
        {
            if (layout?.id is not { Length: > 0 } kind || layout.posInfos is null || !hasModel(kind)) return $"there is no tile '{layout?.id}'";
            var count = layout.posInfos.Count;
            if (!tileCounts.TryAdd(kind, count)) return $"{kind} is listed twice";
            if (count == 0 || count % Tile3dConst.MatchSize != 0) return $"{count} of {kind} make no threes";
            if (layout.posInfos.Exists(IsBesideBowl)) return $"{kind} lies beside the bowl";
        }
        foreach (var goal in goalCards)
        {
            if (goal?.id is null || goalCards.Count(other => other?.id == goal.id) > 1) return $"the goal '{goal?.id}' has no name or is listed twice";
            var available = tileCounts.GetValueOrDefault(goal.id);
            if (goal.count < 1 || goal.count > available) return $"the goal {goal.count} of {goal.id} can't be collected: the bowl contains {available}";
        }
        return null;
    }

    /// <summary>Converts a number from <see cref="Pack"/> back to a position.</summary>
    public static Vector3 GetPos(int packed) => new(UnpackCoordinate(packed >> 20), UnpackCoordinate(packed >> 10), UnpackCoordinate(packed));

    /// <summary>Converts a position to a single number. Each coordinate takes ten bits.</summary>
    public static int Pack(Vector3 position) => (PackCoordinate(position.X) << 20) | (PackCoordinate(position.Y) << 10) | PackCoordinate(position.Z);

    private static bool IsBesideBowl(int packedPosition)
    {
        var position = GetPos(packedPosition);
        return MathF.Abs(position.X) > MaxDistance || MathF.Abs(position.Z) > MaxDistance;
    }

    private static int PackCoordinate(float value) => Math.Clamp((int)MathF.Round((value + CoordinateOffset) * StepsPerUnit), 0, MaxPackedCoordinate);

    /// <summary>Reads a coordinate from the last ten bits of a number.</summary>
    private static float UnpackCoordinate(int bits) => (bits & MaxPackedCoordinate) / StepsPerUnit - CoordinateOffset;
}

/// <summary>All tiles of the same kind in a level, with their positions.</summary>
public sealed class CardLayout(string id)
{
    /// <summary>The kind of the tiles, such as "duck".</summary>
    public string id { get; set; } = id;

    /// <summary>The positions of the tiles, each as a single number from <see cref="Tile3dLevelData.Pack"/>.</summary>
    public List<int> posInfos { get; set; } = [];

    public void AddPos(int packedPosition) => posInfos.Add(packedPosition);
}

/// <summary>A goal of a level: how many tiles of one kind the player has to collect.</summary>
public sealed class CardGroup(string id, int count)
{
    /// <summary>The kind of the tiles, such as "duck".</summary>
    public string id { get; set; } = id;

    public int count { get; set; } = count;
}
