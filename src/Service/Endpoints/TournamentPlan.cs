using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;

namespace Quillet.Service.Endpoints;

/// <summary>
/// Computes from the date when tournaments run and what their prizes are, so nothing has to run in the background. The properties are the settings in
/// "tournament.json". <see cref="ComputerPlayerDraw"/> uses those for the computer players.
/// </summary>
internal sealed record TournamentPlan : IValidatableObject
{
    public const string FileName = "tournament.json";

    /// <summary>When the tournament begins, in hours since Monday, 00:00 UTC.</summary>
    [JsonProperty("Begin"), Range(0, 167)]
    public int BeginHour { get; init; }

    /// <summary>When the tournament ends, in hours since Monday, 00:00 UTC.</summary>
    [JsonProperty("End"), Range(1, 168)]
    public int EndHour { get; init; }

    /// <summary>How often there is a large tournament. For example, 4 means every fourth week.</summary>
    [JsonProperty("LargeEvery"), Range(1, 1_000_000)]
    public int WeeksPerLargeTournament { get; init; }

    /// <summary>The level that players must have reached to take part in tournaments.</summary>
    [Range(1, 1_000_000)]
    public int StartLevel { get; init; }

    /// <summary>The maximum number of stars that a player can win per day. Further stars don't count.</summary>
    [JsonProperty("MostStarsADay"), Range(1, 1_000_000)]
    public int MaxStarsPerDay { get; init; }

    /// <summary>How many coins each place wins, beginning with the first place.</summary>
    public int[] Rewards { get; init; } = [];

    /// <summary>How many coins each place wins in a large tournament, beginning with the first place.</summary>
    public int[] LargeRewards { get; init; } = [];

    /// <summary>Additional coins for each place in a large tournament, beginning with the first place.</summary>
    [JsonProperty("LargeExtra")]
    public int[] LargeExtraRewards { get; init; } = [];

    /// <summary>How many levels the computer players win during a tournament. Each of them gets one of these numbers.</summary>
    [JsonProperty("Levels"), MinLength(1)]
    public int[] LevelCounts { get; init; } = [];

    /// <summary>The minimum number of stars that a computer player wins in a level.</summary>
    [JsonProperty("LeastStars"), Range(0, 1_000_000)]
    public int MinStarsPerLevel { get; init; }

    /// <summary>The maximum number of stars that a computer player wins in a level.</summary>
    [JsonProperty("MostStars"), Range(0, 1000)]
    public int MaxStarsPerLevel { get; init; }

    /// <summary>Names for the computer players.</summary>
    public string[] Names { get; init; } = [];

    public static TournamentPlan Read(GameService service) =>
        service.Content.Read<TournamentPlan>(FileName) with { Names = ComputerPlayerNames.Read(service) };

    public IEnumerable<ValidationResult> Validate(ValidationContext context)
    {
        if (BeginHour >= EndHour) yield return new("\"Begin\" is no earlier than \"End\".", [nameof(BeginHour)]);
        if (MinStarsPerLevel > MaxStarsPerLevel) yield return new("\"LeastStars\" is more than \"MostStars\".", [nameof(MinStarsPerLevel)]);
    }

    /// <summary>Returns the current tournament or, if none is running, the last one.</summary>
    public Tournament GetLatest(DateTime now)
    {
        var thisWeek = GetTournament(GetWeekNumber(now));
        return thisWeek.Begin <= now ? thisWeek : GetTournament(thisWeek.Id - 1);
    }

    public Tournament GetNext(DateTime now) => GetTournament(GetLatest(now).Id + 1);

    public Tournament GetTournament(int id)
    {
        // The ids count the weeks since 1 January of the year 1, which was a Monday.
        var monday = new DateTime(0, DateTimeKind.Utc).AddDays(7 * id);
        var begin = monday.AddHours(BeginHour);
        var end = monday.AddHours(EndHour);
        var isLarge = id % WeeksPerLargeTournament == 0;
        return isLarge
            ? new(id, Type: 1, begin, end, LargeRewards, LargeExtraRewards)
            : new(id, Type: 0, begin, end, Rewards, Extra: []);
    }

    private static int GetWeekNumber(DateTime now) => (int)(now.Ticks / TimeSpan.TicksPerDay / 7);
}
