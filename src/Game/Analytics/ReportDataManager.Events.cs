namespace Quillet.Game;

public sealed partial class ReportDataManager
{
    // ---- the first steps ----

    public static void Home_loaded_start() => Send("Home_loaded_start");
    public static void Home_loaded_end() => Send("Home_loaded_end");
    public static void Loadlevel1() => Send("Loadlevel1");
    public static void Level1_spell1() => Send("Level1_spell1");
    public static void Level1_spell2() => Send("Level1_spell2");
    public static void Level1pass_popup() => Send("Level1pass_popup");
    public static void Hint1_teach() => Send("Hint1_teach");
    public static void Hint2TeachChoose() => Send("Hint2_teach_choose");
    public static void Hint2_teach_use() => Send("Hint2_teach_use");
    public static void Extraword_expain() => Send("Extraword_expain");
    public static void Removeads_explain() => Send("Removeads_explain");
    public static void Load_level13() => Send("Load_level13");
    public static void ButterflyGuide_Teach_ToMap() => Send("teach_tomap");

    /// <summary>Reports that the player has finished a step of the tutorial for gardens.</summary>
    public static void ButterflyGuideEvent(string eventName) => Send(eventName);

    // ---- starts ----

    /// <summary>Reports that the game was started.</summary>
    public static void PlayerLogin()
    {
        var hasPaid = ReportValues.GetValueReader("paid")() is > 0f;
        Send("user_active");
        Send("Max_Pay");
        Data.ProcessData.BuyiapCostMax_Login = ReportValues.Format(ReportValues.GetValueReader("paid")());
        Send("Firstopen");
        Send(hasPaid ? "player_shoped" : "player_not_shoped");
    }

    /// <summary>Reports that the player has come back after some days. Sent only once per player.</summary>
    /// <param name="days">The number of days since the first start: 1 or 6.</param>
    public static void Retention(int days)
    {
        var (report, description) = days == 1 ? ("twoDayRetention", "dawTwo") : ("sevenDayRetention", "daySeven");
        if (CPlayerPrefs.GetBool(report, false)) return;
        CPlayerPrefs.SetBool(report, true);
        Send(report);
        LogUnlockedAchievementEvent(description);
    }

    private static void LogUnlockedAchievementEvent(string description) => Send("fb_mobile_achievement_unlocked", description);

    public static void PrivacyPolicyDialogPopup() => Send("PP_POPOUT");
    public static void SyncButtonClick() => Send("syncdata_button_click");
    public static void SyncDataError(string error) => Send("datasync_sync_error", error);
    public static void UpdateDataError(string error) => Send("datasync_update_error", error);
    public static void DataSyncUpdateEconomic(string group, string ratio) => Send("datasync_update_economic", group, Const.EconomicTag + ratio);
    public static void DataSyncUpdateEconomicError(string error) => Send("datasync_update_economic_error", error);

    public static void UseCloudSyncData()
    {
        Send("Fb_use_progress");
        Send("Fb_progresss_cloud", DataSyncManager.IsFbLoggedIn() ? "1" : "0");
    }

    public static void UseLocalSyncData() => Send("Fb_progresss_local", DataSyncManager.IsFbLoggedIn() ? "1" : "0");

    public static void LocalNoticeSend() => Send("local_notice_send");
    public static void LocalNoticeClick() => Send("local_notice_click");
    public static void Backtogame() => Send("Backtogame");

    // ---- levels ----

    public static void HomeGamePlay() => Send("main_btn_play");
    public static void Loading_level() => Send("loading_level");

    /// <summary>Reports that the dialog after a win has opened.</summary>
    /// <param name="absLevel">The number of the next level, which has already become the current one.</param>
    public static void WordLevelWin(string absLevel)
    {
        Send("levelwin_popup", absLevel);
        if (absLevel == "2") Send("fb_mobile_complete_registration");
        else if (absLevel == "14") Send("fb_mobile_tutorial_completion");
        else if (absLevel == "30") Send("fb_mobile_level_achieved", absLevel);
    }

    public static void SubWorldWinDialogShow() => Send("ad_subworld_popup");
    public static void SubWorldWinDialogClickNext(bool videoWasOffered) => Send("ad_subworld_next", videoWasOffered ? "1" : "0");

    public static void FirstPlayLevel(int level)
    {
        if (Data.ReportData.TryMarkFirstPlay(level)) Send("gh_level{0}", level);
    }

    public static void FirstCompleteLevel(int level)
    {
        if (Data.ReportData.TryMarkFirstComplete(level)) Send("gh_level{0}_win", level);
    }

    public static void PlaySceneShopButtonClick() => Send("gameplay_btn_shop");
    public static void PlaySceneSortButtonClick(string subWordIndex, string levelIndex) => Send("gameplay_btn_sort");
    public static void ReportDicBtnClick() => Send("dic_btn");

    // ---- hints ----

    public static void PlaySceneHintButtonClick(HintPayType payType, int completeness, int wrongTimes) =>
        Send("gameplay_btn_hint+game_btn_hint_all", GetPayTypeName(payType), completeness, wrongTimes);
    public static void GamePlayBtnHintSpecific(int completeness, int wrongTimes) => Send("gameplay_btn_hint_specific", completeness, wrongTimes);
    public static void GamePlayBtnHintConfirm(HintPayType payType, int completeness, int wrongTimes) =>
        Send("game_btn_hint_all", GetPayTypeName(payType), completeness, wrongTimes);
    public static void GamePlayBtnHint2Success(HintPayType payType, int completeness, int wrongTimes) =>
        Send("gameplay_btn_hint2_success", GetPayTypeName(payType), completeness, wrongTimes);
    public static void GamePlayBtnHintMulti(int letters, HintPayType payType, int completeness, int wrongTimes, int price) =>
        Send("gameplay_btn_hint_multi+game_btn_hint_all", GetPayTypeName(payType), completeness, wrongTimes, price, letters);

    /// <summary>Reports the first time that the player pays coins for a hint of this kind.</summary>
    public static void BuyHint(int kind)
    {
        if (Data.ReportData.TryMarkFirstBuy(kind)) Send("gh_hint{0}_coin", kind);
    }

    public static void FirstNoCoin()
    {
        if (CPlayerPrefs.GetBool("FirstNoCoin", false)) return;
        Send("Firstnocoin");
        CPlayerPrefs.SetBool("FirstNoCoin", true);
    }

    /// <summary>Reports the first time that the player sees an offer.</summary>
    public static void FirstPromoteDialogShow()
    {
        if (Data.ReportData.TryMarkFirstPromote()) Send("gh_offer_first");
    }

    public static void FirstPromoteDialogThenCompleteLevel()
    {
        if (Data.ReportData.TryMarkFirstLevelAfterPromote()) Send("gh_offer_first_win");
    }

    // ---- gardens ----

    public static void ButterflyGuide_Btn_OK() => Send("teach_butterFly_btn_OK");
    public static void ButterflyGuide_Btn_Join() => Send("teach_butterFly_btn_join");
    public static void ButterflyGuide_Btn_Leave() => Send("teach_leave_butterFly");
    public static void UserGuide_ReduceLife() => Send("UserGuide_ReduceLife_Got");
    public static void UserGuide_BuyLife() => Send("UserGuide_BuyLife_Got");
    public static void ButterflyPlay() => SendFromGarden("butterFlyPlaybutton");

    /// <param name="movesLeft">The number of moves that the player had left.</param>
    /// <param name="failedTimes">How often the player had lost this level before.</param>
    public static void ButterflyWinPopup(int movesLeft, int failedTimes) => SendFromGarden("butterFlywin_popup", movesLeft, failedTimes);

    public static void ButterflyRebirthPopup() => SendFromGarden("butterFlycomeback_popup");
    public static void ButterflyRebirthSuccess(int rebirthTimes) => SendFromGarden("butterFlycomebacksuccess", rebirthTimes);

    /// <param name="missedButterflies">The number of butterflies that the player was still missing.</param>
    public static void ButterflyLosePopup(int missedButterflies) => Send("butterFlylose_popup", missedButterflies);

    public static void ButterflyLifeClose() => Send("ad_butterfly_close");
    public static void ButterFlyRewardVideoButtonClick() => Send("ad_butterfly_life");
    public static void ButterFlyRewardVideoComplete() => Send("ad_butterflylife_played");
    public static void ButterFlyGameRewardVideoButtonClick() => Send("ad_butterfly_gameplay");
    public static void ButterFlyGameRewardVideoComplete() => Send("ad_butterfly_played");

    /// <summary>Sends a report about a garden level. Does nothing in the Halloween event, which uses the same kind of board.</summary>
    private static void SendFromGarden(string report, params object?[] arguments)
    {
        if (PlayMode.Current is not HalloweenMode) Send(report, arguments);
    }

    // ---- Halloween nights ----

    /// <summary>Reports that the player has closed the introduction to the Halloween event.</summary>
    public static void Halloween_firstopen() => Send("Halloween_firstopen");

    public static void Halloween_sidebar() => Send("Halloween_sidebar");
    public static void Halloween_reward_tips() => Send("Halloween_reward_tips");
    public static void Halloween_introduction_tips() => Send("Halloween_introduction_tips");

    /// <param name="isAd">Whether the player is offered a life for watching a video.</param>
    public static void HolidayLifePopup(bool isAd) => Send("ad_holidayslife_popup", isAd ? "1" : "0");

    public static void HolidayAdClosed() => Send("ad_holidays_close");
    public static void HalloweenLifeRewardVideoButtonClick() => Send("ad_holidays_life");
    public static void HalloweenLifeRewardVideoComplete() => Send("ad_holidayslife_played");
    public static void HalloweenGameRewardVideoButtonClick() => Send("ad_holidays_gameplay");
    public static void HalloweenGameRewardVideoComplete() => Send("ad_holidays_played");

    /// <summary>Reports an error: there is no Halloween level to play.</summary>
    /// <param name="place">The place in the code where this was noticed.</param>
    public static void HolidyaLogicCheck(string place) => Send("HolidyaLogicCheck", place);

    // ---- activities and quests ----

    public static void PlayerJoinActivity(string id) => Send("playerJoinActivity", id);
    public static void PlayerClickPlay(ActivityEnum activity) => Send("Activity_gameplay_played", activity switch
    {
        ActivityEnum.Combo => "Combo_Played",
        ActivityEnum.Coin => "Coin_Played",
        ActivityEnum.Level => "Levels_Played",
        _ => "",
    });
    public static void PlayerClickGardens() => Send("Activity_gameplay_played", "butterFly_Played");
    public static void PlayerClickWindow(int type) => Send("Map_Activity_buttun", type == 0 ? "Events_buttun" : "Quests_buttun");

    /// <param name="activity">The name of the activity: "Levels", "Coins" or "Combos".</param>
    public static void PlayerFinishActivity(string activity, string step) => Send("PlayerFinishActivity_{0}", activity, step);

    /// <param name="type">The activity: the number of an <see cref="ActivityEnum"/>, or 3 for gardens.</param>
    public static void PlayerClickDesDialogGo(int type) => Send("Activity_Map_GO", type switch
    {
        0 => "Combo_Map_GO",
        1 => "Coin_Map_GO",
        2 => "Levels_Map_GO",
        3 => "Butterfly_Map_GO",
        _ => "",
    });

    public static void QuestControllerOutRange() => Send("QuestInsertOutRange");
    public static void PlayerClaimQuest(string id) => Send("PlayerFinishQuests", id);
    public static void PlayerPlayDaily() => Send("playchallenge", $"{Stage.Clock.Now.DayOfWeek}");
    public static void PlayerDailywin(int stars) => Send("challengewin", $"{Stage.Clock.Now:t}", stars);

    public static void PlayerClaimDailyQuest(bool isHard, string id) => Send("PlayerFinishDailyQuests1", (isHard ? "hard" : "easy") + id);

    // ---- videos and ads ----

    public static void GameRewardVideoButtonClick() => Send("ad_gameplay");
    public static void GameRewardVideoComplete() => Send("ad_gameplay_played");
    public static void BonusWordRewardVideoButtonClick() => Send("ad_extraword_gameplay");
    public static void BonusWordRewardVideoComplete() => Send("ad_extraword_played");
    public static void LackCoinRewardVideoButtonClick() => Send("ad_lackcoin_gameplay");
    public static void LackCoinRewardVideoComplete() => Send("ad_lackcoin_played");
    public static void SubWorldRewardVideoButtonClick() => Send("ad_subworld_gameplay");
    public static void SubWorldRewardVideoComplete() => Send("ad_subworld_played");
    public static void WrongWordRewardVideoDlgPopup() => Send("ad_wrong_popup");
    public static void WrongWordRewardVideoDlgClose() => Send("ad_wrong_close");
    public static void WrongWordRewardVideoButtonClick() => Send("ad_wrong_played");
    public static void WrongWordRewardVideoComplete() => Send("ad_wrong_complete");
    public static void RewardVideoPopup() => Send("ad_addgem_popup");
    public static void ShopRewardVideoDigClose() => Send("ad_addgem_close");
    public static void RewardVideoButtonClick() => Send("ad_addgem");
    public static void RewardVedioPlaySuccess() => Send("ad_addgem_played");
    public static void PiggyBankVideoAdClick() => Send("ad_piggybank_click");
    public static void PiggyBankRewardVideoComplete() => Send("ad_piggybank_played");

    /// <summary>Reports that the player has watched a video for a reward. The place that offered the video sends its own report as well.</summary>
    public static void AllRewardedVideoComplete(string type) => Send("video_complete", type);

    public static void ADInit() => Send("unityinitadlib");
    public static void InterstitialOfferConflict() => Send("InterstitialOfferConflict");

    // ---- unexpected states ----

    /// <summary>Reports that the game has reached a certain place in the code, usually one that it should never reach.</summary>
    /// <param name="place">The name of the place.</param>
    public static void AnlyTag(string place) => Send("action_change_position", place);

    /// <summary>Reports that the device has no id.</summary>
    public static void DeviceIdException() => Send("DeviceIdException");

    public static void PlayerTimeUnReach() => Send("PlayerTimeUnReach");
    public static void CurrencyError(string coin1, string coin2) => Send("currency_error", coin1, coin2);
    public static void UnlockWordError(string stored, string copy) => Send("unlockword_error", stored, copy);
    public static void UnlockSuWordError(string stored, string copy) => Send("unlocksubword_error", stored, copy);
    public static void UnlockLevelError(string stored, string copy) => Send("unlocklevel_error", stored, copy);

    private static string GetPayTypeName(HintPayType payType) => payType switch
    {
        HintPayType.COSTCOINS => "normal",
        HintPayType.SALE => "sale",
        _ => "free",
    };
}
