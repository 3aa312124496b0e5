namespace Quillet.Game.Tiles;

/// <summary>
/// Controls a game in which the player removes pairs of equal tiles that aren't covered, see <see cref="TwoCardGame"/>. It can't be lost. None of the
/// weekly puzzle games uses it yet.
/// </summary>
public sealed partial class TileGameTwoCardRule(UITileGameMain2 page) : TileGameRuleBase(page)
{
    private const float ClearDelay = 0.15f, WinDelay = 1;

    private TwoCardGame game = null!;
    private BaseBlock? selectedBlock;

    public override TileBoard Board => game;

    public override void CreateBoard(BoardLayout layout, bool isNewLevel)
    {
        var stored = isNewLevel ? null : SavedBoard.ReadPairs(layout);
        game = new(layout, stored ?? layout.Asset.Faces);
        if (stored is null) IsFlashlightInUse = false;
    }

    public override void Init(bool isNewLevel)
    {
        if (isNewLevel) TryShowGuide();
    }

    public override bool CanTap(Tile tile) => LevelRun.IsPlaying && !magnet.IsPulling && game.IsOpen(tile);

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
        game.RemovePair(first.Tile, block.Tile);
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
        if (game.IsWon) LevelRun.Win(Celebrate());
    }

    private static IEnumerator<Wait> Celebrate()
    {
        yield return Wait.Seconds(WinDelay);
    }
}
