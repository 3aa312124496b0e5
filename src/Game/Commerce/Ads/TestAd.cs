using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// Appears instead of a real ad, and tells the player so. Shows one of the game's landscapes for a few seconds. The player only gets the reward
/// for a video after watching it to the end.
/// </summary>
public sealed class TestAd(AdKind kind) : TestPage
{
    private const int DurationSeconds = 5;
    private const int WorldCount = 10;

    // The clock in the corner
    private readonly Label seconds = new() { TextSize = Theme.Heading };
    private readonly Panel ring = new() { Picture = "ui/ring", Anchor = Fill, FillFrom = FillFrom.CounterClockwise };

    private bool IsVideo => kind == AdKind.rewardVideo;

    public static Node Create(AdKind kind)
    {
        var ad = new TestAd(kind);
        var (title, explanation) = ad.IsVideo
            ? ("Test video", "A real video would play here. Your reward comes at its end.")
            : ("Test ad", "A real ad would be here. Close it whenever you like.");
        // Covers the whole game, as a real ad would.
        return new Canvas(nameof(TestAd))
        {
            DrawOrder = 200,
            Children = [
                CreateLandscape(),
                new TopShade("#06203a55"),
                new Caption(title, Theme.Heading, Theme.Blue) { Anchor = Top, Y = -66 },
                new Panel
                {
                    Picture = "ui/card-plain", Size = (620, 130), Anchor = Bottom, Y = 120,
                    Children = [new Label { Text = explanation, TextSize = Theme.Small + 2, Color = Theme.Ink, Size = (540, 90), Wrap = true }],
                },
                ad.CreateClock(),
                ad.CreateCloseButton(),
            ],
            Components = [ad],
        };
    }

    private Node CreateClock() => new()
    {
        Anchor = TopLeft, Position = (66, -66), Size = (84, 84),
        Children = [new Panel { Picture = "ui/ring", Anchor = Fill, Color = Color.White.Fade(0.3f) }, ring, seconds],
    };

    private Button CreateCloseButton() => new()
    {
        Name = "Close", Picture = Theme.Blue.Square, Icon = "ui/close", IconSize = 44, Size = (92, 92),
        Anchor = TopRight, Position = (-66, -66), Click = () => End(wasWatched: false),
    };

    protected override void OnStart()
    {
        base.OnStart();
        PlatformEvents.RaiseViewDidDisappear();
        this.TweenValue(DurationSeconds, 0, DurationSeconds, ShowSecondsLeft).Ease(Ease.Linear).Then(() => End(wasWatched: true));
        AdEvents.Instance.onAdDisplayed(TestAdLibrary.CreateEventJson(kind));
    }

    protected override void Cancel() => End(wasWatched: false);

    /// <summary>Creates a picture of one of the game's landscapes. The number of the current frame decides which one.</summary>
    private static Panel CreateLandscape()
    {
        var index = (int)(Stage.Clock.Frame % (WorldCount * Const.NUM_SUBWORLD));
        var world = index / Const.NUM_SUBWORLD + 1;
        var subWorld = index % Const.NUM_SUBWORLD + 1;
        var landscape = Landscape.CreatePanel($"{world}_{subWorld}");
        landscape.Touchable = true;
        return landscape;
    }

    private void ShowSecondsLeft(float secondsLeft)
    {
        seconds.SetNumber((int)MathF.Ceiling(secondsLeft));
        ring.Fill = secondsLeft / DurationSeconds;
    }

    private void End(bool wasWatched)
    {
        if (!ActiveInHierarchy) return;
        Node.DestroyNow();
        TestAdLibrary.IsShowing = false;
        PlatformEvents.RaiseViewDidAppear();
        if (wasWatched && IsVideo) AdEvents.Instance.onUserEarnedReward(TestAdLibrary.CreateEventJson(kind));
        AdEvents.Instance.onAdClosed(TestAdLibrary.CreateEventJson(kind));
    }
}
