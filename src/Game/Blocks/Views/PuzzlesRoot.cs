namespace Quillet.Game.Blocks;

/// <summary>Displays the three slots with the pieces of the current round.</summary>
public sealed class PuzzlesRoot : Node
{
    private const float SlotDistance = 340, PopInInterval = 0.1f;

    private readonly PuzzleItem[] puzzleItems;

    public PuzzlesRoot(GameManager game, Chessboard board)
    {
        Name = "PuzzlesRoot";
        Size = (1000, 273.4f);
        var holder = new PuzzleHolder(game, board) { Y = -260 };
        puzzleItems = [.. game.PuzzlesRootData.PuzzleItemsData.Select(
            slot => new PuzzleItem(game, slot, board) { X = (slot.PuzzleItemNumber - 1) * SlotDistance, Holder = holder })];
        foreach (var item in puzzleItems) Add(new Panel { Picture = "ui/box-40", Size = (312, 222), X = item.X, Color = Color.White.Fade(0.42f) });
        Add(holder);
        foreach (var item in puzzleItems) Add(item);
    }

    public IReadOnlyList<PuzzleItem> Items => puzzleItems;
    /// <summary>Whether the player is dragging a piece.</summary>
    public bool IsDragging => Array.Exists(puzzleItems, static item => item.IsDragged);

    /// <summary>Starts the animation of new pieces, from right to left.</summary>
    public void PopIn()
    {
        for (var i = 0; i < puzzleItems.Length; i++) puzzleItems[i].PopIn((puzzleItems.Length - 1 - i) * PopInInterval);
    }
}
