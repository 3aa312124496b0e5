using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// Stands in for a video or a full-screen ad, and says so: one of the game's landscapes, for a few seconds. Whoever waits for a
/// video's end is rewarded; whoever closes it before is not.
/// </summary>
public sealed class TestAd(AdKind kind) : TestPage
{
    private const int Length = 5, Worlds = 10;

    private readonly Label seconds = new() { TextSize = Theme.Heading };
    private readonly Panel ring = new() { Picture = "ui/ring", Anchor = Fill, FillFrom = FillFrom.CounterClockwise };

    private bool IsVideo => kind == AdKind.rewardVideo;

    public static Node Create(AdKind kind)
    {
        var ad = new TestAd(kind);
        var (title, why) = ad.IsVideo
            ? ("Test video", "A real video would play here. Your reward comes at its end.")
            : ("Test ad", "A real ad would be here. Close it whenever you like.");
        var close = new Button
        {
            Name = "Close", Picture = Theme.Blue.Square, Icon = "ui/close", IconSize = 44, Size = (92, 92), Anchor = TopRight,
            Position = (-66, -66), Click = () => ad.End(watched: false),
        };
        var clock = new Node
        {
            Anchor = TopLeft, Position = (66, -66), Size = (84, 84),
            Children = [new Panel { Picture = "ui/ring", Anchor = Fill, Color = Color.White.Fade(0.3f) }, ad.ring, ad.seconds],
        };
        // It hides the game, as a real one would.
        return new Canvas(nameof(TestAd))
        {
            Order = 200,
            Children = [
                Land(),
                new TopShade("#06203a55"),
                new Caption(title, Theme.Heading, Theme.Blue) { Anchor = Top, Y = -66 },
                new Panel
                {
                    Picture = "ui/card-plain", Size = (620, 130), Anchor = Bottom, Y = 120,
                    Children = [new Label { Text = why, TextSize = Theme.Small + 2, Color = Theme.Ink, Size = (540, 90), Wrap = true }],
                },
                clock, close,
            ],
            Components = [ad],
        };
    }

    protected override void OnStart()
    {
        base.OnStart();
        PlatformEvents.RaiseViewDidDisappear();
        this.TweenValue(Length, 0, Length, Show).Ease(Ease.Linear).Then(() => End(watched: true));
        AdEvents.Instance.onAdDisplayed(TestAdLibrary.CreateEventJson(kind));
    }

    protected override void Leave() => End(watched: false);

    /// <summary>Now this one, now that.</summary>
    private static Panel Land()
    {
        var place = (int)(Stage.Clock.Frame % (Worlds * Const.NUM_SUBWORLD));
        var land = Landscape.CreatePanel($"{place / Const.NUM_SUBWORLD + 1}_{place % Const.NUM_SUBWORLD + 1}");
        land.Touchable = true;
        return land;
    }

    private void Show(float left)
    {
        seconds.SetNumber((int)MathF.Ceiling(left));
        ring.Fill = left / Length;
    }

    private void End(bool watched)
    {
        if (!ActiveInHierarchy) return;
        Node.DestroyNow();
        TestAdLibrary.IsShowing = false;
        PlatformEvents.RaiseViewDidAppear();
        if (watched && IsVideo) AdEvents.Instance.onUserEarnedReward(TestAdLibrary.CreateEventJson(kind));
        AdEvents.Instance.onAdClosed(TestAdLibrary.CreateEventJson(kind));
    }
}
