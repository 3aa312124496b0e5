namespace Quillet.Game;

/// <summary>The gift of an ordinary day: its things pop up one after the other.</summary>
public sealed class DailyGiftClaimDialog : DailyGiftDialog
{
    private const float Pop = 0.35f, Between = 0.12f;

    protected override void OnStart()
    {
        base.OnStart();
        var delay = Between;
        foreach (var gift in Gifts.Children)
        {
            gift.Scale = Vec2.Zero;
            gift.ScaleTo(1, Pop).Delay(delay += Between).Ease(Ease.BackOut);
        }
    }
}
