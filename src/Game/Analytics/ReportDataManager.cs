namespace Quillet.Game;

/// <summary>The reports of what happens in the game. Until there is somewhere to send them, none is made.</summary>
public sealed class ReportDataManager : Component
{
    public static void PlayTime(bool paused) { }
    public static void Logintimes() { }
    public static void PostUseExceptoin_new(string message, string stackTrace) { }
    public static void PlayerDailyGetStone() { }
    public static void CurrencyError(string coin1, string coin2) { }
    public static void ShopRemainCoins(int coins) { }
    public static void gameplay_time_statistics(double seconds) { }
    public static void gameplay_slide_num(int slides) { }
    public static void gameplay_time_slide(double secondsASlide) { }
    public static void CountLevel() { }
    public static void FirstPlayLevel(int level) { }
    public static void WordRight(DateTime before, int wrongTimes) { }
    public static void PlaySceneSortButtonClick(string subWordIndex, string levelIndex) { }
    public static void UnlockWordError(string stored, string copy) { }
    public static void UnlockSuWordError(string stored, string copy) { }
    public static void UnlockLevelError(string stored, string copy) { }
    public static void Loading_level() { }
    public static void FirstCompleteLevel(int level) { }
    public static void FirstPromoteDialogThenCompleteLevel() { }
    public static void SubWorldWinDialogShow() { }
    public static void SubWorldWinDialogClickNext(bool videoWasOffered) { }
    public static void WordLevelWin(string absLevel) { }
    public static void Level1pass_popup() { }
    public static void ButterflyGuide_Teach_ToMap() { }
    public static void shop_reword_all(int level) { }
    public static void shop_spend_all(int level) { }
    public static void ButterflyGiveupPopup(int level, int number) { }
}
