namespace Quillet.Game;

/// <summary>Shows the coins of the first login. They are the player's already.</summary>
public sealed class FBLoginGiftDialog : GiftDialog
{
    public static int rewardCoin => (Data.SourceData ?? new()).FacebookLoginCoin;

    /// <summary>Once for each player.</summary>
    public static void Give()
    {
        if (Data.PlayerData.FbLoginGiftClaimed) return;
        Data.PlayerData.FbLoginGiftClaimed = true;
        Prize.Give(PropStatisticsData.RewardLocation.fb_login, new Prize(PrizeKind.Coins, rewardCoin));
        ReportDataManager.FBFirstLoginCoin();
        // Whoever goes on at another computer now has them there too.
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        DialogController.instance?.ShowDialog(DialogType.FBLoginGift, DialogShow.STACK, new DialogData(rewardCoin, null));
    }
}
