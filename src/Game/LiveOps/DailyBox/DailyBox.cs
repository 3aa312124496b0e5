using System.Globalization;

namespace Quillet.Game;

/// <summary>The rules of the daily box. The player earns one box a day by winning five new levels. An earned box stays available after midnight.</summary>
public static class DailyBox
{
    /// <summary>The number of coins in a box without half-price hints.</summary>
    public const int Coins = 20;

    private const int RequiredWins = 5;

    /// <summary>The chance in percent that the box contains half-price hints instead of coins.</summary>
    private const int HalfPriceChance = 40;

    private const int HalfPriceMinutes = 60;

    /// <summary>Whether the player has earned a box and not opened it yet.</summary>
    public static bool IsAvailable => WinCount >= RequiredWins && LastOpenedDay != CountedDay;

    /// <summary>How many new levels the player has won on the day <see cref="CountedDay"/>.</summary>
    private static int WinCount
    {
        get => CPlayerPrefs.GetInt(PrefKeys.DailyBoxWins);
        set => CPlayerPrefs.SetInt(PrefKeys.DailyBoxWins, value);
    }

    /// <summary>The day for which the player's wins are counted.</summary>
    private static string CountedDay
    {
        get => CPlayerPrefs.GetString(PrefKeys.DailyBoxDay);
        set => CPlayerPrefs.SetString(PrefKeys.DailyBoxDay, value);
    }

    /// <summary>The day on which the player earned the box that was opened last.</summary>
    private static string LastOpenedDay
    {
        get => CPlayerPrefs.GetString(PrefKeys.DailyRewardTime);
        set => CPlayerPrefs.SetString(PrefKeys.DailyRewardTime, value);
    }

    private static string Today => Stage.Clock.Now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    /// <summary>Called when the player has won a new level.</summary>
    public static void CountWin()
    {
        if (IsAvailable) return;
        if (CountedDay != Today)
        {
            CountedDay = Today;
            WinCount = 0;
        }
        WinCount++;
    }

    /// <summary>Opens the available box: chooses a random prize, credits it and returns it.</summary>
    public static Prize Open()
    {
        LastOpenedDay = CountedDay;
        var isHalfPrice = Stage.Random.Between(0, 100) < HalfPriceChance;
        var prize = isHalfPrice ? new Prize(PrizeKind.NormalHalfPrice, HalfPriceMinutes) : new Prize(PrizeKind.Coins, Coins);
        Prize.Give(PropStatisticsData.RewardLocation.bestowal, prize);
        ReportDataManager.DailyGiftGetSuccess(!isHalfPrice);
        return prize;
    }
}
