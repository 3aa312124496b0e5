namespace Quillet.Game;

/// <summary>Welcomes who was away for three days. The coins are the player's already.</summary>
public sealed class BackDialog : GiftDialog
{
    private const int Coins = 100;
    private static readonly TimeSpan Away = TimeSpan.FromDays(3);

    /// <summary>Whether the player is back and wasn't welcomed yet.</summary>
    public static bool IsDue => UPlayerPrefs.GetBool(PrefKeys.WelcomeBackDue, false);

    protected override string Title => "Welcome back!";

    /// <summary>The player comes. A clock that was ahead once makes nobody wait.</summary>
    /// <param name="last">When they were here before.</param>
    public static void CheckAbsence(DateTime last, DateTime now)
    {
        if (Data.PlayerData.LoginDays > 0 && now - last >= Away) UPlayerPrefs.SetBool(PrefKeys.WelcomeBackDue, true);
    }

    public static void ShowPopup()
    {
        UPlayerPrefs.SetBool(PrefKeys.WelcomeBackDue, false);
        Prize.Give(PropStatisticsData.RewardLocation.back_game, new Prize(PrizeKind.Coins, Coins));
        DialogController.instance?.ShowDialog(DialogType.BackDialog, DialogShow.STACK, new DialogData(Coins, null));
    }
}
