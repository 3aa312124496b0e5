namespace Quillet.Game;

// The rules of the daily gifts: when the player can claim a gift, and what it contains. They also apply while the panel is closed.
public sealed partial class DailySignController
{
    // The configuration has one series of daily gifts for the player's first round, and another one for all later rounds. These are their indices.
    private const int FirstRound = 0, LaterRounds = 1;

    private static PlayerData Player => Data.PlayerData;
    private static UserConfigDailySign? Config => Data.BusinessData.ConfigData.RewardConfig?.DailySign;

    /// <summary>Returns whether the player's configuration has daily gifts.</summary>
    public static bool IsValid() => Config?.DailyGifts is [{ Items.Length: > 0 }, ..];

    /// <summary>Returns whether today's gift can be claimed.</summary>
    public static bool isCanClaim() => GetClaimTimeSpan() < TimeSpan.Zero;

    /// <summary>Returns whether the panel with the gifts should open by itself.</summary>
    public static bool IsDailySignMustShow() => isCanClaim();

    /// <summary>Returns the time until the next daily gift. The result is negative if a gift can be claimed now.</summary>
    public static TimeSpan GetClaimTimeSpan() => GetNextClaimTime() - Stage.Clock.Now;

    /// <summary>
    /// Returns the current series of daily gifts, and starts the next one if all gifts are claimed. The series is stored, so a new configuration only
    /// applies to the next series.
    /// </summary>
    public static UserConfigDailyGiftRound GetCurDailyGiftRoundData()
    {
        if (LoadRound() is not { Items.Length: > 0 } current) return BeginRound(FirstRound);
        if (Player.DailySignClaimCount < current.Items.Length) return current;
        Player.DailySignClaimCount = 0;
        return BeginRound(LaterRounds);
    }

    /// <summary>
    /// Credits today's gift and returns it, or null if no gift can be claimed. If the gift includes a spin of the lucky wheel, also chooses and stores
    /// the wheel's prize.
    /// </summary>
    public static DailyGift? Claim()
    {
        if (!isCanClaim()) return null;
        var day = GetCurDailyGiftRoundData().Items[Player.DailySignClaimCount];
        var unlocksMultiHint = day.Hint3Unlock && !Data.SkillData.MultiHintUnlock;
        var gift = new DailyGift(Player.DailySignClaimCount + 1, day, unlocksMultiHint);
        Player.LastDailySignClaimDate = Stage.Clock.Now;
        Player.DailySignClaimCount++;
        Prize.Give(PropStatisticsData.RewardLocation.daily_sign, day.GetPrizes());
        if (day.WheelTimes > 0) LuckyWheel.DrawPrize();
        CPlayerPrefs.SetInt(PrefKeys.PlayerDailySignPanelShowTimes, 0);
        ReportDataManager.DailySignClaim(day.CreateReport());
        AppFacade.Instance.GetDataSyncManager.OnDailySignClaimed();
        return gift;
    }

    /// <summary>Returns when the next gift can be claimed: at the first midnight after the last claim.</summary>
    private static DateTime GetNextClaimTime()
    {
        // If the last claim is in the future, the computer's clock was wrong. Without this correction, the player would have to wait until that date.
        if (Player.LastDailySignClaimDate > Stage.Clock.Now) Player.LastDailySignClaimDate = Stage.Clock.Now;
        return Player.LastDailySignClaimDate.AddDays(1).Date;
    }

    private static UserConfigDailyGiftRound? LoadRound()
    {
        var hasRound = CPlayerPrefs.GetInt(PrefKeys.PlayerDailySignRound, -1) >= 0;
        return hasRound ? CPlayerPrefs.GetObject<UserConfigDailyGiftRound?>(PrefKeys.PlayerDailySignRoundData, null) : null;
    }

    /// <summary>Starts a new series of daily gifts. If the configuration has no series with this index, starts the last one.</summary>
    private static UserConfigDailyGiftRound BeginRound(int index)
    {
        var rounds = Config!.DailyGifts;
        index = Math.Min(index, rounds.Length - 1);
        CPlayerPrefs.SetInt(PrefKeys.PlayerDailySignRound, index);
        CPlayerPrefs.SetObject(PrefKeys.PlayerDailySignRoundData, rounds[index]);
        return rounds[index];
    }
}

/// <summary>A claimed daily gift.</summary>
/// <param name="DayNumber">The number of the day in the current series of gifts. The first day is 1.</param>
/// <param name="Day">The content of the gift.</param>
/// <param name="UnlocksMultiHint">Whether the gift has unlocked the multi hint.</param>
public sealed record DailyGift(int DayNumber, UserConfigDailyGiftItem Day, bool UnlocksMultiHint);
