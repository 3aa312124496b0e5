/*
 * Simulates a rewarded video with a five-second countdown. Make puts this component on a canvas
 * together with a screen and a card, and OnStart listens for the back key and starts the
 * countdown. The countdown, the close button and the back key all lead to End, which destroys the
 * page and raises the ad events; only the countdown passes watched as true.
 */
namespace Quillet.Game;

/// <summary>
/// Stands in for a rewarded video and says so. Whoever waits for its end is rewarded; whoever closes it before is not.
/// </summary>
public sealed class TestVideo : Component
{
    private const int Length = 5;
    private const string RewardVideo = "rewardVideo", Platform = "test";

    private readonly Label seconds = new() { TextSize = Theme.Title, Color = Theme.Purple };
    private readonly Panel ring = new()
    {
        Picture = "ui/ring", Anchor = Anchor.Fill, Color = Theme.Purple, FillFrom = FillFrom.CounterClockwise,
    };

    public static Node Make()
    {
        var video = new TestVideo();
        // It hides the game, as a real one would.
        var screen = new Panel { Anchor = Anchor.Fill, Color = Theme.Ink, Touchable = true };
        var card = new Card("Test video", Theme.Purple)
        {
            Close = () => video.End(watched: false),
            Children = [
                new Paragraph("This is only a test: a real video would play here."),
                new Panel { Picture = "ui/ring", Size = (170, 170), Color = Theme.Purple.Color.Fade(0.15f), Children = [video.ring, video.seconds] },
                new Paragraph("Your reward comes at its end. If you close it before, there is none.") { TextSize = Theme.Small + 2, Color = Theme.SoftInk },
            ],
        };
        Entrance.Of(card).Trigger("show");
        return new Canvas(nameof(TestVideo)) { Order = 200, Children = [screen, card], Components = [video] };
    }

    protected override void OnStart()
    {
        AppFacade.Instance.GetKeyEventManager?.AddBackPressListener(KeyEventManager.Priority.hppp, OnBackPressed);
        this.Number(Length, 0, Length, Show).Ease(Ease.Linear).Then(() => End(watched: true));
    }

    protected override void OnDestroy() => AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.hppp, OnBackPressed);

    private void Show(float left)
    {
        // Rounds up, so 0 appears only at the very end: with 4.2 left, the label shows 5 and the
        // ring is filled to 0.84.
        seconds.SetNumber((int)MathF.Ceiling(left));
        ring.Fill = left / Length;
    }

    private bool OnBackPressed()
    {
        End(watched: false);
        return true;
    }

    private void End(bool watched)
    {
        // Several triggers can call this, so a call after the page is gone must not raise the
        // events again.
        if (!Alive) return;
        Node.DestroyNow();
        // The reward is raised before the close event, which follows in both cases.
        if (watched) AdEvents.onUserEarnedReward(Platform, "", "");
        AdEvents.onAdClosed(RewardVideo, Platform, "", "");
    }
}
