namespace Quillet.Game.Tiles;

// Undo in the game of pairs. No button calls it at present.
public sealed partial class TileGameMajiangRule
{
    private const float RestoreDuration = 0.25f;

    /// <summary>Puts the last pair back on the board, for the price of one flashlight.</summary>
    public bool TryReturnLastPair()
    {
        if (!CanUseProps || !board.CanUndo) return false;
        if (!FlashlightButton.TrySpend()) return false;
        SelectBlock(null);
        HideHint();
        Sound.Instance?.Play(Sound.Tile.Tile_Prop_Backout, 1);
        foreach (var tile in board.Undo()) Page.ReturnToBoard(Page.CreateBlock(tile), RestoreDuration);
        FinishMove();
        return true;
    }
}
