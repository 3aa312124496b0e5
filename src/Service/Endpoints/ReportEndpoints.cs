using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>Receives telemetry from games. Each request contains one row of a table.</summary>
internal static class ReportEndpoints
{
    /// <summary>
    /// The maximum length of a row's JSON on a server, in characters. Longer rows aren't parsed, because that takes long if they are nested deeply.
    /// Games send rows with line breaks and indentation. <see cref="ReportRowFiles"/> removes these, and then applies a lower limit.
    /// </summary>
    private const int MaxJsonLength = 20 * 1024;

    private static readonly string[] TablesWithOwnPath =
        ["UserTagChange", "InitialValue", "FbBaseData", "getreward_new", "HintConsumeNew", "CoinConsumeNew", "LevelPass"];

    public static void AddTo(GameService service)
    {
        foreach (var table in TablesWithOwnPath) Add($"/words/insertbq/{table}", _ => table);
        Add("/words/insertwordlist", static _ => "wordlist");
        Add("/words/insertunitylog", static _ => "unitylog");
        // The scores of testers are only stored as telemetry, so they don't appear in the ranking.
        Add("/uploadScoreSandbox", static _ => "test score");
        Add("/words/insertbq/mainBase", GetTableFromRow);
        Add("/orca/quillet/bq", GetTableFromRow);

        // The studio's own statistics send the JSON record itself as the request's body, and not a form.
        service.AddEndpoint("POST", "/", request =>
        {
            var record = ParseRow(request.Body);
            if (record["action"] is not JValue { Value: string { Length: > 0 and < 64 } action }) throw new BadRequestException("The record has no action");
            service.SaveReportRow(action, record);
            return ServiceResponse.Text("ok");
        });

        void Add(string path, Func<JObject, string> getTable) => service.AddEndpoint("POST", path, request =>
        {
            var row = ParseRow(request.GetFormField("row"));
            service.SaveReportRow(getTable(row), row);
            return ServiceResponse.Text("ok");
        });

        JObject ParseRow(string json)
        {
            if (json.Length > MaxJsonLength && !service.IsInProcess) throw new BadRequestException("The row is too long");
            return ServiceRequest.ParseJson<JObject>(json);
        }
    }

    private static string GetTableFromRow(JObject row) =>
        row["table"] is JValue { Value: string { Length: > 0 and < 64 } table } ? table : throw new BadRequestException("The row names no table");
}
