namespace Quillet.Game;

// How the configuration came, and the segment that it is for.
public sealed partial class ReportDataManager
{
    public static void RequestBusinessStart(string pos) { }
    public static void RequestBusinessSuccess() { }
    public static void RequestBusinessFail(string pos) { }
    public static void RequestBusinessTimeOut(string pos) { }
    public static void RequestBusinessTimeOutReturn(string pos) { }
    public static void LoadBusinessCacheFile() { }
    public static void PlayerLoadMainURLFailed() { }
    public static void TaggingPlayerPerTagChange() { }
    public static void PlayerTagChange(string from, string to) { }
    public static void PlayerTagChange_wrong(string from, string to) { }
    public static void Exception(string info) { }
    public static void PlayerCostMoneyErrorReport(string numb1, string numb2) { }
}
