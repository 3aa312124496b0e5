namespace Quillet.Game.Blocks;

/// <summary>The row of the three pieces on offer.</summary>
public sealed class PuzzlesRoot : Node
{
    private const float Between = 340, PopDelay = 0.1f;

    private readonly PuzzleItem[] puzzleItems;

    public PuzzlesRoot(GameManager game, Chessboard board)
    {
        (Name, Size) = ("PuzzlesRoot", (1000, 273.4f));
        var holder = new PuzzleHolder(game, board) { Y = -260 };
        puzzleItems = [.. game.PuzzlesRootData.PuzzleItemsData.Select(
            slot => new PuzzleItem(game, slot, board) { X = (slot.PuzzleItemNumber - 1) * Between, Holder = holder })];
        foreach (var item in puzzleItems) Add(new Panel { Picture = "ui/box-40", Size = (312, 222), X = item.X, Color = Color.White.Fade(0.42f) });
        Add(holder);
        foreach (var item in puzzleItems) Add(item);
    }

    public IReadOnlyList<PuzzleItem> Items => puzzleItems;
    /// <summary>Whether one of them is in the hand.</summary>
    public bool IsHeld => Array.Exists(puzzleItems, static item => item.IsHeld);

    /// <summary>The last one comes first.</summary>
    public void PopIn()
    {
        for (var i = 0; i < puzzleItems.Length; i++) puzzleItems[i].PopIn((puzzleItems.Length - 1 - i) * PopDelay);
    }
}
