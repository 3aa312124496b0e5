namespace Quillet.Game;

/// <summary>Shows the coins for signing in for the first time. They have already been credited.</summary>
public sealed class FBLoginGiftDialog : GiftDialog
{
    public static int rewardCoin => (Data.SourceData ?? new()).FacebookLoginCoin;

    /// <summary>Credits the coins and shows them, unless the player has already received them.</summary>
    public static void GiveOnce()
    {
        if (Data.PlayerData.FbLoginGiftClaimed) return;
        Data.PlayerData.FbLoginGiftClaimed = true;
        Prize.Give(PropStatisticsData.RewardLocation.fb_login, new Prize(PrizeKind.Coins, rewardCoin));
        ReportDataManager.FBFirstLoginCoin();
        // Saves the game online, so the coins are there if the player continues on another computer.
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        DialogController.Instance?.ShowDialog(DialogType.FBLoginGift, DialogShow.STACK, new DialogData(rewardCoin, null));
    }
}
