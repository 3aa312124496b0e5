namespace Quillet.Game;

// Reports about the first steps of new players, starts of the game, saved games and reminders.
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
        var hasPaid = Data.BusinessData.PlayerCostMoney > 0;
        Send("user_active");
        Send("Max_Pay");
        Data.ProcessData.BuyiapCostMax_Login = ReportValues.Format(Data.BusinessData.PlayerCostMoney);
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

    /// <summary>Reports that the player has returned to the game's window.</summary>
    public static void Backtogame() => Send("Backtogame");

    public static void PrivacyPolicyDialogPopup() => Send("PP_POPOUT");

    // ---- saved games ----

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

    // ---- reminders ----

    public static void LocalNoticeSend() => Send("local_notice_send");
    public static void LocalNoticeClick() => Send("local_notice_click");
}
