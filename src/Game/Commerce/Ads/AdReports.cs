namespace Quillet.Game;

/// <summary>Reports which ads the player has seen, and what these ads have earned.</summary>
public static class AdReports
{
    private const string BannerLocation = "HomeBanner";

    // GlobalEvents.GEWatched_Ad passes one of these numbers for the kind of ad.
    private const int WatchedVideo = 1;
    private const int WatchedInterstitial = 2;

    public static void ReportBanner(AdEvents.Param ad)
    {
        var model = CreateModel(BannerLocation, ad, ADUtil.FetchBannerAdEcpm());
        BQAnalyReport.BannerAD(model);
        ReportDataManager.AD_INCOME(model.ecpm);
    }

    /// <param name="location">The place in the game where the ad was shown.</param>
    public static void ReportInterstitial(string location, AdEvents.Param ad)
    {
        var model = CreateModel(location, ad, ADUtil.FetchInterAdEcpm());
        EventDispatcher.TriggerEvent(GlobalEvents.GEWatched_Ad, WatchedInterstitial, model.ecpm);
        BQAnalyReport.InterAD(model);
        ReportDataManager.AD_INCOME(model.ecpm);
    }

    /// <summary>Reports a video that the player has watched to its end.</summary>
    /// <param name="location">The place in the game where the video was offered.</param>
    /// <param name="ecpm">The earnings per thousand impressions, as text.</param>
    public static void ReportVideo(string location, AdEvents.Param ad, string ecpm)
    {
        ReportDataManager.AllRewardedVideoComplete(location);
        BQAnalyReport.AdVideoComplete(AdManager.GetVideoEnterPathName(location), ad.platform, ad.id, ecpm);
        var model = CreateModel(location, ad, ecpm);
        EventDispatcher.TriggerEvent(GlobalEvents.GEWatched_Ad, WatchedVideo, model.ecpm);
        // The report about the current level contains this number.
        if (LevelMaster.Instance is { } master) master.gamePtr.watchVideoCount++;
        BQAnalyReport.RewardAD(model);
        ReportDataManager.AD_INCOME(model.ecpm);
    }

    private static AdModel CreateModel(string location, AdEvents.Param ad, string ecpm) => new()
    {
        ingame_position = location,
        ad_platform = ad.platform,
        placement_id = ad.id,
        video_id = ad.videoId,
        ecpm = float.TryParse(ecpm, out var value) ? value : 0,
    };
}
