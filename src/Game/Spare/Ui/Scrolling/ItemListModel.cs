namespace Quillet.Game;

/// <summary>The items of a list.</summary>
public sealed class ItemListModel
{
    public List<GameItem> Items { get; } = [];
}

/// <summary>An item, as it is displayed in a row.</summary>
public sealed record GameItem(int Type, string Name, string Icon);
