namespace Quillet.Game;

// Reports about gifts, friends, rankings and ratings.
public sealed partial class ReportDataManager
{
    // ---- the coin jar ----

    public static void PiggybankPopup(bool isFull) => Send("piggybank_popup", isFull ? "full" : "empty");

    /// <param name="popups">How often the player has seen the jar.</param>
    public static void PiggybankBuySuccess(bool isFull, int popups) => Send("piggybank_success", isFull ? "full" : "empty", popups);

    /// <param name="purchases">How often the player has bought a jar.</param>
    public static void PiggybankObtain(int level, int purchases) => Send("piggybank_obtain", level, purchases);

    /// <summary>Reports that the player has taken the coins of a jar for free.</summary>
    public static void PiggyBankClaimOnClick(string segment, int times) => Send("pippybank_free", segment, times);

    // ---- gifts ----

    public static void DailyGiftPopup() => Send("main_dailygift_popup");
    public static void DailyGiftGetSuccess(bool isCoin) => Send("main_dailygift_click", isCoin ? "coin" : "hint");
    public static void DailySignShow() => Send("dailypopup␣");

    /// <summary>Reports that the player has claimed the daily gift.</summary>
    /// <param name="giftCounts">The contents of the gift, with their numbers.</param>
    public static void DailySignClaim(IReadOnlyDictionary<string, string> giftCounts) => GameAnalytics.LogEvent("main_dailygift_click", giftCounts);

    public static void InBoxClick() => Send("fb_btn_inbox");
    public static void MailCodeClaimClick() => Send("MailSubmit");
    public static void MailCodePanelShow() => Send("Mail_Popup");

    // ---- friends ----

    public static void FacebookLogin() => Send("fb_btn_login");
    public static void FacebookLoginSuccess() => Send("fb_loginseccess");
    public static void FirstFbLogin() => Send("gh_fb_first");
    public static void FBFirstLoginCoin() => Send("FB_firstlogin_gift");
    public static void FacebookInviteFriend() => Send("fb_friendlist_popup");
    public static void FacebookInviteSend() => Send("fb_btn_send");
    public static void FacebookInviteSendCount(int count) => Send("fb_invite_sent", count switch
    {
        <= 50 => "1-50",
        <= 100 => "51-100",
        <= 150 => "101-150",
        <= 200 => "151-200",
        <= 300 => "201-300",
        <= 400 => "301-400",
        <= 500 => "401-500",
        _ => "500+",
    });

    /// <summary>Reports that the player has received the gift for inviting this number of friends.</summary>
    public static void FBTotalGift(string friendCount) => Send("FB_total_gift", friendCount);

    public static void FacebookShare(string type) => Send("fb_btn_share", type);

    // ---- the ranking ----

    public static void RankPanelOpen() => Send("fb_btn_rank");
    public static void RankDialogPop() => Send("game_rank_popup");

    /// <param name="kind">The kind of reward.</param>
    public static void RankGetGift(int kind, string count) => Send("game_rank_reward", kind, count);

    /// <param name="progress">One of the constants in <see cref="RankRewardStep"/>.</param>
    public static void GiveGift(int progress) => Send("Player_Rank_GiveGift", progress);

    public static void GiveGift_error(string info) => Send("Player_Rank_GiveGift_error", info);

    // ---- ratings ----

    public static void RateDialogOut() => Send("rate_popup");
    public static void PlayerClickRate() => Send("rate_click");
    public static void Ratepopup_close() => Send("Ratepopup_close");

    // ---- the tournament ----

    /// <param name="place">The place of the button: "map" or "win".</param>
    public static void WeekRankBtnClick(string place) => Send("Tournament_btn_click", place);

    public static void WeekRankRewardClaim(int rank) => Send("Tournament_btn_click/claim", rank);
    public static void WeekRankReset(string reason) => Send("test_weekrank_reset", reason);
    public static void WeekRankEnd(string reason) => Send("test_weekrank_end", reason);

    // ---- the postcard event ----

    /// <summary>Reports that the postcard event has ended.</summary>
    public static void VeriDoveriOver(string endTime) => Send("test_goldpig_over", endTime);
}
