/*
 * Gates rewarded videos by readiness, a quota per time window, a wait per place and the player's
 * level, and gives the reward afterwards. TryShow remembers the place and starts the video; the ad
 * library's events, subscribed from OnCreate to OnDestroy, later count the view and lead to Reward
 * after a short delay. The counters are in the player data, but the start times and the current
 * place belong to this component, so a new instance begins without waits.
 */
namespace Quillet.Game;

/// <summary>Decides when a video may be offered, shows it, and gives what it was watched for.</summary>
public sealed class AdManager : Component
{
    // Where videos are offered
    public const string REWARD_GAME = "game_rewarded_video", REWARD_Bee = "reward_bee";

    private const string ShowFailMsg = "No internet connection";
    private const float RewardDelay = 0.1f;

    /// <summary>When the last video of each place began.</summary>
    private readonly Dictionary<string, double> locationSatrtTimeMap = [];
    /// <summary>
    /// Set by TryShow and read when the delayed Reward runs, because the library's events don't
    /// carry this place.
    /// </summary>
    private string currentLocation = "";

    /// <summary>Tells whether a video is ready, when that changes.</summary>
    public event Action<bool>? onRewardedVideoAvailabilityChangedEvent;

    private static DataManager Data => AppFacade.Instance.GetDataManager;
    private static UserConfigADs ADsConfig => Data.BusinessData.ConfigData.ADsConfig;

    // ---- may it be offered? ----

    /// <summary>Whether there is a video to watch at all.</summary>
    public bool NormalVideoIsAvailable()
    {
        if (!ADUtil.IsRewardVideoReady()) return false;
        // Asking for a video also renews an expired quota, so callers must do this before they
        // read VideoShowTimes.
        ResetRewardVideoTimes();
        return true;
    }

    /// <summary>
    /// The first check fails if the config is null, so the second one can read its wait time.
    /// </summary>
    public bool GameVideoIsAvailable() =>
        GameVideoIsAvailable_IgnoreCD() && IsLocationAvalible(REWARD_GAME, ADsConfig.GamePlayRewardVideoConfig_!.VideoWaitTime);

    /// <summary>
    /// The order matters: NormalVideoIsAvailable may set the counter to 0 before IsMatchMaxCount
    /// compares it.
    /// </summary>
    public bool GameVideoIsAvailable_IgnoreCD() => ADsConfig.GamePlayRewardVideoConfig_ is { IsShown: true } config
        && NormalVideoIsAvailable() && IsMatchMaxCount() && Data.LevelData.CurrentAbsUnlockLevel >= config.BeginLevel;

    // Nothing is offered there yet.
    public bool WrongWordVideoIsAvailable() => false;
    public bool ButterFlyGameVideoIsAvailable() => false;
    public bool HalloweenGameVideoIsAvailable() => false;
    public bool SubWorldVideoIsAvailable() => false;

    /// <summary>
    /// True while views are left: with a maximum of 5, it turns false once the fifth is counted.
    /// </summary>
    public bool IsMatchMaxCount() => Data.PlayerData.VideoShowTimes < ADsConfig.VideoMaxCount;

    /// <summary>
    /// The wait runs from the start of the last video, and a place without one is free at once.
    /// With a start at 100 and a wait of 60, the place is still blocked at 160 and free just after.
    /// </summary>
    public bool IsLocationAvalible(string location, int cdTime) =>
        !locationSatrtTimeMap.TryGetValue(location, out var start) || Stage.Clock.RealTime - start > cdTime;

    /// <summary>There is none yet.</summary>
    public bool IsBannerAvailable() => false;
    public float GetBannerHeight() => 150;
    public void ShowBanner() { }
    public void HideBanner() { }

    // ---- shows ----

    /// <summary>These answer whether a video began; if none is ready, they say so to the player.</summary>
    public bool ShowGameRewardVideo() => TryShow(REWARD_GAME);
    public bool ShowBeeRewardVideo() => TryShow(REWARD_Bee);
    public void ShowButterFlyGameRewardVideo() { }
    public void ShowHalloweenGameRewardVideo() { }
    public void ShowSubworldRewardVideo() { }

    public void LoadRewardVideo() { }
    public void LoadInterstitial(string location) { }
    public void ShowInterstitial(string location) { }
    public void ShowInterstitialIgnoreCondition(string location) { }

    /// <summary>The newest level, by which ads between levels are rationed.</summary>
    public void SetGameLevel(int level) { }

    protected override void OnCreate()
    {
        AdEvents.OnVideoAdRewardedEvent += onUserEarnedReward;
        AdEvents.OnAdClosedEvent += onAdClosed;
    }

    protected override void OnDestroy()
    {
        // The events are static, so without this they would keep calling the destroyed component,
        // and views would be counted more than once.
        AdEvents.OnVideoAdRewardedEvent -= onUserEarnedReward;
        AdEvents.OnAdClosedEvent -= onAdClosed;
    }

    private bool TryShow(string location)
    {
        // Only readiness is checked here; quota, wait and level are left to GameVideoIsAvailable.
        if (!NormalVideoIsAvailable())
        {
            Toast.instance?.ShowMessage(ShowFailMsg);
            return false;
        }
        currentLocation = location;
        locationSatrtTimeMap[location] = Stage.Clock.RealTime;
        // Cleared for each video, so that true can only come from a bee reward given after this
        // start.
        BeeMgr.isReward = false;
        ADUtil.ShowRewardVideo();
        onRewardedVideoAvailabilityChangedEvent?.Invoke(false);
        return true;
    }

    private void onUserEarnedReward(string platform, string id, string videoId)
    {
        var player = Data.PlayerData;
        // This total isn't reset with the quota, unlike VideoShowTimes.
        player.VideoTotalShowTimes++;
        player.VideoShowTimes++;
        if (LevelMaster.instance is { } master) master.gamePtr.watchVideoCount++;
        After(RewardDelay, () => Reward(currentLocation));
    }

    private void onAdClosed(string adType, string platform, string id, string videoId) => onRewardedVideoAvailabilityChangedEvent?.Invoke(true);

    private void Reward(string eventName)
    {
        // Chosen before tvWrong3Guid is cleared below, since the statistics need its old value. A
        // bee video takes precedence over that flag.
        var location = eventName == REWARD_Bee ? PropStatisticsData.RewardLocation.bee_ad
            : Data.ProcessData.tvWrong3Guid ? PropStatisticsData.RewardLocation.Wrong3TV
            : PropStatisticsData.RewardLocation.game_rewarded_ad;
        if (eventName == REWARD_Bee)
        {
            BeeMgr.isReward = true;
            BeeMgr.showBee?.Invoke();
        }
        else
        {
            Data.ProcessData.tvWrong3Guid = false;
            DialogController.instance?.ShowDialog(DialogType.HintRewardDialog, DialogShow.REPLACE_CURRENT);
        }
        // The view was already counted in onUserEarnedReward, so the last permitted video raises
        // this event itself.
        if (!IsMatchMaxCount()) EventDispatcher.TriggerEvent(GlobalEvents.RewardVideoRunOutOf);
        PlayerInfoUtils.Setad_video_completed();
        Data.PropStatisticsData.AddReward(location, 1, 0, 0, 0);
    }

    /// <summary>Begins to count anew after some hours.</summary>
    private static void ResetRewardVideoTimes()
    {
        var player = Data.PlayerData;
        // With a cycle of 24 hours and a reset at 8:00, the first check from 8:00 on the next day
        // resets again. The new cycle starts at that check, not at the end of the old one.
        if ((Stage.Clock.Now - player.ResetVideoTime).TotalHours < ADsConfig.VideoCycleHours) return;
        player.VideoShowTimes = player.VideoShowFailTimes = player.ButterflyVideoShowTimes = player.HalloweenLifeVideoShowTimes = 0;
        player.WrongWordVideoCloseTimesOneDay = 0;
        player.ResetVideoTime = Stage.Clock.Now;
    }
}
