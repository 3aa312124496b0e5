namespace Quillet.Game;

/// <summary>
/// Decides which ads may be shown and when, starts them, and gives the rewards for videos. Before a feature shows the button for a video, it must
/// check whether the video may be offered (<c>…VideoIsAvailable</c>). When the player clicks the button, the only remaining condition is that a video
/// is still available.
/// </summary>
public sealed partial class AdManager : Component
{
    // The places where videos are offered, see VideoPlace. Reports contain these names.
    public const string REWARD_SHOP = "shop_rewarded_video";
    public const string REWARD_GAME = "game_rewarded_video";
    public const string REWARD_LACKCOIN = "lackcoin_rewarded_video";
    public const string REWARD_BONUSWORD = "bonusword_rewarded_video";
    public const string REWARD_SUBWORLD = "subworld_rewarded_video";
    public const string REWARD_BUTTERFLY = "butterfly_rewarded_video";
    public const string REWARD_BUTTERFLY_GAME = "butterfly_game_rewarded_video";
    public const string REWARD_WrongWord = "wrong_word_rewarded_video";
    public const string REWARD_PiggyBank = "piggy_bank_rewarded_video";
    public const string REWARD_HalloweenLife = "halloween_life_rewarded_video";
    public const string REWARD_HalloweenGame = "halloween_game_rewarded_video";
    public const string REWARD_Bee = "reward_bee";

    /// <summary>
    /// In the tile games, the name of a place where a video is offered begins with this text. The name of the tool that the player gets for the video
    /// follows.
    /// </summary>
    public const string REWARD_Tile = "Tile_Reward_";

    /// <summary>The place of interstitials that are shown after a level.</summary>
    public const string Location_PassLevel = "complete";

    public const string ShowFailMsg = "No internet connection";

    /// <summary>When the last ad at each place was started. Uses <see cref="Clock.RealTime"/>, which doesn't depend on the computer's clock.</summary>
    private readonly Dictionary<string, double> lastStartTimes = [];

    private bool isInitialized;

    /// <summary>The place in the game where the latest ad was started.</summary>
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
        foreach (var changeEvent in BusinessConfigManager.ChangeEvents) EventDispatcher.AddEventListener(changeEvent, ResetExpiredVideoCounts);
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

    /// <summary>Records the place and time of the ad, then starts it.</summary>
    private void ShowAd(string location, Action show)
    {
        currentLocation = location;
        lastStartTimes[location] = Stage.Clock.RealTime;
        show();
    }

    // ---- events of the ad library; OnUserEarnedReward is in the part for videos ----

    private void OnAdLoaded(AdEvents.Param ad)
    {
        if (!ad.Is(AdKind.banner)) return;
        AdReports.ReportBanner(ad);
        NotifyVideoAvailability();
    }

    private void OnAdDisplayed(AdEvents.Param ad)
    {
        if (!ad.Is(AdKind.interstitial)) return;
        Data.AdData.InterstitialAdDisplayCount++;
        Data.AdData.HasSeenInterstitial = true;
        BQAnalyReport.AdInterstitialComplete(GetInterstitialReportName(), ad.platform, ad.id, ADUtil.FetchInterAdEcpm());
    }

    private void OnAdClosed(AdEvents.Param ad)
    {
        if (ad.Is(AdKind.interstitial)) AdReports.ReportInterstitial(currentLocation, ad);
        if (!ad.Is(AdKind.rewardVideo)) return;
        if (currentLocation == REWARD_Bee) BeeMgr.isReward = false;
        NotifyVideoAvailability();
    }

    private void OnAdFailedToDisplay(AdEvents.Param ad)
    {
        Data.PlayerData.VideoShowFailTimes++;
        BQAnalyReport.AdVideoShowFail(GetVideoEnterPathName(currentLocation), ad.platform, ad.id);
        if (ad.Is(AdKind.rewardVideo)) Toast.Instance?.ShowMessage("The video couldn't be shown. Please try again.");
    }

    private void NotifyVideoAvailability() => onRewardedVideoAvailabilityChangedEvent?.Invoke(ADUtil.IsRewardVideoReady());
}
