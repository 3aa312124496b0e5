namespace Quillet.Game;

/// <summary>The items that a list shows.</summary>
public sealed class ItemListModel
{
    public List<GameItem> itemList { get; } = [];
}

/// <summary>What a row says of an item.</summary>
public sealed record GameItem(int type, string name, string icon);
