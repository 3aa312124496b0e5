using System.Globalization;

namespace Quillet.Game;

// What a new player reaches in the first days. The counts go on for good, the reports end with those days.
public sealed partial class ReportDataManager
{
    private const int NewPlayerDays = 3, Minute = 60;

    // Within how many days, and how much.
    private static readonly (int Days, int Mark)[] playtimeDic = [(1, 6), (1, 13), (1, 43), (3, 12), (3, 19), (3, 31), (3, 57)];
    private static readonly (int Days, int Mark)[] consumeDic =
        [(1, 200), (1, 330), (1, 500), (3, 100), (3, 200), (3, 300), (3, 450), (3, 850), (3, 1420)];

    private static readonly (float Income, string LogName)[] adIncomes =
        [(0.05f, "AD_INCOME_005"), (0.1f, "AD_INCOME_01"), (0.2f, "AD_INCOME_02"), (0.3f, "AD_INCOME_03")];
    private static readonly (float Value, string Name, bool Purchase)[] adLTVDic =
        [(0.5f, "AdLTV_24h_05", false), (0.7f, "AdLTV_24h_07", true), (1, "AdLTV_24h_10", false), (2.4f, "AdLTV_24h_24", false)];

    private static readonly PerStage<double> playtimeStamp = new();
    private static readonly PerStage<bool> isLogintimes = new(), away = new();

    private static bool IsNewPlayer => Data.OrNull()?.PlayerData.GetDaysGapInstallApp() <= NewPlayerDays;

    /// <summary>When the value of the ads that a player saw began to be summed, for a day.</summary>
    public static DateTime AdLTVStartTime
    {
        get => UPlayerPrefs.GetDate("AdLTVStartTime", Data.PlayerData.InstallAppTime);
        set => UPlayerPrefs.SetDate("AdLTVStartTime", value);
    }
    /// <summary>What ads have earned since the last mark.</summary>
    public static float totalAdIncome { get => UPlayerPrefs.GetFloat("totalAdIncome", 0); set => UPlayerPrefs.SetFloat("totalAdIncome", value); }
    public static float AdLTV { get => UPlayerPrefs.GetFloat("AdLTV_24h", 0); set => UPlayerPrefs.SetFloat("AdLTV_24h", value); }

    /// <param name="paused">The player leaves; else they come back.</param>
    public static void PlayTime(bool paused)
    {
        if (paused == away.Value) return;
        away.Value = paused;
        if (!paused) playtimeStamp.Value = Stage.Clock.RealTime;
        else if (Data.Exists())
        {
            var before = UPlayerPrefs.GetFloat("report_playtime", 0);
            var now = before + (float)(Stage.Clock.RealTime - playtimeStamp.Value);
            UPlayerPrefs.SetFloat("report_playtime", now);
            Pass(playtimeDic, "playtime", before / Minute, now / Minute);
        }
    }

    /// <param name="worth">What the hints just used would have cost in coins.</param>
    public static void Consume(int worth)
    {
        var total = Data.PropStatisticsData.Consume.equivalent_coin_all;
        Pass(consumeDic, "coinconsume", total - worth, total);
    }

    public static void UseHint(int kind)
    {
        if (kind is not (1 or 2)) return;
        var times = Count("report_hint" + kind);
        if (times <= kind + 1 && IsNewPlayer) AOELog($"72h_hint{kind}use{times}");
    }

    public static void CountLevel()
    {
        if (IsNewPlayer && Data.LevelData.GetCurrentLevelNum() is (14 or 17 or 22 or 34) and var level) AOELog($"72h_countlevel{level}");
    }

    /// <summary>The game was started.</summary>
    public static void Logintimes()
    {
        if (isLogintimes.Value) return;
        isLogintimes.Value = true;
        var times = Count("report_logintimes");
        if (times is >= 2 and <= 6 && IsNewPlayer) AOELog($"72h_logintimes{times}");
    }

    public static void RewardadTimes()
    {
        var times = Count("report_rewardadtimes");
        if (times <= 2 && IsNewPlayer) AOELog($"72h_rewardadtimes{times}");
    }

    /// <summary>What an ad earned. The sum begins anew at the first mark, then at the second, and so on; from then on always at the last.</summary>
    /// <param name="ecpm">For a thousand of them.</param>
    public static void AD_INCOME(float ecpm)
    {
        var income = ecpm / 1000;
        var before = totalAdIncome;
        var total = before + income;
        var turn = UPlayerPrefs.GetInt("adIncomeCleanIndex");
        for (var i = 0; i < adIncomes.Length; i++)
        {
            if (before >= adIncomes[i].Income || adIncomes[i].Income > total) continue;
            GameAnalytics.LogFirebaseEvent(adIncomes[i].LogName);
            if (i != turn) continue;
            total = 0;
            if (turn < adIncomes.Length - 1) UPlayerPrefs.SetInt("adIncomeCleanIndex", ++turn);
        }
        totalAdIncome = total;
        AdLTV_24h(income);
    }

    public static void AdLTV_24h(float income)
    {
        var days = (Stage.Clock.Now - AdLTVStartTime).TotalDays;
        if (days > 1)
        {
            AdLTV = 0;
            AdLTVStartTime = AdLTVStartTime.AddDays(Math.Floor(days));
        }
        var before = AdLTV;
        var now = AdLTV = before + income;
        foreach (var (value, name, purchase) in adLTVDic.Where(mark => before < mark.Value && mark.Value <= now))
        {
            if (purchase) Send("fb_mobile_purchase", value.ToString(CultureInfo.InvariantCulture));
            AOELog(name, asAppEvent: !purchase);
        }
    }

    /// <summary>Tells all who watch over campaigns.</summary>
    public static void AOELog(string name, bool asAppEvent = true)
    {
        if (asAppEvent) GameAnalytics.LogAppEvent(name);
        GameAnalytics.LogAFEvent(name);
        GameAnalytics.LogFirebaseEvent("F_" + name);
        KeelLog.Log.Info("AOELog==" + name);
    }

    /// <summary>Reports the marks that were passed between the two values.</summary>
    private static void Pass((int Days, int Mark)[] marks, string what, float before, float now)
    {
        var day = Data.PlayerData.GetDaysGapInstallApp();
        foreach (var (days, mark) in marks)
            if (day <= days && before < mark && mark <= now) AOELog($"{days * 24}h_{what}{mark}");
    }

    private static int Count(string key)
    {
        var times = UPlayerPrefs.GetInt(key) + 1;
        UPlayerPrefs.SetInt(key, times);
        return times;
    }
}
