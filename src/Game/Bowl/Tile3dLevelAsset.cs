using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>A level of the bowl game in the form that tools use. <see cref="ToLevel"/> converts it for the game.</summary>
public sealed class Tile3dLevelAsset
{
    /// <summary>The time limit in seconds.</summary>
    public int limitTime { get; set; }

    public List<Tile3dLevelItemData> Items { get; } = [];
    public List<CardGroup> goalCards { get; } = [];
    public List<CardGroup> cards { get; } = [];

    public void AddItem(Tile3dLevelItemData item) => Items.Add(item);
    public void AddGoalCard(CardGroup goal) => goalCards.Add(goal);

    /// <summary>Reads a list of goals, such as "duck,6|car,3". Ignores invalid ones.</summary>
    public static List<CardGroup> ParseGoals(string text)
    {
        var goals = text.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(ParseGoal);
        return [.. goals.Where(static goal => goal is { count: > 0, id.Length: > 0 })];
    }

    public Tile3dLevelData ToLevel()
    {
        var level = new Tile3dLevelData();
        foreach (var item in Items) level.AddItem(item.Kind, Tile3dLevelData.Pack(item.Position));
        foreach (var goal in goalCards) level.AddGoalCard(goal);
        return level;
    }

    private static CardGroup ParseGoal(string text)
    {
        var parts = text.Split(',');
        return new(parts[0], CommonMethod.TryParseInt(parts[1]));
    }
}

/// <summary>A tile and its position in the bowl.</summary>
public sealed record Tile3dLevelItemData(string Kind, Vector3 Position);
