namespace Quillet.Game;

/// <summary>Shows the rewards of an ordinary daily gift, which pop up one after the other.</summary>
public sealed class DailyGiftClaimDialog : DailyGiftDialog
{
    private const float PopDuration = 0.35f, PopInterval = 0.12f;

    protected override void OnStart()
    {
        base.OnStart();
        var delay = PopInterval;
        foreach (var gift in Gifts.Children)
        {
            delay += PopInterval;
            gift.Scale = Vec2.Zero;
            gift.ScaleTo(1, PopDuration).Delay(delay).Ease(Ease.BackOut);
        }
    }
}
