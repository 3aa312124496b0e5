namespace Quillet.Game.Tiles;

/// <summary>
/// Controls a game in which the player removes pairs of equal tiles that aren't covered, see <see cref="TwoCardBoard"/>. It can't be lost. None of the
/// weekly puzzle games uses it yet.
/// </summary>
public sealed partial class TileGameTwoCardRule(UITileGameMain2 page) : TileGameRuleBase(page)
{
    private const float ClearDelay = 0.15f, WinDelay = 1;

    private TwoCardBoard board = null!;
    private BaseBlock? selectedBlock;

    public override TileBoard Board => board;

    public override void CreateBoard(BoardLayout layout, bool isNewLevel)
    {
        var stored = isNewLevel ? null : SavedBoard.ReadPairs(layout);
        board = new(layout, stored ?? layout.Asset.Faces);
        if (stored is null) IsFlashlightInUse = false;
    }

    public override void Init(bool isNewLevel)
    {
        if (isNewLevel) TryShowGuide();
    }

    public override bool CanTap(Tile tile) => LevelRun.IsPlaying && !magnet.IsPulling && board.IsOpen(tile);

    public override void BlockTap(BaseBlock block)
    {
        if (!CanTap(block.Tile)) return;
        if (magnet.IsAiming)
        {
            UseMagnet(block);
            return;
        }
        if (selectedBlock is not { } first)
        {
            Select(block);
            return;
        }
        Select(null);
        if (first == block || first.Tile.Face != block.Tile.Face) return;
        board.RemovePair(first.Tile, block.Tile);
        Page.After(ClearDelay, () =>
        {
            Page.RemoveBlock(first);
            Page.RemoveBlock(block);
        });
        OnBoardChanged();
    }

    /// <summary>Highlights a tile, or none.</summary>
    private void Select(BaseBlock? block)
    {
        selectedBlock?.IsHighlighted = false;
        selectedBlock = block;
        block?.IsHighlighted = true;
    }

    /// <summary>Updates and saves the board after a move. Wins the level if the board is empty.</summary>
    private void OnBoardChanged()
    {
        Page.SetBlockMask();
        Page.SaveArchive();
        if (board.IsWon) LevelRun.Win(Celebrate());
    }

    private static IEnumerator<Wait> Celebrate()
    {
        yield return Wait.Seconds(WinDelay);
    }
}
