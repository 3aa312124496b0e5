namespace Quillet.Game.Blocks;

/// <summary>No piece fits any more, or none is left: give up, or play on with a bomb where that can help.</summary>
public sealed class BlockFailedPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => Run.CanPlayOn ? GetText(95127) : "No moves left!";
    public override string Description => GetText(Run.CanPlayOn ? 95135 : 95160);
    public override PopupAnswer RightAnswer => base.RightAnswer with { Blinks = true };
}
