using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>Receives telemetry from games. Each request contains one row of a table.</summary>
internal static class ReportEndpoints
{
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
            var record = request.ReadBody<JObject>();
            if (record["action"] is not JValue { Value: string { Length: > 0 and < 64 } action }) throw new BadRequestException("The record has no action");
            service.SaveReportRow(action, record);
            return ServiceResponse.Text("ok");
        });

        void Add(string path, Func<JObject, string> getTable) => service.AddEndpoint("POST", path, request =>
        {
            var row = ServiceRequest.ParseJson<JObject>(request.GetFormField("row"));
            service.SaveReportRow(getTable(row), row);
            return ServiceResponse.Text("ok");
        });
    }

    private static string GetTableFromRow(JObject row) =>
        row["table"] is JValue { Value: string { Length: > 0 and < 64 } table } ? table : throw new BadRequestException("The row names no table");
}
