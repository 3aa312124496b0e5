using Quillet.Service;

namespace Quillet.Game;

// Rewards for the players' places in the weekly ranking. They are put into the inbox when a week has ended.
public sealed partial class RankData
{
    /// <summary>The day on which the ranking was last checked for a reward, in UTC.</summary>
    private DateTime lastCheckDate;

    /// <summary>The weeks whose rewards the player has received, as "year_start|" with the week's start in seconds since 1970.</summary>
    public string GetedRewardTime { get; private set => CPlayerPrefs.SetString(PrefKeys.PlayerGetedRewardTimes, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.PlayerGetedRewardTimes);

    /// <summary>The number of weeks in which the player has seen the ranking.</summary>
    public int Currentweek { get; private set => CPlayerPrefs.SetInt(PrefKeys.PlayerGetedRewardWeeks, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PlayerGetedRewardWeeks);

    /// <summary>The start of the latest week, in seconds since 1970.</summary>
    public string LatestWeekStart { get; private set => CPlayerPrefs.SetString(PrefKeys.PlayerRefreshRewardTimes, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.PlayerRefreshRewardTimes);

    /// <summary>The rewards for the places 1, 2, 3, up to 10, 100, 500 and 1,000, and for all others.</summary>
    public static string[] Rewards => (Data.SourceData ?? new()).RankRewardCoins.Split('|');

    /// <summary>
    /// Checks whether a week has ended. Called regularly, and sends a request once per day, or again if there was no response. Not only done at the
    /// start, since a game may run for days.
    /// </summary>
    public void CheckForReward()
    {
        Data.Localinfo.RecordLoginDay();
        if (lastCheckDate != Today) RequestRanking(static _ => { });
    }

    /// <summary>Updates the current week from the ranking, and gives the reward for the previous one if the player hasn't received it.</summary>
    public void NeedGetRewards(ScoreRankDataList list)
    {
        lastCheckDate = Today;
        if (!UpdateCurrentWeek(list)) return;
        // Compared without the year, which may have changed since the week began.
        var weekId = $"_{list.refersTime}|";
        if (Currentweek <= 1 || !Rewards.Any(CanReward) || GetedRewardTime.Contains(weekId)) return;
        // The reward is only given after a visit to the map in the new week, which CheckForReward records.
        if (!Data.Localinfo.GetTimeWeekHasLogin(CUtils.UnixToDateTime($"{list.refersTime}")))
        {
            CheckAgainSoon();
            ReportDataManager.GiveGift(RankRewardStep.Delayed);
            return;
        }
        OneTimeRewards.Claim(ClaimRewardRequest.RankingKind, $"{list.refersTime}", isMine =>
        {
            if (isMine is null)
            {
                CheckAgainSoon();
                return;
            }
            if (GetedRewardTime.Contains(weekId)) return;
            GetedRewardTime += Stage.Clock.Now.Year + weekId;
            if (isMine == true) GiveReward(list.lastWeekRanking);
        });
    }

    private static DateTime Today => Stage.Clock.ServerNow.UtcDateTime.Date;

    /// <summary>Lets the next call of <see cref="CheckForReward"/> send another request, although one was already sent today.</summary>
    private void CheckAgainSoon() => lastCheckDate = default;

    private void GiveReward(int rank)
    {
        // "Last week's reward has to be given"
        KeelLog.Log.Info("需要给上周的奖励");
        ReportDataManager.GiveGift(RankRewardStep.Due);
        ReportDataManager.GiveGift(RankRewardStep.Started);
        PutRewardIntoInbox(rank);
        ReportDataManager.GiveGift(RankRewardStep.Given);
    }

    /// <summary>Puts the reward for a place into the inbox.</summary>
    public void PutRewardIntoInbox(int rank)
    {
        var reward = GetReward(rank);
        if (!CanReward(reward))
        {
            // "Reporting invalid data"
            KeelLog.Log.Info("异常数据上报");
            ReportDataManager.GiveGift(RankRewardStep.Invalid);
            ReportDataManager.GiveGift_error($"{RankRewardStep.Invalid}{reward}");
            return;
        }
        Data.FireBaseData.giftList.Add(new Gift { type = "RewardCoinsInRank", RankRewardGifts = reward });
        Data.FireBaseData.SaveGiftList();
        EventDispatcher.TriggerEvent(GlobalEvents.InboxChanged);
    }

    /// <summary>Returns the reward for a place. Empty if none is configured.</summary>
    public static string GetReward(int rank) => Rewards.ElementAtOrDefault(GetRewardIndex(rank)) ?? "";

    /// <summary>Whether a reward can be read and contains something.</summary>
    public static bool CanReward(string reward) => Prize.Parse(reward) is [{ Count: > 0 }, ..];

    /// <summary>Updates the current week. Returns whether the ranking belongs to it; earlier weeks are ignored.</summary>
    private bool UpdateCurrentWeek(ScoreRankDataList list)
    {
        _ = long.TryParse(LatestWeekStart, out var latest);
        // A week in the future was stored while the clock was wrong.
        if (latest > Stage.Clock.ServerNow.ToUnixTimeSeconds()) latest = 0;
        if (list.refersTime <= latest) return list.refersTime == latest;
        LatestWeekStart = $"{list.refersTime}";
        Currentweek++;
        return true;
    }

    /// <summary>Returns the index in <see cref="Rewards"/>.</summary>
    private static int GetRewardIndex(int rank) => rank switch
    {
        >= 1 and <= 3 => rank - 1,
        >= 4 and <= 10 => 3,
        >= 11 and <= 100 => 4,
        >= 101 and <= 500 => 5,
        >= 501 and <= 1000 => 6,
        _ => 7,
    };
}

/// <summary>The steps of giving a reward. Reports contain these numbers.</summary>
public static class RankRewardStep
{
    public const int Due = 0, Given = 1, ShownInInbox = 2, Invalid = 4, Started = 9;

    /// <summary>The player hasn't visited the map in the new week yet.</summary>
    public const int Delayed = 10;
}
