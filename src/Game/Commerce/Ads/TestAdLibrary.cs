using System.Globalization;
using Newtonsoft.Json;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The ad library of a desktop, which has no ads: tests that say so take their place. Like any other it answers later, by
/// <see cref="AdEvents"/>. Robots and tests order what it does.
/// </summary>
public static class TestAdLibrary
{
    private const string Platform = "test";

    public const int DefaultPauseMinutes = 20;

    private static readonly PerStage<Orders> orders = new(static () => new());

    /// <summary>Whether there are ads at all.</summary>
    public static bool HasAds { get => orders.Value.Fill; set => orders.Value.Fill = value; }
    /// <summary>Whether ads fail when they are to be shown.</summary>
    public static bool ShouldFail { get => orders.Value.Fails; set => orders.Value.Fails = value; }
    /// <summary>Minutes of play from one ad that nobody asked for to the next, and before the first.</summary>
    public static int PauseMinutes { get => orders.Value.Pause; set => orders.Value.Pause = value; }
    /// <summary>Whether there are banners. They only take room while they have nothing to tell.</summary>
    public static bool HasBanner { get => orders.Value.HasBanner; set => orders.Value.HasBanner = value; }
    public static string Ecpm { get => orders.Value.Earnings; set => orders.Value.Earnings = value; }

    /// <summary>Whether one covers the screen, or is about to.</summary>
    public static bool IsShowing { get => orders.Value.Showing; internal set => orders.Value.Showing = value; }
    public static bool IsReady => HasAds && !IsShowing;
    public static bool IsInterstitialReady => IsReady && Stage.Clock.RealTime - orders.Value.LastAd >= PauseMinutes * 60;

    private static Node? Banner => Stage.Persistent.Find(nameof(Banner));

    public static void Show(AdKind kind)
    {
        if (kind == AdKind.interstitial ? !IsInterstitialReady : !IsReady) return;
        if (kind == AdKind.interstitial) orders.Value.LastAd = Stage.Clock.RealTime;
        IsShowing = !ShouldFail;
        Stage.Post(() =>
        {
            if (IsShowing) Stage.Persistent.Add(TestAd.Create(kind));
            else AdEvents.Instance.onAdFailedToDisplay(CreateEventJson(kind));
        });
    }

    /// <summary>A strip at the lower edge, below dialogs.</summary>
    public static void ShowBanner()
    {
        if (Banner is not null || !HasAds || !HasBanner) return;
        var text = new Label { Text = "Test banner: a real ad would be here", TextSize = Theme.Small };
        Stage.Persistent.Add(new Canvas(nameof(Banner))
        {
            Order = 50,
            Children = [new Panel
            {
                Color = Theme.Ink, Anchor = BottomRow, Height = AdManager.BannerCanvasHeight, Y = AdManager.BannerCanvasHeight / 2, Touchable = true,
                Children = [text],
            }],
        });
        Load(AdKind.banner);
    }

    public static void HideBanner() => Banner?.DestroyNow();

    public static void Load(AdKind kind) => Stage.Post(() => AdEvents.Instance.onAdLoaded(CreateEventJson(kind)));

    public static string CreateEventJson(AdKind kind) =>
        JsonConvert.SerializeObject(new Dictionary<string, string>
        {
            ["platform"] = Platform, ["adType"] = $"{kind}", ["id"] = $"test-{kind}", ["videoId"] = "",
        });

    private sealed class Orders
    {
        public bool Fill = true, Fails, Showing, HasBanner = Settings.AdBanner == "on";
        public int Pause = int.TryParse(Settings.AdPauseMinutes, CultureInfo.InvariantCulture, out var minutes) ? minutes : DefaultPauseMinutes;
        public double LastAd;
        public string Earnings = "";
    }
}
