namespace Quillet.Game;

// Checks whether the player may be offered a video. If not, the first reason that was found is logged.
public sealed partial class AdManager
{
    /// <summary>
    /// The maximum number of videos that the player can watch per period, all places together. The bees and the helpers of the puzzle games are offered even
    /// after that.
    /// </summary>
    public int VideoMaxCount => Data.WeekendRankData.IsDuringRank.Value ? ADsConfig.WeekendVideoTimes : ADsConfig.VideoMaxCount;

    public bool GameVideoIsAvailable() => CanOffer(REWARD_GAME);
    public bool GameVideoIsAvailable_IgnoreCD() => CanOffer(REWARD_GAME, checkCooldown: false);
    public bool LackCoinVideoIsAvailable() => CanOffer(REWARD_LACKCOIN);
    public bool BonusWordVideoIsAvailable() => CanOffer(REWARD_BONUSWORD);
    public bool SubWorldVideoIsAvailable() => CanOffer(REWARD_SUBWORLD);
    public bool ButterFlyVideoIsAvailable() => CanOffer(REWARD_BUTTERFLY);
    public bool ButterFlyGameVideoIsAvailable() => CanOffer(REWARD_BUTTERFLY_GAME);
    public bool PiggyBankVideoIsAvailable() => CanOffer(REWARD_PiggyBank);
    public bool HalloweenLifeVideoIsAvailable() => CanOffer(REWARD_HalloweenLife);
    public bool HalloweenGameVideoIsAvailable() => CanOffer(REWARD_HalloweenGame);

    /// <summary>Whether a video may be offered when the shop is closed. Doesn't check whether one has been loaded.</summary>
    public bool ShopVideoIsAvailable() => CanOffer(REWARD_SHOP, requireVideo: false);

    /// <summary>Whether to offer a video to a player who has entered many wrong words and has few coins left for hints.</summary>
    public bool WrongWordVideoIsAvailable()
    {
        var player = Data.PlayerData;
        if (ADsConfig.WrongWordRewardVideoConfig is not { IsShown: true } config) return Refuse("wrong word video close");
        var coins = Data.CurrencyData.CurrentBalance;
        if (coins > config.MinCoin) return Refuse($"wrong word video coin {coins}/{config.MinCoin}");
        var wrongWords = player.WordWrongTimes;
        if (!IsOfferDue(wrongWords, config)) return Refuse($"wrong word times {wrongWords}/{config.FirstWrongTimes}/{config.RepeatInterval}");
        var shown = player.WrongWordVideoShowTimesOneLevel;
        if (shown >= config.MaxShowTimesPerLevel) return Refuse($"wrong word video level max times {shown}/{config.MaxShowTimesPerLevel}");
        var declined = player.WrongWordVideoCloseTimesOneDay;
        if (declined >= config.CloseTimes) return Refuse($"wrong word video close times {declined}/{config.CloseTimes}");
        return CanOffer(REWARD_WrongWord);
    }

    /// <summary>Whether a video has been loaded and can be watched now. All places check this, also those without a configuration.</summary>
    public bool NormalVideoIsAvailable()
    {
        if (!PlatformUtil.GetNetReachAble()) return Refuse("no net");
        if (!ADUtil.IsRewardVideoReady()) return Refuse("ad not cached");
        ResetExpiredVideoCounts();
        return true;
    }

    /// <summary>Returns true as long as the player can watch another video in the current period, and false when the maximum is reached.</summary>
    public bool IsMatchMaxCount()
    {
        ResetExpiredVideoCounts();
        var shown = Data.PlayerData.VideoShowTimes;
        if (shown >= VideoMaxCount) return Refuse($"reach max count {shown}/{VideoMaxCount}");
        return true;
    }

    /// <param name="requireVideo">Whether a video is only offered if it has already been loaded.</param>
    /// <param name="checkCooldown">Whether a configured pause must have passed since the last video at the same place.</param>
    private bool CanOffer(string name, bool requireVideo = true, bool checkCooldown = true)
    {
        var place = VideoPlace.Find(name)!;
        if (place.Config is not { IsShown: true } config) return Refuse($"{place.LogName} video close");
        if (requireVideo && !NormalVideoIsAvailable()) return false;
        if (!IsMatchMaxCount()) return false;
        var level = place.GetPlayerLevel();
        if (level < config.BeginLevel) return Refuse($"not reach level {level}/{config.BeginLevel}");
        if (checkCooldown && !HasCooldownPassed(name, config.VideoWaitTime)) return Refuse("in cd");
        return true;
    }

    /// <summary>Whether more than <paramref name="seconds"/> seconds have passed since the last ad at this place was started.</summary>
    private bool HasCooldownPassed(string location, int seconds) =>
        !lastStartTimes.TryGetValue(location, out var start) || Stage.Clock.RealTime - start > seconds;

    /// <summary>
    /// Whether a video is offered after this number of wrong words. The first offer comes after a configured number. If a repeat interval is configured,
    /// more offers follow.
    /// </summary>
    private static bool IsOfferDue(int wrongWords, WrongWordRewardVideoConfig config)
    {
        var wordsSinceFirstOffer = wrongWords - config.FirstWrongTimes;
        if (wordsSinceFirstOffer == 0) return true;
        return wordsSinceFirstOffer > 0 && config.RepeatInterval != 0 && wordsSinceFirstOffer % config.RepeatInterval == 0;
    }

    /// <summary>Logs why no video is offered, and returns false.</summary>
    private static bool Refuse(string reason)
    {
        KeelLog.Log.Info("reward video invalid - " + reason);
        return false;
    }

    /// <summary>Resets the numbers of shown and declined videos when their period is over, or when the computer's clock was set back.</summary>
    private static void ResetExpiredVideoCounts()
    {
        var player = Data.PlayerData;
        var now = Stage.Clock.Now;
        if (player.ResetVideoTime > now) player.ResetVideoTime = now;
        if ((now - player.ResetVideoTime).TotalHours < ADsConfig.VideoCycleHours) return;
        player.VideoShowTimes = 0;
        player.VideoShowFailTimes = 0;
        player.ButterflyVideoShowTimes = 0;
        player.HalloweenLifeVideoShowTimes = 0;
        player.WrongWordVideoCloseTimesOneDay = 0;
        player.ResetVideoTime = now;
    }
}
