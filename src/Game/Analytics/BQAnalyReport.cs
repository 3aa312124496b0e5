using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Sends rows for the studio's report tables to the game's service. If a row can't be sent, this is logged. Only <see cref="WeekRankEnd"/> tries again
/// later. The Chinese texts describe the tables in the log.
/// </summary>
public static partial class BQAnalyReport
{
    public const int TimeoutSeconds = 30;

    /// <summary>The path to which the rows of most tables are sent. Each row contains the table's name.</summary>
    private const string SharedPath = "/orca/quillet/bq";

    /// <summary>The start of the path for tables that have their own endpoint. The table's name follows.</summary>
    private const string OwnTablePath = "/words/insertbq/";

    /// <summary>Sends a row to the endpoint that most tables share.</summary>
    /// <param name="description">The description of the table in the log.</param>
    /// <param name="onCompleted">Called with whether the service has accepted the row.</param>
    public static void PostCommTable(string table, JObject row, string description, Action<bool>? onCompleted = null) =>
        PostTable(table, row, description, PlatformUtil.GetAppIsRelease(false), onCompleted);

    /// <summary>Creates a row from a table's definition, and sends it to the endpoint that most tables share.</summary>
    /// <param name="arguments">The values that replace "{0}", "{1}" and so on in the table's definition.</param>
    private static void PostRow(string table, string description, params object?[] arguments) =>
        PostCommTable(table, CreateRow(table, arguments), description);

    private static void PostTable(string table, JObject row, string description, bool isRelease, Action<bool>? onCompleted)
    {
        if (row.Count == 0) return;
        row["table"] = table;
        row["is_test"] = isRelease ? "0" : "1";
        var name = description + table;
        Post(SharedPath, row, $"{name}:", $"{name} result : ", $"{name} error : ",
            response => onCompleted?.Invoke(response?.Contains("ok") == true));
    }

    /// <summary>Sends a row to a table that has its own endpoint.</summary>
    /// <param name="onCompleted">Called with whether the service has responded.</param>
    /// <param name="arguments">The values that replace "{0}", "{1}" and so on in the table's definition.</param>
    private static void PostToOwnTable(string table, string rowLog, string responseLog, Action<bool>? onCompleted, params object?[] arguments) =>
        Post(OwnTablePath + table, CreateRow(table, arguments), rowLog, $"bigquery {responseLog} result ", $"bigquery {responseLog} error ",
            response => onCompleted?.Invoke(response is not null));

    /// <summary>Creates a row for a table. The row is empty if <see cref="ReportDefinitions.Tables"/> doesn't define the table.</summary>
    /// <param name="arguments">The values that replace "{0}", "{1}" and so on in the table's definition.</param>
    private static JObject CreateRow(string table, params object?[] arguments)
    {
        if (!ReportDefinitions.Tables.TryGetValue(table, out var definition)) return [];
        return new(definition.GetValues(arguments).Select(static value => new JProperty(value.Key, value.Value)));
    }

    /// <summary>Sends a row in the next frame, so that the caller doesn't have to wait. Empty rows aren't sent.</summary>
    /// <param name="rowLog">The text before the row in the log.</param>
    /// <param name="responseLog">The text before the response in the log.</param>
    /// <param name="errorLog">The text before an error in the log.</param>
    /// <param name="onResponse">Called with the response, or with null if the request has failed.</param>
    private static void Post(string path, JObject row, string rowLog, string responseLog, string errorLog, Action<string?>? onResponse = null)
    {
        Stage.Post(() =>
        {
            if (row.Count == 0) return;
            if (KeelLog.Log.LogEnable()) LogInfo(rowLog + PersonalData.MaskForLog(row));
            AppFacade.Instance.GetDownloadManager?.PostForm(Const.GetReportUrl(path), [("row", row.ToString())],
                (response, _) => OnSuccess(response), OnError, TimeoutSeconds);
        });

        void OnSuccess(string response)
        {
            LogInfo(responseLog + response);
            onResponse?.Invoke(response);
        }

        void OnError(string error)
        {
            // This is logged in release builds too, because it explains why a table stays empty.
            Log.Info("BQ " + errorLog + error);
            onResponse?.Invoke(null);
        }
    }

    private static void LogInfo(string text) => KeelLog.Log.Info("BQ " + text);
}
