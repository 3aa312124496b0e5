namespace Quillet.Game.Blocks;

/// <summary>
/// Opens when no piece fits any more or none is left. The player can give up, or play on with a bomb if the level can still be won then.
/// </summary>
public sealed class BlockFailedPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => LevelRun.CanPlayOn ? GetText(95127) : "No moves left!";
    public override string Description => GetText(LevelRun.CanPlayOn ? 95135 : 95160);
    public override PopupAnswer RightAnswer => base.RightAnswer with { IsPulsing = true };
}
