using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>Takes what games report as rows of tables. Each comes in the form's field "row".</summary>
internal static class ReportEndpoints
{
    /// <summary>The tables with a path of their own.</summary>
    private static readonly string[] tables =
        ["UserTagChange", "InitialValue", "FbBaseData", "getreward_new", "HintConsumeNew", "CoinConsumeNew", "LevelPass"];

    public static void AddTo(GameService service)
    {
        foreach (var table in tables) Add($"/words/insertbq/{table}", _ => table);
        Add("/words/insertwordlist", static _ => "wordlist");
        Add("/words/insertunitylog", static _ => "unitylog");
        // Testers send them. No ranking counts them.
        Add("/uploadScoreSandbox", static _ => "test score");
        // These rows say themselves which one they are for.
        Add("/words/insertbq/mainBase", TableOf);
        Add("/orca/quillet/bq", TableOf);

        // The studio's own statistics come as they are.
        service.Add("POST", "/", call =>
        {
            var record = call.ReadBody<JObject>();
            if (record["action"] is not JValue { Value: string { Length: > 0 and < 64 } action }) throw new BadRequestException("The record has no action");
            service.SaveReportRow(action, record);
            return ServiceResponse.Text("ok");
        });

        void Add(string path, Func<JObject, string> table) => service.Add("POST", path, call =>
        {
            var row = ServiceRequest.ReadJson<JObject>(call.GetFormField("row"));
            service.SaveReportRow(table(row), row);
            return ServiceResponse.Text("ok");
        });
    }

    private static string TableOf(JObject row) =>
        row["table"] is JValue { Value: string { Length: > 0 and < 64 } table } ? table : throw new BadRequestException("The row names no table");
}
