using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>What lies in the bowl at the start of a level, and what is to be collected.</summary>
public sealed class Tile3dLevelData
{
    public List<CardLayout> cardsLayout { get; set; } = [];
    public List<CardGroup> goalCards { get; set; } = [];

    public void AddItem(CardLayout layout) => cardsLayout.Add(layout);

    public void AddItem(string cardId, int posId)
    {
        if (cardsLayout.Find(layout => layout.id == cardId) is not { } found) cardsLayout.Add(found = new CardLayout(cardId));
        found.AddPos(posId);
    }

    public void AddGoalCard(CardGroup card) => goalCards.Add(card);

    /// <summary>Why nobody could play it; null if it is sound.</summary>
    /// <param name="isKnown">Whether there is a model of that kind.</param>
    public string? FindError(Func<string, bool> isKnown)
    {
        if (cardsLayout is not { Count: > 0 } || goalCards is not { Count: > 0 }) return "it has no tiles or no goals";
        var counts = new Dictionary<string, int>();
        foreach (var layout in cardsLayout)
        {
            if (layout?.id is not { Length: > 0 } id || layout.posInfos is null || !isKnown(id)) return $"there is no tile '{layout?.id}'";
            if (!counts.TryAdd(id, layout.posInfos.Count)) return $"{id} is listed twice";
            if (layout.posInfos.Count == 0 || layout.posInfos.Count % Tile3dConst.Group != 0)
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

    /// <summary>A place from the ten bits that each of its numbers has: tenths of a unit, from -10 up.</summary>
    public static Vector3 GetPos(int n) => new((n >> 20 & 1023) / 10f - 10, (n >> 10 & 1023) / 10f - 10, (n & 1023) / 10f - 10);

    public static int Pack(Vector3 place) => Bits(place.X) << 20 | Bits(place.Y) << 10 | Bits(place.Z);

    private static int Bits(float value) => Math.Clamp((int)MathF.Round((value + 10) * 10), 0, 1023);
}

/// <summary>All tiles of one kind.</summary>
public sealed class CardLayout(string pId)
{
    public string id { get; set; } = pId;
    public List<int> posInfos { get; set; } = [];

    public void AddPos(int posId) => posInfos.Add(posId);
}

/// <summary>How many of a kind are to be collected.</summary>
public sealed class CardGroup(string pId, int pCount)
{
    public string id { get; set; } = pId;
    public int count { get; set; } = pCount;
}
