namespace Quillet.Game;

// Reports about the gardens, and about the Halloween event with the same kind of board.
public sealed partial class ReportDataManager
{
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

    /// <summary>
    /// Reports the loss of a level that couldn't be won any more. Not called if the player runs out of moves and gives up. All losses are in the
    /// table of <see cref="BQAnalyReport.LevelPass"/>.
    /// </summary>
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

    // ---- the Halloween event ----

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
}
