using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>The layout of a level: the tiles in the bowl at its start, and the goals.</summary>
public sealed class Tile3dLevelData
{
    public List<CardLayout> cardsLayout { get; set; } = [];
    public List<CardGroup> goalCards { get; set; } = [];

    public void AddItem(CardLayout layout) => cardsLayout.Add(layout);

    public void AddItem(string cardId, int posId)
    {
        var kind = cardsLayout.Find(layout => layout.id == cardId);
        if (kind is null)
        {
            kind = new CardLayout(cardId);
            cardsLayout.Add(kind);
        }
        kind.AddPos(posId);
    }

    public void AddGoalCard(CardGroup card) => goalCards.Add(card);

    /// <summary>Returns what is wrong with the layout, or null if it is valid.</summary>
    /// <param name="isKnown">Returns whether there is a model for a kind of tile.</param>
    public string? FindError(Func<string, bool> isKnown)
    {
        if (cardsLayout is not { Count: > 0 } || goalCards is not { Count: > 0 }) return "it has no tiles or no goals";
        var counts = new Dictionary<string, int>();
        foreach (var layout in cardsLayout)
        {
            if (layout?.id is not { Length: > 0 } id || layout.posInfos is null || !isKnown(id)) return $"there is no tile '{layout?.id}'";
            if (!counts.TryAdd(id, layout.posInfos.Count)) return $"{id} is listed twice";
            if (layout.posInfos.Count == 0 || layout.posInfos.Count % Tile3dConst.MatchSize != 0)
                return $"{id} lies there {layout.posInfos.Count} times, which makes no threes";
            if (layout.posInfos.Exists(static packed => MathF.Abs(GetPos(packed).X) > 3 || MathF.Abs(GetPos(packed).Z) > 3))
                return $"{id} lies beside the bowl";
        }
        foreach (var goal in goalCards)
        {
            if (goal?.id is null || goalCards.Count(other => other?.id == goal.id) > 1) return $"the goal {goal?.id} stands there twice";
            if (goal.count < 1 || goal.count > counts.GetValueOrDefault(goal.id))
                return $"{goal.count} of {goal.id} can't be collected, since {counts.GetValueOrDefault(goal.id)} lie there";
        }
        return null;
    }

    /// <summary>Unpacks a position. Each coordinate is stored in ten bits, in tenths of a unit from -10 on.</summary>
    public static Vector3 GetPos(int n) => new((n >> 20 & 1023) / 10f - 10, (n >> 10 & 1023) / 10f - 10, (n & 1023) / 10f - 10);

    /// <summary>Packs a position into the number that <see cref="GetPos"/> reads.</summary>
    public static int Pack(Vector3 place) => PackCoordinate(place.X) << 20 | PackCoordinate(place.Y) << 10 | PackCoordinate(place.Z);

    private static int PackCoordinate(float value) => Math.Clamp((int)MathF.Round((value + 10) * 10), 0, 1023);
}

/// <summary>The positions of all tiles of one kind.</summary>
public sealed class CardLayout(string pId)
{
    public string id { get; set; } = pId;
    public List<int> posInfos { get; set; } = [];

    public void AddPos(int posId) => posInfos.Add(posId);
}

/// <summary>A goal: how many tiles of a kind the player has to collect.</summary>
public sealed class CardGroup(string pId, int pCount)
{
    public string id { get; set; } = pId;
    public int count { get; set; } = pCount;
}
