namespace Quillet.Game;

/// <summary>
/// Decides which ads may be shown and when, starts them, and gives the rewards for videos. Before a feature shows the button for a video, it must
/// check whether the video may be offered (<c>…VideoIsAvailable</c>). When the player clicks the button, the only remaining condition is that a video
/// is still available.
/// </summary>
public sealed partial class AdManager : Component
{
    // Places where videos are offered. Reports send these names.
    public const string REWARD_SHOP = "shop_rewarded_video", REWARD_GAME = "game_rewarded_video", REWARD_LACKCOIN = "lackcoin_rewarded_video";
    public const string REWARD_BONUSWORD = "bonusword_rewarded_video", REWARD_SUBWORLD = "subworld_rewarded_video";
    public const string REWARD_BUTTERFLY = "butterfly_rewarded_video", REWARD_BUTTERFLY_GAME = "butterfly_game_rewarded_video";
    public const string REWARD_WrongWord = "wrong_word_rewarded_video", REWARD_PiggyBank = "piggy_bank_rewarded_video";
    public const string REWARD_HalloweenLife = "halloween_life_rewarded_video", REWARD_HalloweenGame = "halloween_game_rewarded_video";
    public const string REWARD_Bee = "reward_bee";

    /// <summary>
    /// In the tile games, the name of a place where a video is offered begins with this text. The name of the tool that the player gets for the video
    /// follows.
    /// </summary>
    public const string REWARD_Tile = "Tile_Reward_";

    // The places where other ads are shown
    public const string Location_PassLevel = "complete", Location_Banner = "HomeBanner", Location_RewardVideo = "reward";

    public const string ShowFailMsg = "No internet connection";

    // The event GlobalEvents.GEWatched_Ad passes one of these numbers for the kind of ad.
    private const int WatchedVideo = 1, WatchedInterstitial = 2;

    /// <summary>When the last ad at each place was started. Uses <see cref="Clock.RealTime"/>, which doesn't depend on the computer's clock.</summary>
    private readonly Dictionary<string, double> lastStartTimes = [];

    private readonly AdModel videoModel = new(), interstitialModel = new(), bannerModel = new();

    /// <summary>Called when the player has received the reward for the current video.</summary>
    private Action<string>? onRewarded;

    private bool isInitialized;

    /// <summary>The place in the game where the most recent ad was started.</summary>
    public string currentLocation { get; private set; } = "";

    /// <summary>Raised when a video may have become available or unavailable. The argument says whether one is available now.</summary>
    public event Action<bool>? onRewardedVideoAvailabilityChangedEvent;

    public static UserConfigADs ADsConfig => Data.BusinessData.ConfigData.ADsConfig;

    /// <summary>Initialises the ad library. Called by each scene that may show ads; only the first call has an effect.</summary>
    public void Init()
    {
        if (isInitialized) return;
        isInitialized = true;
        KeelLog.Log.Info("AD manager do init");
        ADUtil.InitAdlib();
        ReportDataManager.ADInit();
    }

    protected override void OnCreate()
    {
        AdEvents.OnAdLoadedEvent += OnAdLoaded;
        AdEvents.OnAdDisplayedEvent += OnAdDisplayed;
        AdEvents.OnAdClosedEvent += OnAdClosed;
        AdEvents.OnAdDisplayFailedEvent += OnAdFailedToDisplay;
        AdEvents.OnVideoAdRewardedEvent += OnUserEarnedReward;
        foreach (var changeEvent in BusinessConfigManager.ChangeEvents) EventDispatcher.AddEventListener(changeEvent, OnConfigLoaded);
        // Hides the banner when the player removes ads. Not every screen with a banner does this itself.
        EventDispatcher.AddEventListener(GlobalEvents.RemoveAd, HideBanner);
    }

    protected override void OnDestroy()
    {
        AdEvents.OnAdLoadedEvent -= OnAdLoaded;
        AdEvents.OnAdDisplayedEvent -= OnAdDisplayed;
        AdEvents.OnAdClosedEvent -= OnAdClosed;
        AdEvents.OnAdDisplayFailedEvent -= OnAdFailedToDisplay;
        AdEvents.OnVideoAdRewardedEvent -= OnUserEarnedReward;
    }

    private static void OnConfigLoaded() => ResetRewardVideoTimes();

    /// <summary>Records the place and time of the ad, then starts it.</summary>
    private void ShowAd(string location, Action? show)
    {
        currentLocation = location;
        lastStartTimes[location] = Stage.Clock.RealTime;
        show?.Invoke();
    }

    // ---- callbacks of the ad library ----

    private void OnAdLoaded(string adKind, string platform, string id, string videoId)
    {
        if (adKind != nameof(AdKind.banner)) return;
        FillModel(bannerModel, Location_Banner, platform, id, videoId, ADUtil.FetchBannerAdEcpm());
        BQAnalyReport.BannerAD(bannerModel);
        ReportDataManager.AD_INCOME(bannerModel.ecpm);
        onRewardedVideoAvailabilityChangedEvent?.Invoke(ADUtil.IsRewardVideoReady());
    }

    private void OnAdDisplayed(string adKind, string platform, string id, string videoId)
    {
        if (adKind != nameof(AdKind.interstitial)) return;
        Data.AdData.InterstitialAdDisplayCount++;
        Data.AdData.HasSeenInterstitial = true;
        BQAnalyReport.AdInterstitialComplete(GetInterstitialPath(), platform, id, ADUtil.FetchInterAdEcpm());
    }

    private void OnAdClosed(string adKind, string platform, string id, string videoId)
    {
        if (adKind == nameof(AdKind.interstitial))
        {
            FillModel(interstitialModel, currentLocation, platform, id, videoId, ADUtil.FetchInterAdEcpm());
            EventDispatcher.TriggerEvent(GlobalEvents.GEWatched_Ad, WatchedInterstitial, interstitialModel.ecpm);
            BQAnalyReport.InterAD(interstitialModel);
            ReportDataManager.AD_INCOME(interstitialModel.ecpm);
        }
        else if (adKind == nameof(AdKind.rewardVideo))
        {
            if (currentLocation == REWARD_Bee) BeeMgr.isReward = false;
            onRewardedVideoAvailabilityChangedEvent?.Invoke(ADUtil.IsRewardVideoReady());
        }
    }

    private void OnAdFailedToDisplay(string adKind, AdError error, string platform, AdEvents.Param param)
    {
        Data.PlayerData.VideoShowFailTimes++;
        BQAnalyReport.AdVideoShowFail(GetVideoEnterPathName(currentLocation), platform, param.id);
        if (adKind == nameof(AdKind.rewardVideo)) Toast.Instance?.ShowMessage("The video couldn't be shown. Please try again.");
    }

    private static void FillModel(AdModel model, string place, string platform, string id, string videoId, string ecpm)
    {
        model.ingame_position = place;
        model.ad_platform = platform;
        model.placement_id = id;
        model.video_id = videoId;
        model.ecpm = float.TryParse(ecpm, out var value) ? value : 0;
    }
}
