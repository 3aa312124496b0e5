namespace Quillet.Game;

/// <summary>The items of a list.</summary>
public sealed class ItemListModel
{
    public List<GameItem> itemList { get; } = [];
}

/// <summary>An item, as it is displayed in a row.</summary>
public sealed record GameItem(int type, string name, string icon);
