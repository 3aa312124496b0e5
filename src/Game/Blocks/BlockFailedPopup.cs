namespace Quillet.Game.Blocks;

/// <summary>No piece fits any more, or none is left: give up, or play on with a bomb where that can help.</summary>
public sealed class BlockFailedPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => Run.CanGoOn ? Text(95127) : "No moves left!";
    public override string Describe => Text(Run.CanGoOn ? 95135 : 95160);
    public override PopupAnswer Right => base.Right with { Blinks = true };
}
