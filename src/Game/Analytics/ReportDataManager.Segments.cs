namespace Quillet.Game;

// How the configuration came, and the segment that it is for.
public sealed partial class ReportDataManager
{
    public static void RequestBusinessStart(string pos) => Send("request_business_start", pos);
    public static void RequestBusinessSuccess() => Send("request_business_success");
    public static void RequestBusinessFail(string pos) => Send("request_business_fail", pos);
    public static void RequestBusinessTimeOut(string pos) => Send("request_business_timeout", pos);
    public static void RequestBusinessTimeOutReturn(string pos) => Send("request_business_timeout_back", pos);
    public static void LoadBusinessCacheFile() => Send("use_business_cache");
    public static void PlayerLoadMainURLFailed() => Send("PlayerLoadMainURLFailed");
    public static void PlayerTagChange(string from, string to) =>
        Send("player_type_change", from, to, $"{from}_{to}", $"{from}_{to}_{Data.PlayerData.GetDaysGapInstallApp()}", $"{from}_{to}-{Data.PlayerData.LoginDays}");
    public static void PlayerTagChange_wrong(string from, string to) => Send("player_type_change_wrong", from, to);
    public static void PlayerCostMoneyErrorReport(float numb1, float numb2) => Send("PlayerCostMoneyErrorReport", numb1, numb2);
}
