namespace Quillet.Game;

// Events that the game raises, but that aren't reported.
public sealed partial class ReportDataManager
{
    public static void NewFeatureUser() { }
    public static void PlayerAllotWordLogin() { }
    public static void PlayerHintCostMutile() { }
    public static void PlayerDailyGetStone() { }
    public static void ShopRemainCoins(int coins) { }
    public static void gameplay_time_statistics(double seconds) { }
    public static void gameplay_slide_num(int slides) { }
    public static void gameplay_time_slide(double secondsPerSlide) { }
    public static void WordRight(DateTime before, int wrongTimes) { }
    public static void shop_reword_all(int level) { }
    public static void shop_spend_all(int level) { }
    public static void IAPSuccessPopup(IapItem item) { }
    public static void GiftPackageActivityEvent(string eventName, string tag, string storeId, string productId) { }
    public static void ButterflyGiveupPopup(int level, int number) { }
    public static void Hint2_teach_confirm() { }
    public static void AllRewardedVideoDisplay(string type) { }
    public static void FirstTimeWatchVideo(string address) { }
    public static void InterstitialAdShow(string levelType) { }
}
