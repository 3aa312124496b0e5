namespace Quillet.Game.Blocks;

/// <summary>Displays the three slots with the player's current pieces.</summary>
public sealed class PuzzlesRoot : Node
{
    private const float SlotDistance = 340, PopInInterval = 0.1f;

    private readonly PuzzleItem[] items;

    public PuzzlesRoot(GameManager game, Chessboard board)
    {
        Name = "PuzzlesRoot";
        Size = (1000, 273.4f);
        var holder = new PuzzleHolder(game, board) { Y = -260 };
        items = [.. game.PuzzlesRootData.PuzzleItemsData.Select(
            slot => new PuzzleItem(game, slot, board) { X = (slot.PuzzleItemNumber - 1) * SlotDistance, Holder = holder })];
        foreach (var item in items) Add(new Panel { Picture = "ui/box-40", Size = (312, 222), X = item.X, Color = Color.White.Fade(0.42f) });
        Add(holder);
        foreach (var item in items) Add(item);
    }

    public IReadOnlyList<PuzzleItem> Items => items;

    /// <summary>Whether the player is dragging a piece.</summary>
    public bool IsDragging => Array.Exists(items, static item => item.IsDragged);

    /// <summary>Animates new pieces that appear in their slots, one after the other from right to left.</summary>
    public void PopIn()
    {
        for (var i = 0; i < items.Length; i++) items[i].PopIn((items.Length - 1 - i) * PopInInterval);
    }
}
