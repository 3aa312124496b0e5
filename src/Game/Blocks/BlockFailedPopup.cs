namespace Quillet.Game.Blocks;

/// <summary>No piece fits any more: give up, or play on with a bomb.</summary>
public sealed class BlockFailedPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => Text(95127);
    public override string Describe => Text(Run.CanGoOn ? 95135 : 95160);
    public override PopupAnswer Right => Run.CanGoOn ? base.Right with { Blinks = true } : base.Right with { Tone = Theme.Grey, Price = null };
}
