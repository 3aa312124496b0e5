namespace Quillet.Game;

// When there is a gift, which one, and taking it. All of it works without the panel.
public sealed partial class DailySignController
{
    private static PlayerData Player => Data.PlayerData;
    private static UserConfigDailySign? Config => Data.BusinessData.ConfigData.RewardConfig?.DailySign;

    /// <summary>Whether the player's segment has gifts.</summary>
    public static bool IsValid() => Config?.DailyGifts is [{ Items.Length: > 0 }, ..];

    public static bool isCanClaim() => GetClaimTimeSpan() < TimeSpan.Zero;
    public static bool IsDailySignMustShow() => isCanClaim();

    /// <summary>How long until the next gift; below zero when it is there.</summary>
    public static TimeSpan GetClaimTimeSpan() => GetDailySignAvalibleStartDateTime() - Stage.Clock.Now;

    /// <summary>Midnight after the last one.</summary>
    public static DateTime GetDailySignAvalibleStartDateTime()
    {
        // It was taken while the clock went ahead.
        if (Player.LastDailySignClaimDate > Stage.Clock.Now) Player.LastDailySignClaimDate = Stage.Clock.Now;
        return Player.LastDailySignClaimDate.AddDays(1).Date;
    }

    /// <summary>
    /// The gifts of the days that run now. They stay as they were when the round began; only a new round comes from the
    /// configuration: the first, and from then on always the second.
    /// </summary>
    public static UserConfigDailyGiftRound GetCurDailyGiftRoundData()
    {
        var kept = CPlayerPrefs.GetInt(PrefKeys.PlayerDailySignRound, -1) < 0 ? null
            : CPlayerPrefs.GetObject<UserConfigDailyGiftRound?>(PrefKeys.PlayerDailySignRoundData, null);
        if (kept is not { Items.Length: > 0 }) return Begin(0);
        if (Player.DailySignClaimCount < kept.Items.Length) return kept;
        Player.DailySignClaimCount = 0;
        return Begin(1);
    }

    /// <summary>Gives what today brings, and draws the spin if there is one. All is stored when this returns; none if there is no gift now.</summary>
    public static DailyGift? Claim()
    {
        if (!isCanClaim()) return null;
        var day = GetCurDailyGiftRoundData().Items[Player.DailySignClaimCount];
        var gift = new DailyGift(Player.DailySignClaimCount + 1, day, day.Hint3Unlock && !Data.SkillData.MultiHintUnlock);
        Player.LastDailySignClaimDate = Stage.Clock.Now;
        Player.DailySignClaimCount++;
        Prize.Give(PropStatisticsData.RewardLocation.daily_sign, day.GetPrizes());
        if (day.WheelTimes > 0) LuckyWheel.DrawPrize();
        CPlayerPrefs.SetInt(PrefKeys.PlayerDailySignPanelShowTimes, 0);
        ReportDataManager.DailySignClaim(Report(day));
        AppFacade.Instance.GetDataSyncManager.OnDailySignClaimed();
        return gift;
    }

    private static UserConfigDailyGiftRound Begin(int index)
    {
        var rounds = Config!.DailyGifts;
        index = Math.Min(index, rounds.Length - 1);
        CPlayerPrefs.SetInt(PrefKeys.PlayerDailySignRound, index);
        CPlayerPrefs.SetObject(PrefKeys.PlayerDailySignRoundData, rounds[index]);
        return rounds[index];
    }

    private static Dictionary<string, string> Report(UserConfigDailyGiftItem day)
    {
        var counts = new (string Name, int Count)[]
        {
            ("gold", day.Coins), ("turntable", day.WheelTimes), ("hint1", day.Hint1Count), ("hint2", day.Hint2Count), ("hint3", day.Hint3Count),
            ("hint1sale", day.Hint1SaleDuration), ("hint2sale", day.Hint2SaleDuration), ("hint3sale", day.Hint3SaleDuration),
        };
        var report = counts.Where(static one => one.Count > 0).ToDictionary(static one => one.Name, static one => $"{one.Count}");
        if (day.Hint3Unlock) report["Hint3Unlock"] = "true";
        return report;
    }
}

/// <summary>A gift that was taken.</summary>
/// <param name="DayNumber">Which day of its round it was, from 1 on.</param>
/// <param name="UnlocksMultiHint">Whether the multi hint came with it.</param>
public sealed record DailyGift(int DayNumber, UserConfigDailyGiftItem Day, bool UnlocksMultiHint);
