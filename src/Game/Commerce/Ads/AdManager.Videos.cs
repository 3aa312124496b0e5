using System.Globalization;

namespace Quillet.Game;

// Starts video ads. The player gets the reward as soon as the video has been watched; a dialog shows it afterwards.
public sealed partial class AdManager
{
    private const int DefaultRewardMinutes = 10;

    /// <summary>Called when the reward for the current video has been credited and its dialog opens.</summary>
    private Action<string>? onRewarded;

    // These methods start a video and return whether that was possible. If no video is available, the player sees a message.
    public bool ShowGameRewardVideo() => TryShow(REWARD_GAME);
    public bool ShowShopRewardVideo() => TryShow(REWARD_SHOP);
    public bool ShowBeeRewardVideo() => TryShow(REWARD_Bee);
    public bool ShowBonusWordRewardVideo() => TryShow(REWARD_BONUSWORD);
    public bool ShowSubworldRewardVideo() => TryShow(REWARD_SUBWORLD);
    public bool ShowButterFlyRewardVideo() => TryShow(REWARD_BUTTERFLY, needsConfig: true);
    public bool ShowButterFlyGameRewardVideo() => TryShow(REWARD_BUTTERFLY_GAME, needsConfig: true);
    public bool ShowHalloweenLifeRewardVideo() => TryShow(REWARD_HalloweenLife, needsConfig: true);
    public bool ShowHalloweenGameRewardVideo() => TryShow(REWARD_HalloweenGame, needsConfig: true);
    public bool ShowTileGameRewardVideo(string location) => TryShow(location);

    /// <param name="callback">Called after the player has received the reward, with the name of the place that offered the video.</param>
    public bool ShowWrongWordRewardVideo(Action<string>? callback) => TryShow(REWARD_WrongWord, needsConfig: true, callback);

    /// <inheritdoc cref="ShowWrongWordRewardVideo"/>
    public bool ShowPiggyBankVideo(Action<string>? callback) => TryShow(REWARD_PiggyBank, needsConfig: true, callback);

    public bool ShowLackCoinRewardVideo()
    {
        if (!TryShow(REWARD_LACKCOIN)) return false;
        Data.PlayerData.LackCoinsClose = 0;
        return true;
    }

    /// <summary>Returns by how many minutes a video shortens the wait for the next life.</summary>
    /// <param name="index">
    /// How many videos have already shortened the wait in this period. The very first video isn't counted, because it gives a whole life.
    /// </param>
    public static int GetButterFlyRewardTime(int index) => GetRewardMinutes(ADsConfig.ButterFlyRewardVideoConfig?.RewardTime, index);

    /// <inheritdoc cref="GetButterFlyRewardTime"/>
    public static int GetHalloweenRewardTime(int index) => GetRewardMinutes(ADsConfig.HolidayLifeRewardVideoConfig?.RewardTime, index);

    /// <summary>
    /// Converts the usual number of coins for a video to the number for this player. It depends on the prices that this player pays for hints.
    /// </summary>
    public static int RewardCoins(int coins)
    {
        var business = Data.BusinessData;
        return business.IsHasHintDoubleKey ? coins * business.HintDouble : (int)MathF.Round(coins * business.EcnomicRewardVideoRatio);
    }

    /// <param name="location">One of the places for videos, such as <see cref="REWARD_SHOP"/>.</param>
    /// <param name="needsConfig">Whether the video is only available if the player's configuration contains the place.</param>
    private bool TryShow(string location, bool needsConfig = false, Action<string>? callback = null)
    {
        var place = VideoPlace.Find(location);
        place?.ReportClick?.Invoke();
        var isConfigMissing = needsConfig && place?.Config is null;
        if (isConfigMissing || !NormalVideoIsAvailable())
        {
            Toast.Instance?.ShowMessage(ShowFailMsg);
            return false;
        }
        onRewarded = callback;
        BeeMgr.isReward = false;
        ShowAd(location, ADUtil.ShowRewardVideo);
        ReportDataManager.AllRewardedVideoDisplay(location);
        ReportDataManager.RewardadTimes();
        if (Data.PlayerData is { VideoTotalShowTimes: 0, NeedReportFirstVideoShow: true }) ReportDataManager.FirstTimeWatchVideo(location);
        onRewardedVideoAvailabilityChangedEvent?.Invoke(false);
        return true;
    }

    private void OnUserEarnedReward(AdEvents.Param ad)
    {
        var location = currentLocation;
        var ecpm = ADUtil.FetchVideoAdEcpm();
        VideoPlace.Find(location)?.ReportCompletion?.Invoke();
        CountWatchedVideo();
        var prizes = VideoReward.Give(location);
        AdReports.ReportVideo(location, ad, ecpm);
        // Shows the reward only after the video has been closed.
        Stage.Post(() => ShowReward(location, prizes));
    }

    private static void CountWatchedVideo()
    {
        Data.PlayerData.VideoTotalShowTimes++;
        Data.PlayerData.VideoShowTimes++;
        PlayerInfoUtils.Setad_video_completed();
    }

    /// <summary>Shows the reward, and calls the callback of the place where the video was offered.</summary>
    private void ShowReward(string location, Prize[] prizes)
    {
        if (Music.Instance is { } music && music.IsEnabled()) music.UnPauseMusic();
        VideoReward.Show(location, prizes);
        if (!IsMatchMaxCount()) EventDispatcher.TriggerEvent(GlobalEvents.RewardVideoRunOutOf);
        var callback = onRewarded;
        onRewarded = null;
        callback?.Invoke(location);
    }

    /// <param name="list">The minutes for the first, second, … video, separated by commas. The last number also applies to all later videos.</param>
    private static int GetRewardMinutes(string? list, int index)
    {
        if (index < 0 || list is null) return DefaultRewardMinutes;
        var parts = list.Split(',');
        var minutesText = parts[Math.Min(index, parts.Length - 1)];
        return int.TryParse(minutesText, CultureInfo.InvariantCulture, out var minutes) ? minutes : DefaultRewardMinutes;
    }
}
