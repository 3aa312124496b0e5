using System.Globalization;

namespace Quillet.Game;

// Reports when new players reach certain milestones. Most milestones only count in the first days after the installation.
public sealed partial class ReportDataManager
{
    private const int NewPlayerDays = 3, SecondsPerMinute = 60;

    // Each milestone consists of a number of days after the installation, and a value that the player must reach in this time. Play time is in
    // minutes, consumption in coins.
    private static readonly (int Days, int Mark)[] PlayTimeMarks = [(1, 6), (1, 13), (1, 43), (3, 12), (3, 19), (3, 31), (3, 57)];
    private static readonly (int Days, int Mark)[] ConsumptionMarks =
        [(1, 200), (1, 330), (1, 500), (3, 100), (3, 200), (3, 300), (3, 450), (3, 850), (3, 1420)];

    private static readonly (float Income, string LogName)[] AdIncomeMarks =
        [(0.05f, "AD_INCOME_005"), (0.1f, "AD_INCOME_01"), (0.2f, "AD_INCOME_02"), (0.3f, "AD_INCOME_03")];
    private static readonly (float Income, string LogName, bool IsPurchase)[] DailyAdIncomeMarks =
        [(0.5f, "AdLTV_24h_05", false), (0.7f, "AdLTV_24h_07", true), (1, "AdLTV_24h_10", false), (2.4f, "AdLTV_24h_24", false)];

    /// <summary>When the player last started the game or returned to it.</summary>
    private static readonly PerStage<double> ResumeTime = new();

    private static readonly PerStage<bool> HasLeftGame = new();

    /// <summary>Whether the current start of the game was already counted.</summary>
    private static readonly PerStage<bool> IsStartCounted = new();

    private static bool IsNewPlayer => Data.OrNull()?.PlayerData.GetDaysGapInstallApp() <= NewPlayerDays;

    /// <summary>When the current 24 hours began. <see cref="AdLTV"/> is the income from ads since then.</summary>
    public static DateTime AdLTVStartTime
    {
        get => UPlayerPrefs.GetDate("AdLTVStartTime", Data.PlayerData.InstallAppTime);
        set => UPlayerPrefs.SetDate("AdLTVStartTime", value);
    }

    /// <summary>The income from ads since this total was last reset. <see cref="AD_INCOME"/> resets it.</summary>
    public static float totalAdIncome { get => UPlayerPrefs.GetFloat("totalAdIncome", 0); set => UPlayerPrefs.SetFloat("totalAdIncome", value); }

    /// <summary>The income from ads in the current 24 hours.</summary>
    public static float AdLTV { get => UPlayerPrefs.GetFloat("AdLTV_24h", 0); set => UPlayerPrefs.SetFloat("AdLTV_24h", value); }

    /// <summary>Updates the total play time. Called when the player leaves the game or returns to it.</summary>
    public static void PlayTime(bool isPaused)
    {
        if (isPaused == HasLeftGame.Value) return;
        HasLeftGame.Value = isPaused;
        if (!isPaused)
        {
            ResumeTime.Value = Stage.Clock.RealTime;
            return;
        }
        if (!Data.Exists()) return;
        var before = UPlayerPrefs.GetFloat("report_playtime", 0);
        var now = before + (float)(Stage.Clock.RealTime - ResumeTime.Value);
        UPlayerPrefs.SetFloat("report_playtime", now);
        ReportReachedMarks(PlayTimeMarks, "playtime", before / SecondsPerMinute, now / SecondsPerMinute);
    }

    /// <summary>Reports milestones for used hints. Called after the hints were added to the statistics.</summary>
    /// <param name="worth">The normal price of the used hints in coins, even if the player got them for free.</param>
    public static void Consume(int worth)
    {
        var total = Data.PropStatisticsData.Consume.FullPriceOfHints;
        ReportReachedMarks(ConsumptionMarks, "coinconsume", total - worth, total);
    }

    /// <param name="kind">The kind of hint, from 1 to 3. Only the first two kinds are counted.</param>
    public static void UseHint(int kind)
    {
        if (kind is not (1 or 2)) return;
        var times = Increment("report_hint" + kind);
        if (times <= kind + 1 && IsNewPlayer) LogCampaignEvent($"72h_hint{kind}use{times}");
    }

    public static void CountLevel()
    {
        if (!IsNewPlayer) return;
        var level = Data.LevelData.GetCurrentLevelNum();
        if (level is 14 or 17 or 22 or 34) LogCampaignEvent($"72h_countlevel{level}");
    }

    /// <summary>Counts how often the game was started.</summary>
    public static void Logintimes()
    {
        if (IsStartCounted.Value) return;
        IsStartCounted.Value = true;
        var times = Increment("report_logintimes");
        if (times is >= 2 and <= 6 && IsNewPlayer) LogCampaignEvent($"72h_logintimes{times}");
    }

    public static void RewardadTimes()
    {
        var times = Increment("report_rewardadtimes");
        if (times <= 2 && IsNewPlayer) LogCampaignEvent($"72h_rewardadtimes{times}");
    }

    /// <summary>
    /// Adds the income from an ad to the total, and reports when the total reaches certain amounts. At one of these amounts, the total also starts
    /// again from 0. At first this is the lowest amount, after each restart the next higher one, and in the end always the highest one.
    /// </summary>
    /// <param name="ecpm">The earnings per thousand impressions.</param>
    public static void AD_INCOME(float ecpm)
    {
        var income = ecpm / 1000;
        var before = totalAdIncome;
        var total = before + income;
        var resetIndex = UPlayerPrefs.GetInt("adIncomeCleanIndex");
        for (var i = 0; i < AdIncomeMarks.Length; i++)
        {
            var (mark, logName) = AdIncomeMarks[i];
            if (before >= mark || mark > total) continue;
            GameAnalytics.LogFirebaseEvent(logName);
            if (i != resetIndex) continue;
            total = 0;
            if (resetIndex < AdIncomeMarks.Length - 1) UPlayerPrefs.SetInt("adIncomeCleanIndex", resetIndex + 1);
        }
        totalAdIncome = total;
        AdLTV_24h(income);
    }

    /// <summary>Adds the income from an ad to the total of the current 24 hours, and reports when that total reaches certain amounts.</summary>
    public static void AdLTV_24h(float income)
    {
        var days = (Stage.Clock.Now - AdLTVStartTime).TotalDays;
        if (days > 1)
        {
            AdLTV = 0;
            AdLTVStartTime = AdLTVStartTime.AddDays(Math.Floor(days));
        }
        var before = AdLTV;
        var now = before + income;
        AdLTV = now;
        foreach (var (mark, logName, isPurchase) in DailyAdIncomeMarks)
        {
            if (before >= mark || mark > now) continue;
            if (isPurchase) Send("fb_mobile_purchase", mark.ToString(CultureInfo.InvariantCulture));
            LogCampaignEvent(logName, asAppEvent: !isPurchase);
        }
    }

    /// <summary>Logs an event for the services that measure ad campaigns.</summary>
    /// <param name="asAppEvent">Whether Facebook gets the event too.</param>
    private static void LogCampaignEvent(string name, bool asAppEvent = true)
    {
        if (asAppEvent) GameAnalytics.LogAppEvent(name);
        GameAnalytics.LogAFEvent(name);
        GameAnalytics.LogFirebaseEvent("F_" + name);
        KeelLog.Log.Info("AOELog==" + name);
    }

    /// <summary>Reports the milestones that a value has reached with its last change.</summary>
    /// <param name="name">The name of the value in the report.</param>
    private static void ReportReachedMarks((int Days, int Mark)[] marks, string name, float before, float now)
    {
        var day = Data.PlayerData.GetDaysGapInstallApp();
        foreach (var (days, mark) in marks)
            if (day <= days && before < mark && mark <= now) LogCampaignEvent($"{days * 24}h_{name}{mark}");
    }

    /// <summary>Increases a stored counter, and returns its new value.</summary>
    private static int Increment(string key)
    {
        var times = UPlayerPrefs.GetInt(key) + 1;
        UPlayerPrefs.SetInt(key, times);
        return times;
    }
}
