using System.Globalization;
using Newtonsoft.Json;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// Replaces the ad library of a phone with test ads, since there are no real ads on desktops. Like a real library, it calls the methods of
/// <see cref="AdEvents"/> with a delay. Tests set the properties to control its behaviour.
/// </summary>
public static class TestAdLibrary
{
    private const string Platform = "test";

    public const int DefaultPauseMinutes = 20;

    private static readonly PerStage<State> StatePerStage = new(static () => new());

    private static State Current => StatePerStage.Value;

    /// <summary>Whether any ads are available.</summary>
    public static bool HasAds { get => Current.HasAds; set => Current.HasAds = value; }

    /// <summary>Whether ads report an error instead of being shown.</summary>
    public static bool ShouldFail { get => Current.ShouldFail; set => Current.ShouldFail = value; }

    /// <summary>The minimum number of minutes between two full-screen ads, and before the first one.</summary>
    public static int PauseMinutes { get => Current.PauseMinutes; set => Current.PauseMinutes = value; }

    /// <summary>Whether banners are available. Off by default, since a test banner only takes up space.</summary>
    public static bool HasBanner { get => Current.HasBanner; set => Current.HasBanner = value; }

    /// <summary>The earnings per thousand impressions that test ads report, as a decimal number.</summary>
    public static string Ecpm { get => Current.Ecpm; set => Current.Ecpm = value; }

    /// <summary>Whether an ad covers the screen now, or will do so in the next frame.</summary>
    public static bool IsShowing { get => Current.IsShowing; internal set => Current.IsShowing = value; }

    public static bool IsReady => HasAds && !IsShowing;
    public static bool IsInterstitialReady => IsReady && Stage.Clock.RealTime - Current.LastInterstitialTime >= PauseMinutes * 60;

    private static Node? Banner => Stage.Persistent.Find(nameof(Banner));

    public static void Show(AdKind kind)
    {
        var isAvailable = kind == AdKind.interstitial ? IsInterstitialReady : IsReady;
        if (!isAvailable) return;
        if (kind == AdKind.interstitial) Current.LastInterstitialTime = Stage.Clock.RealTime;
        IsShowing = !ShouldFail;
        Stage.Post(() =>
        {
            if (IsShowing) Stage.Persistent.Add(TestAd.Create(kind));
            else AdEvents.Instance.onAdFailedToDisplay(CreateEventJson(kind));
        });
    }

    /// <summary>Shows a test banner at the lower edge of the screen. Dialogs are drawn over it.</summary>
    public static void ShowBanner()
    {
        if (Banner is not null || !HasAds || !HasBanner) return;
        var text = new Label { Text = "Test banner: a real ad would be here", TextSize = Theme.Small };
        Stage.Persistent.Add(new Canvas(nameof(Banner))
        {
            DrawOrder = 50,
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

    private sealed class State
    {
        public bool HasAds = true;
        public bool ShouldFail;
        public bool IsShowing;
        public bool HasBanner = Settings.AdBanner == "on";
        public int PauseMinutes = int.TryParse(Settings.AdPauseMinutes, CultureInfo.InvariantCulture, out var minutes) ? minutes : DefaultPauseMinutes;
        public double LastInterstitialTime;
        public string Ecpm = "";
    }
}
