using Newtonsoft.Json.Linq;

namespace Quillet.Game;

public sealed partial class ReportDataManager
{
    private const string ErrorTable = "/words/insertunitylog";

    /// <summary>A feature met what it didn't expect.</summary>
    public static void Exception(string info) => Send("PlayerException", info);
    public static void ExceptionType(string info) => Send("PlayerExceptionType", info);

    /// <summary>For each exception that is logged, and for what callers say of their own. Only what names an exception becomes a row.</summary>
    public static void PostUseExceptoin_new(string errorType, string errorLog)
    {
        if (errorType.Contains(':'))
        {
            Exception(errorType[..errorType.IndexOf(':')]);
            ExceptionType(CUtils.GetErrorTypeStr(errorLog));
        }
        if (!errorType.Contains("Exception") || AppFacade.Instance.GetDownloadManager is not { } downloads) return;
        var row = new JObject
        {
            ["appName"] = Settings.PackageId, ["version"] = PlatformUtil.GetVersionName(), ["userid"] = PlatformUtil.GetIDFA(), ["errorType"] = errorType,
            ["errorLog"] = errorLog, ["appOS"] = "ANDROID", ["buildType"] = ConsoleManager._instacne is { AppIsRelease: true } ? "release" : "debug",
        };
        downloads.PostForm(Const.GetReportUrl(ErrorTable), [("row", row.ToString())], static (_, _) => { }, timeOut: BQAnalyReport.TimeOut);
    }
}
