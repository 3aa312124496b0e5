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

    /// <summary>When the player last started the game or returned to it.</summary>
    private static readonly PerStage<double> ResumeTime = new();

    private static readonly PerStage<bool> HasLeftGame = new();

    /// <summary>Whether the current start of the game was already counted.</summary>
    private static readonly PerStage<bool> IsStartCounted = new();

    private static bool IsNewPlayer => Data.OrNull()?.PlayerData.GetDaysGapInstallApp() <= NewPlayerDays;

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

    /// <summary>Counts the hints that the player has used.</summary>
    /// <param name="kind">The kind of hint, from 1 to 3. Only the first two kinds are counted.</param>
    public static void UseHint(int kind)
    {
        if (kind is not (1 or 2)) return;
        var times = Increment("report_hint" + kind);
        if (times <= kind + 1 && IsNewPlayer) LogCampaignEvent($"72h_hint{kind}use{times}");
    }

    /// <summary>Reports that a new player has reached one of certain levels.</summary>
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

    /// <summary>Counts the videos that were shown to the player for a reward.</summary>
    public static void RewardadTimes()
    {
        var times = Increment("report_rewardadtimes");
        if (times <= 2 && IsNewPlayer) LogCampaignEvent($"72h_rewardadtimes{times}");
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
