namespace Quillet.Game;

/// <summary>Shows the coins that the player gets for signing in for the first time. They are already credited.</summary>
public sealed class FBLoginGiftDialog : GiftDialog
{
    public static int rewardCoin => (Data.SourceData ?? new()).FacebookLoginCoin;

    /// <summary>Credits and shows the coins for signing in, unless the player has received them before.</summary>
    public static void GiveOnce()
    {
        if (Data.PlayerData.FbLoginGiftClaimed) return;
        Data.PlayerData.FbLoginGiftClaimed = true;
        Prize.Give(PropStatisticsData.RewardLocation.fb_login, new Prize(PrizeKind.Coins, rewardCoin));
        ReportDataManager.FBFirstLoginCoin();
        // Saves the game online, so that the player also has the coins on another computer.
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        DialogController.Instance?.ShowDialog(DialogType.FBLoginGift, DialogShow.STACK, new DialogData(rewardCoin, null));
    }
}
