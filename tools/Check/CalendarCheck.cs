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

    private static readonly DateTime FirstMonday = new(2026, 12, 28, 0, 0, 0, DateTimeKind.Utc);
    private static readonly DateTime EndMonday = new(2040, 1, 2, 0, 0, 0, DateTimeKind.Utc);

    public override string Name => "calendar";

    public override IEnumerable<string> FindErrors(string root)
    {
        var ids = new HashSet<string>();
        var recentPairs = new Queue<string>();
        foreach (var week in RequestWeeks(root, EndMonday))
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

    public override IEnumerable<string> GetSummary(string root) => RequestWeeks(root, FirstMonday.AddYears(1)).Select(static week =>
        $"{week.Monday:yyyy-MM-dd}  {week.Main,-16} {(week.Ids.Any(static id => id.StartsWith("Coin")) ? "+ coins" : ""),-8} "
            + $"{week.Game,-8} {week.Tournament,-17} {week.Offers,-16} {week.Nights}{week.Journey}");

    private static IEnumerable<Week> RequestWeeks(string root, DateTime until)
    {
        var now = FirstMonday;
        using var service = new GameService(new() { ContentFolder = Path.Combine(root, "content", "service"), Now = () => now });
        var puzzleWeeks = JObject.Parse(File.ReadAllText(Path.Combine(root, "content", "config", "tile", "TileOpenConfig_Sheet1.json")))["dataList"]!.ToArray();
        var allActivities = (JObject)JObject.Parse(File.ReadAllText(service.Content.GetPath("activities.json")))["Activities"]!;
        var kinds = string.Join(',', allActivities.Properties().Select(static kind => kind.Name));
        for (var monday = FirstMonday; monday < until; monday = monday.AddDays(7))
        {
            now = monday.AddDays(3);
            var activities = RequestActivities(service, kinds, monday);
            var holidays = (JArray)Send(service, new("POST", "/api/glyphFair/taskInit"))["data"]!;
            var taskIds = holidays.SelectMany(static holiday => holiday["taskItem"]!.Select(static task => $"task {task["Id"]}"));
            var hasNight = HasHalloweenNight(service, monday);
            var mainEvent = (string?)holidays.FirstOrDefault()?["Name"]
                ?? (string?)activities.FirstOrDefault(static activity => !activity.Name.StartsWith("Coin"))?.Value["activeRuleTittle"];
            string[] ids = [.. activities.Select(static activity => activity.Name), .. taskIds];
            var isLargeTournament = monday.Ticks / TimeSpan.TicksPerDay / 7 % 4 == 0;
            // DescribeOffers changes the time, so everything else has to be requested before.
            var journey = DescribeJourney(service);
            var game = FindPuzzleGame(puzzleWeeks, now);
            var offers = DescribeOffers(service, monday, value => now = value);
            yield return new(monday, holidays.Count, mainEvent, game, ids, isLargeTournament ? "large tournament" : "tournament", offers,
                hasNight ? "Halloween " : "", journey);
        }
    }

    /// <param name="kinds">The ids of all activities, separated by commas.</param>
    private static JProperty[] RequestActivities(GameService service, string kinds, DateTime monday)
    {
        var announced = (JObject)Send(service, new("GET", "/api/glyphFair/getActivityInit", $"?kinds={kinds}"))["data"]!["activitys"]!;
        // The response already includes next week's activities.
        return [.. announced.Properties().Where(activity => DateTime.Parse($"{activity.Value["startTime"]}").ToUniversalTime() < monday.AddDays(7))];
    }

    private static bool HasHalloweenNight(GameService service, DateTime monday)
    {
        var nights = Send(service, new("POST", "/api/glyphFair/initConfig", "", "ver=12001"))["data"]!["baInfo"]!;
        return nights.Select(static night => DateTime.Parse($"{night["time"]}")).Any(night => night >= monday && night < monday.AddDays(7));
    }

    /// <summary>Returns the name of the puzzle game that is open at a time, or null.</summary>
    private static string? FindPuzzleGame(JToken[] puzzleWeeks, DateTime time)
    {
        var week = puzzleWeeks.FirstOrDefault(week => DateTime.Parse($"{week["OpenTime"]}") <= time && time < DateTime.Parse($"{week["EndTime"]}"));
        return week is null ? null : PuzzlesTool.Games[(int?)week["PlayMode"] ?? 0].Name;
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

    /// <param name="Holidays">The number of holidays.</param>
    /// <param name="Main">The title of the main event, or null.</param>
    /// <param name="Game">The name of the puzzle game, or null.</param>
    /// <param name="Ids">The ids of all activities and tasks.</param>
    private sealed record Week(DateTime Monday, int Holidays, string? Main, string? Game, string[] Ids, string Tournament, string Offers,
        string Nights, string Journey);
}
