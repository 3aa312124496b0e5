/*
 * Turns events in a level into calls of Send, each with a report name and the values that belong
 * to it. Methods without a condition send on every call. Those for first times ask
 * Data.ReportData, or a flag in CPlayerPrefs, before they send, so callers may call them whenever
 * the event occurs. Hint methods that take a HintPayType turn it into text with GetPayTypeName and
 * pass it as the first value.
 */
namespace Quillet.Game;

// Reports about levels of the word game, and about the hints that players use there.
public sealed partial class ReportDataManager
{
    // ---- levels ----

    public static void HomeGamePlay() => Send("main_btn_play");
    public static void Loading_level() => Send("loading_level");

    /// <summary>Reports that the dialog after a win has opened.</summary>
    /// <param name="absLevel">The number of the next level, which has already become the current one.</param>
    public static void WordLevelWin(string absLevel)
    {
        Send("levelwin_popup", absLevel);
        // The comparisons see the next level, so "2" means that level 1 was just won, "14" level
        // 13 and "30" level 29. They compare exact text, and of these three reports only the last
        // one passes the level on.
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

    /// <summary>
    /// The first win is marked separately from the first play, so one level can lead to both
    /// reports, each with the level as its value.
    /// </summary>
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
    /// <summary>
    /// The letters are the first parameter but the last value in the report, after the price.
    /// </summary>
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
        // The flag is set after the report, so if Send throws, the next call tries again.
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

    /// <summary>
    /// Any value besides COSTCOINS and SALE becomes "free", so a new member of HintPayType would be
    /// reported as free until it gets its own case here.
    /// </summary>
    private static string GetPayTypeName(HintPayType payType) => payType switch
    {
        HintPayType.COSTCOINS => "normal",
        HintPayType.SALE => "sale",
        _ => "free",
    };
}
