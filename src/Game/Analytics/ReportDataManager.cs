namespace Quillet.Game;

/// <summary>The reports of what happens in the game. Until there is somewhere to send them, none is made.</summary>
public sealed partial class ReportDataManager : Component
{
    public static void PlayTime(bool paused) { }
    public static void Logintimes() { }
    public static void Home_loaded_start() { }
    public static void Home_loaded_end() { }
    public static void Loadlevel1() { }
    public static void PrivacyPolicyDialogPopup() { }
    public static void HomeGamePlay() { }
    public static void NewFeatureUser() { }
    public static void SyncButtonClick() { }
    public static void LocalNoticeSend() { }
    public static void LocalNoticeClick() { }
    public static void Backtogame() { }
    public static void PostUseExceptoin_new(string message, string stackTrace) { }
    public static void PlayerDailyGetStone() { }
    public static void PlayerTimeUnReach() { }
    /// <summary>A place in the code that shouldn't be reached.</summary>
    public static void AnlyTag(string postion) { }
    public static void PlayerClickPlay(ActivityEnum activity) { }
    public static void PlayerJoinActivity(string id) { }
    public static void PlayerClaimDailyQuest(bool hard, string id) { }
    public static void PlayerClaimQuest(string id) { }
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
    public static void Load_level13() { }
    public static void FirstCompleteLevel(int level) { }
    public static void FirstPromoteDialogThenCompleteLevel() { }
    public static void SubWorldWinDialogShow() { }
    public static void SubWorldWinDialogClickNext(bool videoWasOffered) { }
    public static void WordLevelWin(string absLevel) { }
    public static void Level1pass_popup() { }
    public static void ButterflyGuide_Teach_ToMap() { }
    public static void ButterflyGuideEvent(string eventName) { }
    public static void PlaySceneShopButtonClick() { }
    public static void PlaySceneDictionaryButtonClick() { }
    public static void Level1_spell1() { }
    public static void Level1_spell2() { }
    public static void Extraword_expain() { }
    public static void Hint1_teach() { }
    public static void Hint2_teach_use() { }
    public static void Hint2TeachChoose() { }
    public static void shop_reword_all(int level) { }
    public static void shop_spend_all(int level) { }
    public static void ButterflyGiveupPopup(int level, int number) { }

    // Hints; how each was paid for, how much of the level was found, and how many words had gone wrong
    public static void UseHint(int kind) { }
    public static void BuyHint(int kind) { }
    public static void FirstNoCoin() { }
    public static void Consume(int worth) { }
    public static void PlaySceneHintButtonClick(HintPayType payType, int completeness, int wrongTimes) { }
    public static void GamePlayBtnHintSpecific(int completeness, int wrongTimes) { }
    public static void GamePlayBtnHintConfirm(HintPayType payType, int completeness, int wrongTimes) { }
    public static void GamePlayBtnHint2Success(HintPayType payType, int completeness, int wrongTimes) { }
    public static void GamePlayBtnHintMulti(int letters, HintPayType payType, int completeness, int wrongTimes, int price) { }
    public static void Hint2_teach_confirm() { }
}
