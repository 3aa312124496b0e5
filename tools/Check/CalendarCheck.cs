using System.Text;
using Newtonsoft.Json.Linq;
using Quillet.Service;
using Quillet.Tools.Puzzles;

namespace Quillet.Tools.Check;

/// <summary>Requests the events of every week until 2040 from the service, like a game does. No week may be empty, and no event may return.</summary>
internal sealed class CalendarCheck : ContentCheck
{
    /// <summary>The same event and puzzle game must not coincide again within this many weeks.</summary>
    private const int WeeksUntilRepeat = 10;

    private static readonly DateTime firstMonday = new(2026, 12, 28, 0, 0, 0, DateTimeKind.Utc);
    private static readonly DateTime endMonday = new(2040, 1, 2, 0, 0, 0, DateTimeKind.Utc);

    public override string Name => "calendar";

    public override IEnumerable<string> FindErrors(string root)
    {
        var ids = new HashSet<string>();
        var recentPairs = new Queue<string>();
        foreach (var week in RequestWeeks(root, endMonday))
        {
            var name = $"{week.Monday:yyyy-MM-dd}";
            if (week.Main is null) yield return $"{name} is empty";
            if (week.Holidays > 1) yield return $"{name} has {week.Holidays} holidays";
            if (week is { Nights: not "", Journey: not "" }) yield return $"{name} has the nights and the postcards at once";
            if (week.Game is null) yield return $"{name} has no puzzle game";
            foreach (var id in week.Ids.Where(id => !ids.Add(id))) yield return $"{name}: {id} was there before";
            var pair = $"{week.Main} with {week.Game}";
            if (recentPairs.Contains(pair)) yield return $"{name} brings {pair} again";
            recentPairs.Enqueue(pair);
            if (recentPairs.Count >= WeeksUntilRepeat) recentPairs.Dequeue();
        }
    }

    public override IEnumerable<string> GetSummary(string root) => RequestWeeks(root, firstMonday.AddYears(1)).Select(static week =>
        $"{week.Monday:yyyy-MM-dd}  {week.Main,-16} {(week.Ids.Any(static id => id.StartsWith("Coin")) ? "+ coins" : ""),-8} "
            + $"{week.Game,-8} {week.Tournament,-17} {week.Offers,-16} {week.Nights}{week.Journey}");

    private static IEnumerable<Week> RequestWeeks(string root, DateTime until)
    {
        var now = firstMonday;
        using var service = new GameService(new() { ContentFolder = Path.Combine(root, "content", "service"), Now = () => now });
        var opens = JObject.Parse(File.ReadAllText(Path.Combine(root, "content", "config", "tile", "TileOpenConfig_Sheet1.json")))["dataList"]!.ToArray();
        var all = (JObject)JObject.Parse(File.ReadAllText(service.GetContentPath("activities.json")))["Activities"]!;
        var kinds = string.Join(',', all.Properties().Select(static kind => kind.Name));
        for (var monday = firstMonday; monday < until; monday = monday.AddDays(7))
        {
            now = monday.AddDays(3);
            var announced = (JObject)Send(service, new("GET", "/api/glyphFair/getActivityInit", $"?kinds={kinds}"))["data"]!["activitys"]!;
            // The response already includes next week's activities.
            var activities = announced.Properties()
                .Where(activity => DateTime.Parse($"{activity.Value["startTime"]}").ToUniversalTime() < monday.AddDays(7)).ToArray();
            var holidays = (JArray)Send(service, new("POST", "/api/glyphFair/taskInit"))["data"]!;
            var tasks = holidays.SelectMany(static holiday => holiday["taskItem"]!.Select(static task => $"task {task["Id"]}"));
            var game = opens.FirstOrDefault(open => DateTime.Parse($"{open["OpenTime"]}") <= now && now < DateTime.Parse($"{open["EndTime"]}"));
            var nights = Send(service, new("POST", "/api/glyphFair/initConfig", "", "ver=12001"))["data"]!["baInfo"]!
                .Select(static night => DateTime.Parse($"{night["time"]}"));
            var main = (string?)holidays.FirstOrDefault()?["Name"]
                ?? (string?)activities.FirstOrDefault(static activity => !activity.Name.StartsWith("Coin"))?.Value["activeRuleTittle"];
            var gameName = game is null ? null : PuzzlesTool.Games[(int?)game["PlayMode"] ?? 0].Name;
            string[] ids = [.. activities.Select(static activity => activity.Name), .. tasks];
            var isLargeTournament = monday.Ticks / TimeSpan.TicksPerDay / 7 % 4 == 0;
            var hasNight = nights.Any(night => night >= monday && night < monday.AddDays(7));
            // DescribeOffers changes the time, so everything else has to be requested before.
            var journey = DescribeJourney(service);
            var offers = DescribeOffers(service, monday, value => now = value);
            yield return new(monday, holidays.Count, main, gameName, ids, isLargeTournament ? "large tournament" : "tournament", offers,
                hasNight ? "Halloween " : "", journey);
        }
    }

    /// <summary>Returns "postcards" while the postcards are open, and an empty text otherwise.</summary>
    private static string DescribeJourney(GameService service)
    {
        var data = Send(service, new("POST", "/api/glyphFair/initConfig", "", "ver=13001"))["data"]!;
        var now = service.Now.ToUnixTimeSeconds();
        return (bool)data["Open"]! && now >= (long)data["StartTime"]! && now < (long)data["EndTime"]! ? "postcards" : "";
    }

    /// <summary>Returns the offers of a new player, one letter a day: "p" for a pack, "s" for a sale, "-" for none.</summary>
    /// <param name="setTime">Sets the service's clock.</param>
    private static string DescribeOffers(GameService service, DateTime monday, Action<DateTime> setTime)
    {
        var kinds = new StringBuilder();
        var secret = ServiceRequest.BearerPrefix + service.Players.RegisterComputer().Secret;
        for (var day = 0; day < 7; day++)
        {
            setTime(monday.AddDays(day).AddHours(12));
            var request = new ServiceRequest("PUT", "/quilletABusiness", "", $$"""{"DeviceId":"calendar-{{monday:yyyyMMdd}}"}""") { Authorization = secret };
            kinds.Append(Send(service, request)["data"]!.Count() switch { 0 => '-', 1 => 'p', _ => 's' });
        }
        return $"offers {kinds}";
    }

    private static JObject Send(GameService service, ServiceRequest request)
    {
        var response = service.Handle(request).GetAwaiter().GetResult();
        return JObject.Parse(Encoding.UTF8.GetString(response.Bytes));
    }

    private sealed record Week(DateTime Monday, int Holidays, string? Main, string? Game, string[] Ids, string Tournament, string Offers,
        string Nights, string Journey);
}
