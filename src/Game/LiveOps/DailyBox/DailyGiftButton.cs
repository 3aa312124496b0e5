using System.Globalization;

namespace Quillet.Game;

/// <summary>The button on the map that opens the daily box. The player earns one box a day by winning five levels.</summary>
public sealed class DailyGiftButton : Component
{
    /// <summary>The number of coins in a daily box.</summary>
    public const int Coins = 20;

    private const int RequiredWins = 5;

    /// <summary>The chance in percent that the box contains half-price hints instead of coins.</summary>
    private const int HalfPriceChance = 40;

    private const int HalfPriceMinutes = 60;

    private readonly SideButton button = new("ui/icon-package", "For you") { Name = "DailyBox" };

    /// <summary>Whether the player has earned a daily box and not opened it yet. An earned box stays available after midnight.</summary>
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

    /// <summary>The day on which the player earned the daily box that was opened last.</summary>
    private static string LastOpenedDay
    {
        get => CPlayerPrefs.GetString(PrefKeys.DailyRewardTime);
        set => CPlayerPrefs.SetString(PrefKeys.DailyRewardTime, value);
    }

    private static string Today => Stage.Clock.Now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    public static Node Create()
    {
        var controller = new DailyGiftButton();
        controller.button.Click = controller.Open;
        return controller.button.WithController(controller);
    }

    /// <summary>Called when the player has won a new level. Counts the win for the daily box.</summary>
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

    /// <summary>Opens the daily box: chooses a random reward, credits it and shows it.</summary>
    public void Open()
    {
        if (!IsAvailable) return;
        LastOpenedDay = CountedDay;
        button.Active = false;
        var isHalfPrice = Stage.Random.Between(0, 100) < HalfPriceChance;
        var prize = isHalfPrice ? new Prize(PrizeKind.NormalHalfPrice, HalfPriceMinutes) : new Prize(PrizeKind.Coins, Coins);
        Prize.Give(PropStatisticsData.RewardLocation.bestowal, prize);
        ReportDataManager.DailyGiftGetSuccess(!isHalfPrice);

        var dialog = isHalfPrice ? DialogType.DailyRewardCostLessDialog : DialogType.DailyRewardCoinDialog;
        DialogController.Instance?.ShowDialog(dialog, DialogShow.STACK, new DialogData(prize.Count, null));
    }

    protected override void OnCreate() => button.Active = IsAvailable;
}
