using Quillet.Service;

namespace Quillet.Game;

// Gives the player the reward for the weekly ranking. It is put into the inbox after the end of each week.
public sealed partial class RankData
{
    /// <summary>The day in UTC on which the game last checked whether the player gets a reward.</summary>
    private DateTime lastCheckDate;

    /// <summary>
    /// The weeks for which the player has received a reward. Each is stored as "year_start|", with the start of the week in seconds since 1970.
    /// </summary>
    public string GetedRewardTime { get; private set => CPlayerPrefs.SetString(PrefKeys.PlayerGetedRewardTimes, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.PlayerGetedRewardTimes);

    /// <summary>The number of weeks in which the player has seen the ranking.</summary>
    public int Currentweek { get; private set => CPlayerPrefs.SetInt(PrefKeys.PlayerGetedRewardWeeks, field = value); } =
        CPlayerPrefs.GetInt(PrefKeys.PlayerGetedRewardWeeks);

    /// <summary>When the latest week of the ranking started, in seconds since 1970.</summary>
    public string LatestWeekStart { get; private set => CPlayerPrefs.SetString(PrefKeys.PlayerRefreshRewardTimes, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.PlayerRefreshRewardTimes);

    private static DateTime Today => Stage.Clock.ServerNow.UtcDateTime.Date;

    /// <summary>
    /// Checks whether a week of the ranking has ended. Called whenever the map opens, because the game may run for days. After a successful request, it
    /// usually sends no other request on the same day.
    /// </summary>
    public void CheckForReward()
    {
        Data.Localinfo.RecordLoginDay();
        if (lastCheckDate != Today) RequestRanking(static _ => { });
    }

    /// <summary>Updates the current week from the ranking. Also gives last week's reward, if the player hasn't received it yet.</summary>
    public void NeedGetRewards(ScoreRankDataList list)
    {
        lastCheckDate = Today;
        var isCurrentWeek = UpdateCurrentWeek(list);
        var hasLastWeek = Currentweek > 1;
        if (!isCurrentWeek || !hasLastWeek || WasRewarded(list) || !RankRewards.All.Any(CanReward)) return;
        // The player only gets the reward after visiting the map in the new week. CheckForReward records these visits.
        var hasVisitedMap = Data.Localinfo.GetTimeWeekHasLogin(CUtils.UnixToDateTime($"{list.refersTime}"));
        if (!hasVisitedMap)
        {
            CheckAgainSoon();
            ReportDataManager.GiveGift(RankRewardStep.Delayed);
            return;
        }
        ClaimReward(list);
    }

    /// <summary>Puts the reward for a rank into the player's inbox.</summary>
    public void PutRewardIntoInbox(int rank)
    {
        var reward = RankRewards.Get(rank);
        if (!CanReward(reward))
        {
            // In English: "Reporting invalid data"
            KeelLog.Log.Info("异常数据上报");
            ReportDataManager.GiveGift(RankRewardStep.Invalid);
            ReportDataManager.GiveGift_error($"{RankRewardStep.Invalid}{reward}");
            return;
        }
        Data.FireBaseData.giftList.Add(new Gift { type = "RewardCoinsInRank", RankRewardGifts = reward });
        Data.FireBaseData.SaveGiftList();
        EventDispatcher.TriggerEvent(GlobalEvents.InboxChanged);
    }

    /// <summary>Whether a reward is valid and not empty.</summary>
    public static bool CanReward(string reward) => Prize.Parse(reward) is [{ Count: > 0 }, ..];

    /// <summary>Asks the service whether this computer gets last week's reward. The player may use several computers.</summary>
    private void ClaimReward(ScoreRankDataList list) => OneTimeRewards.Claim(ClaimRewardRequest.RankingKind, $"{list.refersTime}", result =>
    {
        if (result == ClaimResult.NoResponse)
        {
            CheckAgainSoon();
            return;
        }
        if (WasRewarded(list)) return;
        GetedRewardTime += Stage.Clock.Now.Year + GetWeekId(list);
        if (result == ClaimResult.Granted) GiveReward(list.lastWeekRanking);
    });

    /// <summary>Returns whether the player has already received the reward that is due at the start of this week.</summary>
    private bool WasRewarded(ScoreRankDataList list) => GetedRewardTime.Contains(GetWeekId(list));

    /// <summary>
    /// Returns the part of <see cref="GetedRewardTime"/> that identifies a week. It doesn't contain the year, which may have changed since the week began.
    /// </summary>
    private static string GetWeekId(ScoreRankDataList list) => $"_{list.refersTime}|";

    /// <summary>Makes <see cref="CheckForReward"/> send another request when it is called next, even on the same day.</summary>
    private void CheckAgainSoon() => lastCheckDate = default;

    private void GiveReward(int rank)
    {
        // In English: "Last week's reward has to be given"
        KeelLog.Log.Info("需要给上周的奖励");
        ReportDataManager.GiveGift(RankRewardStep.Due);
        ReportDataManager.GiveGift(RankRewardStep.Started);
        PutRewardIntoInbox(rank);
        ReportDataManager.GiveGift(RankRewardStep.Given);
    }

    /// <summary>Updates the current week from a ranking. Returns false if the ranking belongs to an earlier week.</summary>
    private bool UpdateCurrentWeek(ScoreRankDataList list)
    {
        _ = long.TryParse(LatestWeekStart, out var latest);
        // If the stored week is in the future, the clock was wrong when it was stored.
        if (latest > Stage.Clock.ServerNow.ToUnixTimeSeconds()) latest = 0;
        if (list.refersTime <= latest) return list.refersTime == latest;
        LatestWeekStart = $"{list.refersTime}";
        Currentweek++;
        return true;
    }
}
