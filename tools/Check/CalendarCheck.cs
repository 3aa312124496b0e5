using System.Text;
using Newtonsoft.Json.Linq;
using Quillet.Service;
using Quillet.Tools.Puzzles;

namespace Quillet.Tools.Check;

/// <summary>Asks the service in each week until 2040 what is on, as a game does. No week may be empty or bring what was there before.</summary>
internal sealed class CalendarCheck : ContentCheck
{
    private const int Apart = 10;

    private static readonly DateTime first = new(2026, 12, 28, 0, 0, 0, DateTimeKind.Utc), end = new(2040, 1, 2, 0, 0, 0, DateTimeKind.Utc);

    public override string Name => "calendar";

    public override IEnumerable<string> FindErrors(string root)
    {
        var ids = new HashSet<string>();
        var pairs = new Queue<string>();
        foreach (var week in Weeks(root, end))
        {
            var name = $"{week.Monday:yyyy-MM-dd}";
            if (week.Main is null) yield return $"{name} is empty";
            if (week.Holidays > 1) yield return $"{name} has {week.Holidays} holidays";
            if (week is { Nights: not "", Journey: not "" }) yield return $"{name} has the nights and the postcards at once";
            if (week.Game is null) yield return $"{name} has no puzzle game";
            foreach (var id in week.Ids.Where(id => !ids.Add(id))) yield return $"{name}: {id} was there before";
            var pair = $"{week.Main} with {week.Game}";
            if (pairs.Contains(pair)) yield return $"{name} brings {pair} again";
            pairs.Enqueue(pair);
            if (pairs.Count >= Apart) pairs.Dequeue();
        }
    }

    public override IEnumerable<string> GetSummary(string root) => Weeks(root, first.AddYears(1)).Select(static week =>
        $"{week.Monday:yyyy-MM-dd}  {week.Main,-16} {(week.Ids.Any(static id => id.StartsWith("Coin")) ? "+ coins" : ""),-8} "
            + $"{week.Game,-8} {week.Tournament,-17} {week.Offers,-16} {week.Nights}{week.Journey}");

    private static IEnumerable<Week> Weeks(string root, DateTime until)
    {
        var now = first;
        using var service = new GameService(new() { ContentFolder = Path.Combine(root, "content", "service"), Now = () => now });
        var opens = JObject.Parse(File.ReadAllText(Path.Combine(root, "content", "config", "tile", "TileOpenConfig_Sheet1.json")))["dataList"]!.ToArray();
        var all = (JObject)JObject.Parse(File.ReadAllText(service.GetContentPath("activities.json")))["Activities"]!;
        var kinds = string.Join(',', all.Properties().Select(static kind => kind.Name));
        for (var monday = first; monday < until; monday = monday.AddDays(7))
        {
            now = monday.AddDays(3);
            // Next week's are told of already.
            var activities = ((JObject)Ask(service, new("GET", "/api/glyphFair/getActivityInit", $"?kinds={kinds}"))["data"]!["activitys"]!).Properties()
                .Where(one => DateTime.Parse($"{one.Value["startTime"]}").ToUniversalTime() < monday.AddDays(7)).ToArray();
            var holidays = (JArray)Ask(service, new("POST", "/api/glyphFair/taskInit"))["data"]!;
            var tasks = holidays.SelectMany(static holiday => holiday["taskItem"]!.Select(static task => $"task {task["Id"]}"));
            var game = opens.FirstOrDefault(open => DateTime.Parse($"{open["OpenTime"]}") <= now && now < DateTime.Parse($"{open["EndTime"]}"));
            var nights = Ask(service, new("POST", "/api/glyphFair/initConfig", "", "ver=12001"))["data"]!["baInfo"]!
                .Select(static night => DateTime.Parse($"{night["time"]}"));
            var journey = Journey(service);
            var main = (string?)holidays.FirstOrDefault()?["Name"]
                ?? (string?)activities.FirstOrDefault(static one => !one.Name.StartsWith("Coin"))?.Value["activeRuleTittle"];
            yield return new(monday, holidays.Count, main,
                game is null ? null : PuzzlesTool.Games[(int?)game["PlayMode"] ?? 0].Name, [.. activities.Select(static one => one.Name), .. tasks],
                (monday - DateTime.UnixEpoch).Days >= 0 && (monday.Ticks / TimeSpan.TicksPerDay / 7) % 4 == 0 ? "large tournament" : "tournament",
                Offers(service, monday, value => now = value), nights.Any(night => night >= monday && night < monday.AddDays(7)) ? "Halloween " : "", journey);
        }
    }

    /// <summary>Whether the one from postcard to postcard runs now.</summary>
    private static string Journey(GameService service)
    {
        var data = Ask(service, new("POST", "/api/glyphFair/initConfig", "", "ver=13001"))["data"]!;
        var now = service.Now.ToUnixTimeSeconds();
        return (bool)data["Open"]! && now >= (long)data["StartTime"]! && now < (long)data["EndTime"]! ? "postcards" : "";
    }

    private static string Offers(GameService service, DateTime monday, Action<DateTime> wake)
    {
        var kinds = new StringBuilder();
        var secret = ServiceRequest.BearerPrefix + service.Players.RegisterComputer().Secret;
        for (var day = 0; day < 7; day++)
        {
            wake(monday.AddDays(day).AddHours(12));
            var call = new ServiceRequest("PUT", "/quilletABusiness", "", $$"""{"DeviceId":"calendar-{{monday:yyyyMMdd}}"}""") { Authorization = secret };
            kinds.Append(Ask(service, call)["data"]!.Count() switch { 0 => '-', 1 => 'p', _ => 's' });
        }
        return $"offers {kinds}";
    }

    private static JObject Ask(GameService service, ServiceRequest call) => JObject.Parse(Encoding.UTF8.GetString(service.Handle(call).GetAwaiter().GetResult().Bytes));

    private sealed record Week(DateTime Monday, int Holidays, string? Main, string? Game, string[] Ids, string Tournament, string Offers,
        string Nights, string Journey);
}
