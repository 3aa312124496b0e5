namespace Quillet.Game;

/// <summary>
/// Stands in for a video or a full-screen ad, and says so. Whoever waits for a video's end is rewarded; whoever closes it before
/// is not.
/// </summary>
public sealed class TestAd(AdKind kind) : TestPage
{
    private const int Length = 5;

    private readonly Label seconds = new() { TextSize = Theme.Title, Color = Theme.Purple.Dark };
    private readonly Panel ring = new()
    {
        Picture = "ui/ring", Anchor = Anchor.Fill, Color = Theme.Purple, FillFrom = FillFrom.CounterClockwise,
    };

    private bool IsVideo => kind == AdKind.rewardVideo;

    public static Node Make(AdKind kind)
    {
        var ad = new TestAd(kind);
        var (title, what, why) = ad.IsVideo
            ? ("Test video", "This is only a test: a real video would play here.", "Your reward comes at its end. If you close it before, there is none.")
            : ("Test ad", "This is only a test: a real ad would be here.", "Close it whenever you like.");
        // It hides the game, as a real one would.
        var screen = new Panel { Anchor = Anchor.Fill, Color = Theme.Ink, Touchable = true };
        var card = new Card(title, Theme.Purple)
        {
            Close = () => ad.End(watched: false),
            Children = [
                new Paragraph(what),
                new Panel { Picture = "ui/ring", Size = (170, 170), Color = Theme.Purple.Color.Fade(0.15f), Children = [ad.ring, ad.seconds] },
                new Paragraph(why) { TextSize = Theme.Small + 2, Color = Theme.SoftInk },
            ],
        };
        Entrance.Of(card).Trigger("show");
        return new Canvas(nameof(TestAd)) { Order = 200, Children = [screen, card], Components = [ad] };
    }

    protected override void OnStart()
    {
        base.OnStart();
        this.Number(Length, 0, Length, Show).Ease(Ease.Linear).Then(() => End(watched: true));
        AdEvents.Instance.onAdDisplayed(HouseAds.About(kind));
    }

    protected override void Leave() => End(watched: false);

    private void Show(float left)
    {
        seconds.SetNumber((int)MathF.Ceiling(left));
        ring.Fill = left / Length;
    }

    private void End(bool watched)
    {
        if (!Alive) return;
        Node.DestroyNow();
        HouseAds.IsShowing = false;
        if (watched && IsVideo) AdEvents.Instance.onUserEarnedReward(HouseAds.About(kind));
        AdEvents.Instance.onAdClosed(HouseAds.About(kind));
    }
}
