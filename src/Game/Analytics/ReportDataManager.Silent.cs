/*
 * Gives callers empty methods for events that are left out, so a call has no effect beyond
 * evaluating its arguments. Sending one of them takes two changes: a call to Send here and a line
 * in ReportDefinitions.Events, because Send silently returns for a name without a definition.
 */
namespace Quillet.Game;

// The game calls these methods, but the events aren't reported.
public sealed partial class ReportDataManager
{
    public static void NewFeatureUser() { }
    public static void PlayerAllotWordLogin() { }
    public static void PlayerHintCostMutile() { }
    public static void PlayerDailyGetStone() { }
    public static void ShopRemainCoins(int coins) { }
    public static void PlayTime(double seconds) { }
    public static void SwipeCount(int slides) { }
    public static void TimePerSwipe(double secondsPerSlide) { }
    public static void WordRight(DateTime before, int wrongTimes) { }
    public static void ShopRewards(int level) { }
    public static void ShopSpending(int level) { }
    public static void IAPSuccessPopup(IapItem item) { }
    public static void GiftPackageActivityEvent(string eventName, string tag, string storeId, string productId) { }
    public static void ButterflyGiveupPopup(int level, int number) { }
    /// <summary>
    /// The steps before and after it, Hint2_teach_choose and Hint2_teach_use, are sent; this one
    /// has no line in ReportDefinitions.Events.
    /// </summary>
    public static void Hint2_teach_confirm() { }
    /// <summary>
    /// Only the end of a video is counted, through AllRewardedVideoComplete.
    /// </summary>
    public static void AllRewardedVideoDisplay(string type) { }
    public static void FirstTimeWatchVideo(string address) { }
    public static void InterstitialAdShow(string levelType) { }
}
