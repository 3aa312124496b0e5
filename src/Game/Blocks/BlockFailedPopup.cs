namespace Quillet.Game.Blocks;

/// <summary>
/// Opens when the player has lost: no piece fits on the board, or no piece is left. If a bomb could still lead to a win, the player can play on.
/// </summary>
public sealed class BlockFailedPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => LevelRun.CanPlayOn ? GetText(95127) : "No moves left!";
    public override string Description => GetText(LevelRun.CanPlayOn ? 95135 : 95160);
    public override PopupAnswer RightAnswer => base.RightAnswer with { IsPulsing = true };
}
