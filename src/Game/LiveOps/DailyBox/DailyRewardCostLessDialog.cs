namespace Quillet.Game;

/// <summary>Tells the player that normal hints cost half the price for an hour.</summary>
public sealed class DailyRewardCostLessDialog : GiftDialog
{
    protected override PrizeKind Kind => PrizeKind.NormalHalfPrice;
}
