namespace Quillet.Game;

// Reports about the configuration that the game requests, and about the player's segment.
public sealed partial class ReportDataManager
{
    public static void RequestBusinessStart(string place) => Send("request_business_start", place);
    public static void RequestBusinessSuccess() => Send("request_business_success");
    public static void RequestBusinessFail(string place) => Send("request_business_fail", place);
    public static void RequestBusinessTimeOut(string place) => Send("request_business_timeout", place);
    public static void RequestBusinessTimeOutReturn(string place) => Send("request_business_timeout_back", place);
    public static void LoadBusinessCacheFile() => Send("use_business_cache");
    public static void PlayerLoadMainURLFailed() => Send("PlayerLoadMainURLFailed");
    public static void PlayerTagChange(string from, string to) =>
        Send("player_type_change", from, to, $"{from}_{to}", $"{from}_{to}_{Data.PlayerData.GetDaysGapInstallApp()}",
            $"{from}_{to}-{Data.Localinfo.GetTotalLoginDays()}");

    /// <summary>
    /// If one of the ad campaigns in <see cref="Const.UAC_CampaignID"/> has brought the player to the game, reports this campaign and returns true.
    /// </summary>
    public static bool ReportUACChannel(string? campaign)
    {
        if (campaign is null or "" || !Const.UAC_CampaignID.Contains(campaign)) return false;
        Send("uac_users", campaign);
        return true;
    }

    // These two methods report whether the service has accepted a record of the studio's own statistics, see TarnAnalyticsN.
    public static void PortOK(string progress) => Send("PostBIOk", progress);
    public static void PortError(string progress) => Send("PostBIError", progress);

    public static void PlayerTagChange_wrong(string from, string to) => Send("player_type_change_wrong", from, to);
    public static void PlayerCostMoneyErrorReport(float numb1, float numb2) => Send("PlayerCostMoneyErrorReport", numb1, numb2);
}
