namespace Quillet.Game;

/// <summary>Welcomes a player who was away for three days, and shows a gift of coins. The coins are credited before the dialog opens.</summary>
public sealed class BackDialog : GiftDialog
{
    private const int Coins = 100;
    private static readonly TimeSpan MinAbsence = TimeSpan.FromDays(3);

    /// <summary>Whether the player has returned from a long absence and wasn't welcomed yet.</summary>
    public static bool IsDue => UPlayerPrefs.GetBool(PrefKeys.WelcomeBackDue, false);

    protected override string Title => "Welcome back!";

    /// <summary>Called when the player returns to the game. Checks whether the player was away long enough to be welcomed back.</summary>
    /// <param name="lastVisit">When the player last played.</param>
    public static void CheckAbsence(DateTime lastVisit, DateTime now)
    {
        if (Data.PlayerData.LoginDays > 0 && now - lastVisit >= MinAbsence)
            UPlayerPrefs.SetBool(PrefKeys.WelcomeBackDue, true);
    }

    public static void ShowPopup()
    {
        UPlayerPrefs.SetBool(PrefKeys.WelcomeBackDue, false);
        Prize.Give(PropStatisticsData.RewardLocation.back_game, new Prize(PrizeKind.Coins, Coins));
        DialogController.Instance?.ShowDialog(DialogType.BackDialog, DialogShow.STACK, new DialogData(Coins, null));
    }
}
