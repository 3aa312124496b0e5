using System.Globalization;

namespace Quillet.Game;

/// <summary>The box of the day, at the side of the map: there after five wins on one day, once.</summary>
public sealed class DailyGiftButton : Component
{
    public const int Coins = 20;

    private const int Wins = 5, HalfPriceChance = 40, HalfPriceMinutes = 60;

    private readonly SideButton door = new("ui/icon-package", "For you") { Name = "DailyBox" };

    /// <summary>Whether it waits for the player, also over midnight.</summary>
    public static bool IsAvailable => CPlayerPrefs.GetInt(PrefKeys.DailyBoxWins) >= Wins && CPlayerPrefs.GetString(PrefKeys.DailyRewardTime) != Day;

    /// <summary>On which its wins were counted.</summary>
    private static string Day => CPlayerPrefs.GetString(PrefKeys.DailyBoxDay);
    private static string Today => Stage.Clock.Now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    public static Node Create()
    {
        var button = new DailyGiftButton();
        button.door.Click = button.Open;
        return button.door.WithController(button);
    }

    /// <summary>A new level is won.</summary>
    public static void CountWin()
    {
        if (IsAvailable) return;
        if (Day != Today)
        {
            CPlayerPrefs.SetString(PrefKeys.DailyBoxDay, Today);
            CPlayerPrefs.SetInt(PrefKeys.DailyBoxWins, 0);
        }
        CPlayerPrefs.SetInt(PrefKeys.DailyBoxWins, CPlayerPrefs.GetInt(PrefKeys.DailyBoxWins) + 1);
    }

    protected override void OnCreate() => door.Active = IsAvailable;

    /// <summary>What is in it is the player's before the lid is open.</summary>
    public void Open()
    {
        if (!IsAvailable) return;
        CPlayerPrefs.SetString(PrefKeys.DailyRewardTime, Day);
        door.Active = false;
        var half = Stage.Random.Between(0, 100) < HalfPriceChance;
        var prize = half ? new Prize(PrizeKind.NormalHalfPrice, HalfPriceMinutes) : new Prize(PrizeKind.Coins, Coins);
        Prize.Give(PropStatisticsData.RewardLocation.bestowal, prize);
        ReportDataManager.DailyGiftGetSuccess(!half);
        DialogController.instance?.ShowDialog(half ? DialogType.DailyRewardCostLessDialog : DialogType.DailyRewardCoinDialog,
            DialogShow.STACK, new DialogData(prize.Count, null));
    }
}

/// <summary>Shows that bulbs cost half for an hour.</summary>
public sealed class DailyRewardCostLessDialog : GiftDialog
{
    protected override PrizeKind Kind => PrizeKind.NormalHalfPrice;
}

/// <summary>Presents the box when it comes for the first time.</summary>
public sealed class DailyRewardDialog : Dialog
{
    private const float LeapTime = 0.35f;

    private readonly Panel box = new("Box") { Picture = "ui/icon-package", Size = (150, 150) };

    public static bool IsDue => DailyGiftButton.IsAvailable && !CPlayerPrefs.GetBool(PrefKeys.DailyBoxShown, false);

    public static void ShowPopup()
    {
        CPlayerPrefs.SetBool(PrefKeys.DailyBoxShown, true);
        DialogController.instance?.ShowDialog(DialogType.DailyRewardDialog);
    }

    protected override Node CreateView()
    {
        ReportDataManager.DailyGiftPopup();
        var (owl, fox) = (Guest("ui/icon-owl", 0.3f), Guest("ui/icon-fox", 0.7f));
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

    private static Panel Guest(Picture picture, float delay)
    {
        var guest = new Panel { Picture = picture, Size = (96, 96), Scale = Vec2.Zero };
        guest.ScaleTo(1, 0.4f).Ease(Ease.BackOut).Delay(delay);
        return guest;
    }

    private void Open()
    {
        PlayButton();
        onDialogClosed += static _ => Stage.World.FindDeep<DailyGiftButton>()?.Open();
        // First it leaps. Who closes the card meanwhile only sees sooner what is in it.
        box.ScaleTo(1.25f, LeapTime).Ease(Ease.BackOut);
        box.PunchRotation(14, LeapTime, 4);
        After(LeapTime, Close);
    }
}
