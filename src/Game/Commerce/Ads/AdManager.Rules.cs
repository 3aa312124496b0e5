namespace Quillet.Game;

// Whether a video may be offered. Each check stops at the first thing that speaks against it, and tells the log.
public sealed partial class AdManager
{
    private const string Invalid = "reward video invalid - ";

    public bool GameVideoIsAvailable() => MayOffer(REWARD_GAME);
    public bool GameVideoIsAvailable_IgnoreCD() => MayOffer(REWARD_GAME, minds: false);
    public bool LackCoinVideoIsAvailable() => MayOffer(REWARD_LACKCOIN);
    public bool BonusWordVideoIsAvailable() => MayOffer(REWARD_BONUSWORD);
    public bool SubWorldVideoIsAvailable() => MayOffer(REWARD_SUBWORLD);
    public bool ButterFlyVideoIsAvailable() => MayOffer(REWARD_BUTTERFLY);
    public bool ButterFlyGameVideoIsAvailable() => MayOffer(REWARD_BUTTERFLY_GAME);
    public bool PiggyBankVideoIsAvailable() => MayOffer(REWARD_PiggyBank);
    public bool HalloweenLifeVideoIsAvailable() => MayOffer(REWARD_HalloweenLife);
    public bool HalloweenGameVideoIsAvailable() => MayOffer(REWARD_HalloweenGame);
    /// <summary>The shop shows its button also while no video is ready.</summary>
    public bool ShopVideoIsAvailable() => MayOffer(REWARD_SHOP, ready: false);

    /// <summary>After so many wrong words, to those who can't help themselves.</summary>
    public bool WrongWordVideoIsAvailable()
    {
        var player = Data.PlayerData;
        if (ADsConfig.WrongWordRewardVideoConfig is not { IsShown: true } config) return Refuse("wrong word video close");
        var coins = Data.CurrencyData.CurrentBalance;
        if (coins > config.MinCoin) return Refuse($"wrong word video coin {coins}/{config.MinCoin}");
        var further = player.WordWrongTimes - config.FirstWrongTimes;
        if (further < 0 || (config.RepeatInterval == 0 ? further != 0 : further % config.RepeatInterval != 0))
            return Refuse($"wrong word times {player.WordWrongTimes}/{config.FirstWrongTimes}/{config.RepeatInterval}");
        if (player.WrongWordVideoShowTimesOneLevel >= config.MaxShowTimesPerLevel)
            return Refuse($"wrong word video level max times {player.WrongWordVideoShowTimesOneLevel}/{config.MaxShowTimesPerLevel}");
        if (player.WrongWordVideoCloseTimesOneDay >= config.CloseTimes)
            return Refuse($"wrong word video close times {player.WrongWordVideoCloseTimesOneDay}/{config.CloseTimes}");
        return MayOffer(REWARD_WrongWord);
    }

    /// <summary>Whether there is a video to watch at all.</summary>
    public bool NormalVideoIsAvailable()
    {
        if (!PlatformUtil.GetNetReachAble()) return Refuse("no net");
        if (!ADUtil.IsRewardVideoReady()) return Refuse("ad not cached");
        ResetRewardVideoTimes();
        return true;
    }

    /// <summary>So many can be watched in a period, wherever that is.</summary>
    public int VideoMaxCount => Data.WeekendRankData.IsDuringRank.Value ? ADsConfig.WeekendVideoTimes : ADsConfig.VideoMaxCount;

    public bool IsMatchMaxCount()
    {
        ResetRewardVideoTimes();
        var shown = Data.PlayerData.VideoShowTimes;
        return shown < VideoMaxCount || Refuse($"reach max count {shown}/{VideoMaxCount}");
    }

    /// <summary>Whether more seconds than that have passed since the last ad of the place began.</summary>
    public bool IsLocationAvalible(string location, int cdTime) =>
        !locationSatrtTimeMap.TryGetValue(location, out var start) || Stage.Clock.RealTime - start > cdTime;

    /// <param name="ready">Whether a video has to be there now.</param>
    /// <param name="minds">Whether it keeps the pause since the last one.</param>
    private bool MayOffer(string name, bool ready = true, bool minds = true)
    {
        var place = VideoPlace.Find(name)!;
        if (place.Config is not { IsShown: true } config) return Refuse($"{place.LogName} video close");
        if ((ready && !NormalVideoIsAvailable()) || !IsMatchMaxCount()) return false;
        if (place.GetPlayerLevel() < config.BeginLevel) return Refuse($"not reach level {place.GetPlayerLevel()}/{config.BeginLevel}");
        return !minds || IsLocationAvalible(name, config.VideoWaitTime) || Refuse("in cd");
    }

    private static bool Refuse(string why)
    {
        KeelLog.Log.Info(Invalid + why);
        return false;
    }

    /// <summary>Begins to count anew after some hours. When the clock was set back, they count from now.</summary>
    private static void ResetRewardVideoTimes()
    {
        var (player, now) = (Data.PlayerData, Stage.Clock.Now);
        if (player.ResetVideoTime > now) player.ResetVideoTime = now;
        if ((now - player.ResetVideoTime).TotalHours < ADsConfig.VideoCycleHours) return;
        player.VideoShowTimes = player.VideoShowFailTimes = player.ButterflyVideoShowTimes = player.HalloweenLifeVideoShowTimes = 0;
        player.WrongWordVideoCloseTimesOneDay = 0;
        player.ResetVideoTime = now;
    }
}
