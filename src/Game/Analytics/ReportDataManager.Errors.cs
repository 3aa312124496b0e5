using Newtonsoft.Json.Linq;

namespace Quillet.Game;

public sealed partial class ReportDataManager
{
    private const string ErrorTable = "/words/insertunitylog";

    /// <summary>Reports that something unexpected has happened.</summary>
    public static void Exception(string info) => Send("PlayerException", info);

    private static void ExceptionType(string info) => Send("PlayerExceptionType", info);

    /// <summary>Reports an exception or another error. Only exceptions are also added to the table of errors.</summary>
    /// <param name="errorType">For an exception, its type, a colon and its message. Otherwise a description of the error.</param>
    /// <param name="errorLog">The stack trace or other details.</param>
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
            ["appName"] = Settings.PackageId,
            ["version"] = PlatformUtil.GetVersionName(),
            ["userid"] = PlatformUtil.GetIDFA(),
            ["errorType"] = errorType,
            ["errorLog"] = errorLog,
            ["appOS"] = "ANDROID",
            ["buildType"] = ConsoleManager.Instance is { AppIsRelease: true } ? "release" : "debug",
        };
        downloads.PostForm(Const.GetReportUrl(ErrorTable), [("row", row.ToString())], static (_, _) => { }, timeoutSeconds: BQAnalyReport.TimeoutSeconds);
    }
}
