using Quillet.Service;

namespace Quillet.Game;

// When a week has ended, its reward waits in the inbox.
public sealed partial class RankData
{
    /// <summary>The day on which the service has said whether a week has ended.</summary>
    private DateTime askedOn;

    /// <summary>The weeks that were paid.</summary>
    public string GetedRewardTime { get; private set => CPlayerPrefs.SetString(PrefKeys.PlayerGetedRewardTimes, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.PlayerGetedRewardTimes);
    /// <summary>How many weeks the player has seen.</summary>
    public int Currentweek { get; private set => CPlayerPrefs.SetInt(PrefKeys.PlayerGetedRewardWeeks, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PlayerGetedRewardWeeks);
    /// <summary>When the latest of them began.</summary>
    public string RefreshTime { get; private set => CPlayerPrefs.SetString(PrefKeys.PlayerRefreshRewardTimes, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.PlayerRefreshRewardTimes);

    /// <summary>For the places 1, 2, 3, up to 10, 100, 500 and 1,000, and for all others.</summary>
    public static string[] Rewards => (Data.SourceData ?? new()).RankRewardCoins.Split('|');

    /// <summary>Once on each day, since a game may never be closed. Whoever came before the network did finds the reward at a later look.</summary>
    public void CheckForReward()
    {
        Data.Localinfo.RecordLoginDay();
        if (askedOn != Today) RequestRanking(static _ => { });
    }

    /// <summary>Counts the week of an answer, and pays the one before it once.</summary>
    public void NeedGetRewards(ScoreRankDataList list)
    {
        askedOn = Today;
        if (!SubWeeks(list)) return;
        // The year before it may be another one by now.
        var week = $"_{list.refersTime}|";
        if (Currentweek <= 1 || !Rewards.Any(CanReward) || GetedRewardTime.Contains(week)) return;
        // Whoever plays on into the new week is paid when they come to the map.
        if (!Data.Localinfo.GetTimeWeekHasLogin(CUtils.UnixToDateTime($"{list.refersTime}")))
        {
            askedOn = default;
            ReportDataManager.GiveGift(10);
            return;
        }
        OneTimeRewards.Claim(ClaimRewardRequest.Ranking, $"{list.refersTime}", isMine =>
        {
            if (isMine is null) askedOn = default;
            if (isMine is null || GetedRewardTime.Contains(week)) return;
            GetedRewardTime += Stage.Clock.Now.Year + week;
            if (isMine == true) GiveReward(list.lastWeekRanking);
        });
    }

    private static DateTime Today => Stage.Clock.ServerNow.UtcDateTime.Date;

    private void GiveReward(int rank)
    {
        KeelLog.Log.Info("需要给上周的奖励");
        ReportDataManager.GiveGift(0);
        ReportDataManager.GiveGift(9);
        GiveGifts(rank);
        ReportDataManager.GiveGift(1);
    }

    /// <summary>Puts the reward of a place into the inbox.</summary>
    public void GiveGifts(int rank)
    {
        var reward = GetReward(rank);
        if (!CanReward(reward))
        {
            KeelLog.Log.Info("异常数据上报");
            ReportDataManager.GiveGift(4);
            ReportDataManager.GiveGift_error($"4{reward}");
            return;
        }
        Data.FireBaseData.giftList.Add(new Gift { type = "RewardCoinsInRank", RankRewardGifts = reward });
        Data.FireBaseData.SaveGiftList();
        EventDispatcher.TriggerEvent(GlobalEvents.InboxChanged);
    }

    /// <summary>What a place brings; empty where nothing stands for it.</summary>
    public static string GetReward(int rank) => Rewards.ElementAtOrDefault(Entry(rank)) ?? "";

    /// <summary>Whether the inbox has something to give for it.</summary>
    public static bool CanReward(string reward) => Prize.Parse(reward) is [{ Count: > 0 }, ..];

    /// <summary>Whether it is the latest week. Nobody goes back to one before it.</summary>
    private bool SubWeeks(ScoreRankDataList list)
    {
        _ = long.TryParse(RefreshTime, out var latest);
        // One that hasn't begun was shown by a wrong clock.
        if (latest > Stage.Clock.ServerNow.ToUnixTimeSeconds()) latest = 0;
        if (list.refersTime <= latest) return list.refersTime == latest;
        RefreshTime = $"{list.refersTime}";
        Currentweek++;
        return true;
    }

    private static int Entry(int rank) => rank switch { < 1 => 7, <= 3 => rank - 1, <= 10 => 3, <= 100 => 4, <= 500 => 5, <= 1000 => 6, _ => 7 };
}
