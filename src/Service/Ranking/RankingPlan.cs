using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// The settings of the ranking, and the computer players who fill it while there are few real ones. Their points are computed from the date,
/// so nothing has to run in the background. The properties are read from the file.
/// </summary>
internal sealed record RankingPlan
{
    public const string FileName = "ranking.json";

    /// <summary>Differs from the seed for the computer players on the map, so that the ranking doesn't show the same ones.</summary>
    private const int NamesSeed = 41;

    /// <summary>The most points that a player can gain in a week.</summary>
    [JsonProperty("MostPoints"), Range(1, 1_000_000)]
    public int MaxPoints { get; init; }

    /// <summary>How many players the table shows.</summary>
    [JsonProperty("Places"), Range(1, 1_000_000)]
    public int TableLength { get; init; }

    /// <summary>If fewer players take part in a week, computer players are added up to this number.</summary>
    [JsonProperty("Crowd"), Range(0, 10_000)]
    public int MinPlayers { get; init; }

    /// <summary>How many levels the fastest computer player wins per day.</summary>
    [JsonProperty("FastestLevels"), Range(0.01, 1000)]
    public double FastestLevelsPerDay { get; init; }

    /// <summary>How many levels the slowest computer player wins per day.</summary>
    [JsonProperty("SlowestLevels"), Range(0.01, 1000)]
    public double SlowestLevelsPerDay { get; init; }

    /// <summary>How many points a computer player gets for a level.</summary>
    [JsonProperty("PointsALevel"), Range(0, 1_000_000)]
    public int PointsPerLevel { get; init; }

    /// <summary>By what share a computer player's points of a day can vary, up or down.</summary>
    [JsonProperty("Mood"), Range(0, 1.0)]
    public double DailyVariation { get; init; }

    public string[] Names { get; init; } = [];

    public static RankingPlan Read(GameService service)
    {
        var names = service.Read(ComputerFriendPlan.NamesFileName, JsonConvert.DeserializeObject<Dictionary<string, string[]>>)
            .Values.SelectMany(static names => names).ToArray();
        new Random(NamesSeed).Shuffle(names);
        return service.Read<RankingPlan>(FileName) with { Names = names };
    }

    /// <summary>Returns the computer players of a week, ordered by points.</summary>
    /// <param name="playerCount">The number of real players in the ranking.</param>
    public IEnumerable<RankedPlayer> CreateComputerPlayers(RankingWeek week, DateTime now, int playerCount)
    {
        var elapsedDays = Math.Clamp((now - week.Start).TotalDays, 0, (week.End - week.Start).TotalDays);
        return Enumerable.Range(0, Math.Max(0, MinPlayers - playerCount))
            .Select(number => new RankedPlayer(Names[number % Names.Length], PlayerAppearance.GetPictureName(number * 5), IsSignedIn: false)
            {
                Points = GetPoints(week, number, elapsedDays), IsComputer = true,
            })
            .OrderByDescending(static player => player.Points);
    }

    /// <summary>Returns the points of a computer player at this time of the week. They only increase, and the current day counts in part.</summary>
    private int GetPoints(RankingWeek week, int number, double elapsedDays)
    {
        // From 0 for the fastest player to 1 for the slowest. Real players replace those with the highest numbers first, so neighbouring
        // numbers get different speeds.
        var slowness = number * 37 % MinPlayers / (double)MinPlayers;
        var pointsPerDay = PointsPerLevel * FastestLevelsPerDay * Math.Pow(SlowestLevelsPerDay / FastestLevelsPerDay, slowness);
        var random = new Random(week.Number * MinPlayers + number);
        var points = 0.0;
        for (var daysLeft = elapsedDays; daysLeft > 0; daysLeft--)
            points += Math.Min(1, daysLeft) * pointsPerDay * (1 + DailyVariation * (2 * random.NextDouble() - 1));
        return (int)points;
    }
}
