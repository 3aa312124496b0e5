using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>A layout as tools write it. The game reads what <see cref="ToLevel"/> makes of it.</summary>
public sealed class Tile3dLevelAsset
{
    /// <summary>In seconds.</summary>
    public int limitTime { get; set; }
    public List<Tile3dLevelItemData> tile3DLevelItemDatas { get; } = [];
    public List<CardGroup> goalCards { get; } = [];
    public List<CardGroup> cards { get; } = [];

    public void AddItem(Tile3dLevelItemData data) => tile3DLevelItemDatas.Add(data);
    public void AddGoalCard(CardGroup card) => goalCards.Add(card);

    /// <summary>Goals from a text such as "duck,6|car,3".</summary>
    public static List<CardGroup> Parse(string str) =>
        [.. str.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(Piece).Where(static card => card is { count: > 0, id.Length: > 0 })];

    public Tile3dLevelData ToLevel()
    {
        var level = new Tile3dLevelData();
        foreach (var item in tile3DLevelItemDatas) level.AddItem(item.id, Tile3dLevelData.Pack(item.pos));
        foreach (var goal in goalCards) level.AddGoalCard(goal);
        return level;
    }

    private static CardGroup Piece(string piece)
    {
        var parts = piece.Split(',');
        return new(parts[0], CommonMethod.TryParseInt(parts[1]));
    }
}

/// <summary>A thing of a layout and its place in the world.</summary>
public sealed record Tile3dLevelItemData(string id, Vector3 pos);
