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
    private static int WinCount { get => CPlayerPrefs.GetInt(PrefKeys.DailyBoxWins); set => CPlayerPrefs.SetInt(PrefKeys.DailyBoxWins, value); }

    /// <summary>The day for which the player's wins are counted.</summary>
    private static string CountedDay { get => CPlayerPrefs.GetString(PrefKeys.DailyBoxDay); set => CPlayerPrefs.SetString(PrefKeys.DailyBoxDay, value); }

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

/// <summary>Tells the player that normal hints cost half the price for an hour.</summary>
public sealed class DailyRewardCostLessDialog : GiftDialog
{
    protected override PrizeKind Kind => PrizeKind.NormalHalfPrice;
}

/// <summary>Introduces the daily box when the player earns the first one.</summary>
public sealed class DailyRewardDialog : Dialog
{
    private const float JumpDuration = 0.35f;

    private readonly Panel box = new("Box") { Picture = "ui/icon-package", Size = (150, 150) };

    public static bool IsDue => DailyGiftButton.IsAvailable && !CPlayerPrefs.GetBool(PrefKeys.DailyBoxShown, false);

    public static void ShowPopup()
    {
        CPlayerPrefs.SetBool(PrefKeys.DailyBoxShown, true);
        DialogController.Instance?.ShowDialog(DialogType.DailyRewardDialog);
    }

    protected override Node CreateView()
    {
        ReportDataManager.DailyGiftPopup();
        var owl = CreateAnimal("ui/icon-owl", appearDelay: 0.3f);
        var fox = CreateAnimal("ui/icon-fox", appearDelay: 0.7f);
        return new Card("Five wins!", Theme.Purple)
        {
            Close = ClickClose,
            Children = [
                new Row { FitWidth = true, FitHeight = true, Spacing = 10, Children = [owl, box, fox] },
                new Paragraph("You have won five levels in one day. This box is for you!"),
                new Button(Theme.Green, "Open it") { Name = "Open", Click = Once(Open) },
            ],
        };
    }

    private static Panel CreateAnimal(Picture picture, float appearDelay)
    {
        var animal = new Panel { Picture = picture, Size = (96, 96), Scale = Vec2.Zero };
        animal.ScaleTo(1, 0.4f).Ease(Ease.BackOut).Delay(appearDelay);
        return animal;
    }

    private void Open()
    {
        PlayButton();
        // The box also opens if the player closes the dialog before the animation has ended.
        onDialogClosed += static _ => Stage.World.FindDeep<DailyGiftButton>()?.Open();
        box.ScaleTo(1.25f, JumpDuration).Ease(Ease.BackOut);
        box.PunchRotation(14, JumpDuration, 4);
        After(JumpDuration, Close);
    }
}
