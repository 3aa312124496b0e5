using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>How the ranking is filled. What the people whom the service makes up gain follows from the date alone, so that nothing has to run.</summary>
internal sealed record RankingPlan
{
    public const string FileName = "ranking.json";

    /// <summary>Chosen so that they aren't the same people as those on the road.</summary>
    private const int Seed = 41;

    [Range(1, 1_000_000)] public int MostPoints { get; init; }
    [Range(1, 1_000_000)] public int Places { get; init; }
    [JsonProperty("Crowd"), Display(Name = "Crowd"), Range(0, 10_000)] public int Size { get; init; }
    [Range(0.01, 1000)] public double FastestLevels { get; init; }
    [Range(0.01, 1000)] public double SlowestLevels { get; init; }
    [Range(0, 1_000_000)] public int PointsALevel { get; init; }
    [Range(0, 1.0)] public double Mood { get; init; }
    public string[] Names { get; init; } = [];

    public static RankingPlan Read(GameService service)
    {
        var names = service.Read(ComputerFriendPlan.NamesFileName, JsonConvert.DeserializeObject<Dictionary<string, string[]>>)
            .Values.SelectMany(static names => names).ToArray();
        new Random(Seed).Shuffle(names);
        return service.Read<RankingPlan>(FileName) with { Names = names };
    }

    /// <summary>Those who fill a week in which so many players are ranked, the best first.</summary>
    public IEnumerable<RankedPlayer> CreateComputerPlayers(RankingWeek week, DateTime now, int players)
    {
        var days = Math.Clamp((now - week.Start).TotalDays, 0, (week.End - week.Start).TotalDays);
        return Enumerable.Range(0, Math.Max(0, Size - players))
            .Select(number => new RankedPlayer(Names[number % Names.Length], PlayerAppearance.GetPictureName(number * 5), false)
            {
                Points = Points(week, number, days), IsComputer = true,
            })
            .OrderByDescending(static one => one.Points);
    }

    /// <summary>The day that has begun counts by its hours. Nobody loses any.</summary>
    private int Points(RankingWeek week, int number, double days)
    {
        // Those who leave first when players come are spread over the list.
        var place = number * 37 % Size / (double)Size;
        var pace = PointsALevel * FastestLevels * Math.Pow(SlowestLevels / FastestLevels, place);
        var (chance, points) = (new Random(week.Number * Size + number), 0.0);
        for (; days > 0; days--) points += Math.Min(1, days) * pace * (1 + Mood * (2 * chance.NextDouble() - 1));
        return (int)points;
    }
}
