using System.Globalization;

namespace Quillet.Game;

// Reports when the income from the ads that a player has seen reaches certain amounts.
public sealed partial class ReportDataManager
{
    private static readonly (float Income, string LogName)[] AdIncomeMarks =
        [(0.05f, "AD_INCOME_005"), (0.1f, "AD_INCOME_01"), (0.2f, "AD_INCOME_02"), (0.3f, "AD_INCOME_03")];
    private static readonly (float Income, string LogName, bool IsPurchase)[] DailyAdIncomeMarks =
        [(0.5f, "AdLTV_24h_05", false), (0.7f, "AdLTV_24h_07", true), (1, "AdLTV_24h_10", false), (2.4f, "AdLTV_24h_24", false)];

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
            var isReached = before < mark && mark <= total;
            if (!isReached) continue;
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
            var isReached = before < mark && mark <= now;
            if (!isReached) continue;
            if (isPurchase) Send("fb_mobile_purchase", mark.ToString(CultureInfo.InvariantCulture));
            LogCampaignEvent(logName, asAppEvent: !isPurchase);
        }
    }
}
