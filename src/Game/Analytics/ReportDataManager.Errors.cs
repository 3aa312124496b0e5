using Newtonsoft.Json.Linq;

namespace Quillet.Game;

// Reports about exceptions, and about states that the game should never reach.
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
}
