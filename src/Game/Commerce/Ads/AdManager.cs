namespace Quillet.Game;

/// <summary>
/// Decides where and when a video or an ad may come, starts it, and gives what it was watched for. A feature asks whether a video
/// may be offered before it offers one; when the player accepts, the video only has to be there.
/// </summary>
public sealed partial class AdManager : Component
{
    // Where videos are offered
    public const string REWARD_SHOP = "shop_rewarded_video", REWARD_GAME = "game_rewarded_video", REWARD_LACKCOIN = "lackcoin_rewarded_video";
    public const string REWARD_BONUSWORD = "bonusword_rewarded_video", REWARD_SUBWORLD = "subworld_rewarded_video";
    public const string REWARD_BUTTERFLY = "butterfly_rewarded_video", REWARD_BUTTERFLY_GAME = "butterfly_game_rewarded_video";
    public const string REWARD_WrongWord = "wrong_word_rewarded_video", REWARD_PiggyBank = "piggy_bank_rewarded_video";
    public const string REWARD_HalloweenLife = "halloween_life_rewarded_video", REWARD_HalloweenGame = "halloween_game_rewarded_video";
    public const string REWARD_Bee = "reward_bee";
    /// <summary>Followed by what the tile games give for it.</summary>
    public const string REWARD_Tile = "Tile_Reward_";

    // Where other ads come
    public const string Location_PassLevel = "complete", Location_Banner = "HomeBanner", Location_RewardVideo = "reward";

    public const string ShowFailMsg = "No internet connection";

    /// <summary>When the last ad of each place began, by a clock that nobody can set.</summary>
    private readonly Dictionary<string, double> locationSatrtTimeMap = [];
    private readonly AdModel rewardModel = new(), interModel = new(), bannerModel = new();
    private Action<string>? onRewarded;
    private bool isInit;

    /// <summary>The place of the ad that was started last.</summary>
    public string currentLocation { get; private set; } = "";

    /// <summary>Tells whether a video is ready, when that may have changed.</summary>
    public event Action<bool>? onRewardedVideoAvailabilityChangedEvent;

    public static UserConfigADs ADsConfig => Data.BusinessData.ConfigData.ADsConfig;

    /// <summary>Wakes the ad library, once, when the first scene that may show ads is there.</summary>
    public void Init()
    {
        if (isInit) return;
        isInit = true;
        KeelLog.Log.Info("AD manager do init");
        ADUtil.InitAdlib();
        ReportDataManager.ADInit();
    }

    protected override void OnCreate()
    {
        AdEvents.OnAdLoadedEvent += OnAdLoaded;
        AdEvents.OnAdDisplayedEvent += OnAdDisplayed;
        AdEvents.OnAdClosedEvent += onAdClosed;
        AdEvents.OnAdDisplayFailedEvent += onAdFailedToDisplay;
        AdEvents.OnVideoAdRewardedEvent += onUserEarnedReward;
        foreach (var news in BusinessConfigManager.ChangeEvents) EventDispatcher.AddEventListener(news, OnConfigDataGot);
        // Not every screen with a banner hears of it.
        EventDispatcher.AddEventListener(GlobalEvents.RemoveAd, HideBanner);
    }

    protected override void OnDestroy()
    {
        AdEvents.OnAdLoadedEvent -= OnAdLoaded;
        AdEvents.OnAdDisplayedEvent -= OnAdDisplayed;
        AdEvents.OnAdClosedEvent -= onAdClosed;
        AdEvents.OnAdDisplayFailedEvent -= onAdFailedToDisplay;
        AdEvents.OnVideoAdRewardedEvent -= onUserEarnedReward;
    }

    private static void OnConfigDataGot() => ResetRewardVideoTimes();

    /// <summary>Remembers where and when an ad began, then starts it.</summary>
    private void ShowAD(string location, Action? realAD)
    {
        currentLocation = location;
        locationSatrtTimeMap[location] = Stage.Clock.RealTime;
        realAD?.Invoke();
    }

    // ---- what the library tells ----

    private void OnAdLoaded(string adKind, string platform, string id, string videoId)
    {
        if (adKind != nameof(AdKind.banner)) return;
        Describe(bannerModel, Location_Banner, platform, id, videoId, ADUtil.FetchBannerAdEcpm());
        BQAnalyReport.BannerAD(bannerModel);
        ReportDataManager.AD_INCOME(bannerModel.ecpm);
        onRewardedVideoAvailabilityChangedEvent?.Invoke(ADUtil.IsRewardVideoReady());
    }

    private void OnAdDisplayed(string adKind, string platform, string id, string videoId)
    {
        if (adKind != nameof(AdKind.interstitial)) return;
        Data.AdData.InterstitialAdDisplayCount++;
        Data.AdData.HasSeenInterstitial = true;
        BQAnalyReport.AdInterstitialComplete(InterstitialPath(), platform, id, ADUtil.FetchInterAdEcpm());
    }

    private void onAdClosed(string adKind, string platform, string id, string videoId)
    {
        if (adKind == nameof(AdKind.interstitial))
        {
            Describe(interModel, currentLocation, platform, id, videoId, ADUtil.FetchInterAdEcpm());
            EventDispatcher.TriggerEvent(GlobalEvents.GEWatched_Ad, 2, interModel.ecpm);
            BQAnalyReport.InterAD(interModel);
            ReportDataManager.AD_INCOME(interModel.ecpm);
        }
        else if (adKind == nameof(AdKind.rewardVideo))
        {
            if (currentLocation == REWARD_Bee) BeeMgr.isReward = false;
            onRewardedVideoAvailabilityChangedEvent?.Invoke(ADUtil.IsRewardVideoReady());
        }
    }

    private void onAdFailedToDisplay(string adKind, AdError error, string platform, AdEvents.Param param)
    {
        Data.PlayerData.VideoShowFailTimes++;
        BQAnalyReport.AdVideoShowFail(GetVideoEnterPathName(currentLocation), platform, param.id);
        if (adKind == nameof(AdKind.rewardVideo)) Toast.instance?.ShowMessage("The video couldn't be shown. Please try again.");
    }

    private static void Describe(AdModel model, string place, string platform, string id, string videoId, string ecpm)
    {
        var earned = float.TryParse(ecpm, out var value) ? value : 0;
        (model.ingame_position, model.ad_platform, model.placement_id, model.video_id, model.ecpm) = (place, platform, id, videoId, earned);
    }
}
