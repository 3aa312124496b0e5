using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// Creates computer players, who fill the weekly ranking while there are few real players. Their points are computed from the date, so nothing has to
/// run in the background. The properties are the settings in "ranking.json".
/// </summary>
internal sealed record RankingPlan
{
    public const string FileName = "ranking.json";

    /// <summary>The random seed for the names of the computer players. The map uses another seed, so that different names appear there.</summary>
    private const int NamesSeed = 41;

    /// <summary>The difference between the picture numbers of two successive computer players.</summary>
    private const int PictureStep = 5;

    /// <summary>The maximum number of points that a player can gain per week.</summary>
    [JsonProperty("MostPoints"), Range(1, 1_000_000)]
    public int MaxPoints { get; init; }

    /// <summary>The number of players in the table that the game shows.</summary>
    [JsonProperty("Places"), Range(1, 1_000_000)]
    public int TableLength { get; init; }

    /// <summary>The minimum number of players in the ranking. If there are fewer real players, computer players are added.</summary>
    [JsonProperty("Crowd"), Range(0, 10_000)]
    public int MinPlayers { get; init; }

    /// <summary>How many levels the fastest computer player wins per day.</summary>
    [JsonProperty("FastestLevels"), Range(0.01, 1000)]
    public double FastestLevelsPerDay { get; init; }

    /// <summary>How many levels the slowest computer player wins per day.</summary>
    [JsonProperty("SlowestLevels"), Range(0.01, 1000)]
    public double SlowestLevelsPerDay { get; init; }

    /// <summary>How many points a computer player gets for each level.</summary>
    [JsonProperty("PointsALevel"), Range(0, 1_000_000)]
    public int PointsPerLevel { get; init; }

    /// <summary>How much a computer player's daily points vary at random. For example, 0.2 means up to 20 % more or less.</summary>
    [JsonProperty("Mood"), Range(0, 1.0)]
    public double DailyVariation { get; init; }

    public string[] Names { get; init; } = [];

    public static RankingPlan Read(GameService service)
    {
        var names = ComputerPlayerNames.ReadShuffled(service, NamesSeed);
        return service.Content.Read<RankingPlan>(FileName) with { Names = names };
    }

    /// <summary>Creates the computer players for the ranking of a week, ordered by points.</summary>
    /// <param name="playerCount">The number of real players in the ranking.</param>
    public IEnumerable<RankedPlayer> CreateComputerPlayers(RankingWeek week, DateTime now, int playerCount)
    {
        var weekLength = (week.End - week.Start).TotalDays;
        var elapsedDays = Math.Clamp((now - week.Start).TotalDays, 0, weekLength);
        var count = Math.Max(0, MinPlayers - playerCount);
        return Enumerable.Range(0, count).Select(CreatePlayer).OrderByDescending(static player => player.Points);

        RankedPlayer CreatePlayer(int number)
        {
            var name = Names[number % Names.Length];
            var picture = PlayerAppearance.GetPictureName(number * PictureStep);
            return new(name, picture, IsSignedIn: false) { Points = GetPoints(week, number, elapsedDays), IsComputer = true };
        }
    }

    /// <summary>
    /// Returns how many points a computer player has gained since the beginning of the week. The points never decrease during a week.
    /// </summary>
    private int GetPoints(RankingWeek week, int number, double elapsedDays)
    {
        // How slow the computer player is, from 0 for the fastest to 1 for the slowest. The factor 37 mixes fast and slow ones, because real players
        // replace the computer players with the highest numbers first.
        var slowness = number * 37 % MinPlayers / (double)MinPlayers;
        var pointsPerDay = PointsPerLevel * FastestLevelsPerDay * Math.Pow(SlowestLevelsPerDay / FastestLevelsPerDay, slowness);
        var random = new Random(week.Number * MinPlayers + number);
        var points = 0.0;
        for (var daysLeft = elapsedDays; daysLeft > 0; daysLeft--)
        {
            // If the last day isn't over yet, only count the part of it that has passed.
            var shareOfDay = Math.Min(1, daysLeft);
            var luck = 2 * random.NextDouble() - 1;
            points += shareOfDay * pointsPerDay * (1 + DailyVariation * luck);
        }

        return (int)points;
    }
}
