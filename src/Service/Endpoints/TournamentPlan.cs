using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;

namespace Quillet.Service.Endpoints;

/// <summary>When tournaments run, what they bring, and who fills their rooms. All of it follows from the date, so that nothing has to run.</summary>
internal sealed record TournamentPlan : IValidatableObject
{
    public const string FileName = "tournament.json", NamesFileName = "../config/names.json";

    private const int Avatars = 50;
    private static readonly TimeSpan headStart = TimeSpan.FromHours(12), levelTime = TimeSpan.FromMinutes(2);

    // Hours from the week's first midnight on
    [Range(0, 167)] public int Begin { get; init; }
    [Range(1, 168)] public int End { get; init; }
    [Range(1, 1_000_000)] public int LargeEvery { get; init; }
    [Range(1, 1_000_000)] public int StartLevel { get; init; }
    /// <summary>Nobody is believed to have won more.</summary>
    [Range(1, 1_000_000)] public int MostStarsADay { get; init; }
    public int[] Rewards { get; init; } = [];
    public int[] LargeRewards { get; init; } = [];
    public int[] LargeExtra { get; init; } = [];
    // Of the computer players
    [MinLength(1)] public int[] Levels { get; init; } = [];
    [Range(0, 1_000_000)] public int LeastStars { get; init; }
    [Range(0, 1000)] public int MostStars { get; init; }
    public string[] Names { get; init; } = [];

    public static TournamentPlan Read(GameService service) => service.Read<TournamentPlan>(FileName) with
    {
        Names = [.. service.Read(NamesFileName, JsonConvert.DeserializeObject<Dictionary<string, string[]>>).Values.SelectMany(static names => names)],
    };

    public IEnumerable<ValidationResult> Validate(ValidationContext all)
    {
        if (Begin >= End) yield return new("\"Begin\" is no earlier than \"End\".", [nameof(Begin)]);
        if (LeastStars > MostStars) yield return new("\"LeastStars\" is more than \"MostStars\".", [nameof(LeastStars)]);
    }

    /// <summary>The one that began last.</summary>
    public Tournament GetLatest(DateTime now) => GetTournament(Week(now)) is var current && current.Begin <= now ? current : GetTournament(current.Id - 1);
    public Tournament GetNext(DateTime now) => GetTournament(GetLatest(now).Id + 1);

    /// <summary>Each week since the first Monday of all has its own.</summary>
    public Tournament GetTournament(int id)
    {
        var monday = new DateTime(0, DateTimeKind.Utc).AddDays(7 * id);
        var large = id % LargeEvery == 0;
        return new(id, large ? 1 : 0, monday.AddHours(Begin), monday.AddHours(End), large ? LargeRewards : Rewards, large ? LargeExtra : []);
    }

    /// <summary>
    /// Computer players as they stand at this moment. They play now and then, some a lot and some hardly, and came to the
    /// room shortly before its first player.
    /// </summary>
    /// <param name="taken">The names of the others there.</param>
    public IEnumerable<RoomMember> CreateComputerPlayers(Tournament tournament, int room, DateTime opened, DateTime now, int count, string[] taken)
    {
        var chance = new Random(unchecked(tournament.Id * 100_003 + room));
        var (order, paces, head) = (Names.ToArray(), Levels.ToArray(), chance.Next(Avatars));
        chance.Shuffle(order);
        chance.Shuffle(paces);
        for (var i = 0; i < count; i++)
        {
            var since = opened - headStart * chance.NextDouble();
            var star = Stars();
            for (var left = paces[i % paces.Length]; left > 0;)
            {
                var time = tournament.Begin + (tournament.End - tournament.Begin) * chance.NextDouble();
                for (var levels = Math.Min(left, chance.Next(1, 9)); levels > 0; levels--, left--, time += levelTime)
                {
                    var won = Stars();
                    if (time > since && time <= now && time < tournament.End) star += won;
                }
            }
            yield return new(taken.Contains(order[i]) ? order[^(i + 1)] : order[i], (head + i) % Avatars, star, since, since);
        }

        int Stars() => chance.Next(LeastStars, MostStars + 1);
    }

    private static int Week(DateTime now) => (int)(now.Ticks / TimeSpan.TicksPerDay / 7);
}

/// <summary>One week's tournament, and under which keys its documents lie.</summary>
/// <param name="Type">1 for a large one.</param>
/// <param name="Rewards">Coins by place.</param>
internal sealed record Tournament(int Id, int Type, DateTime Begin, DateTime End, int[] Rewards, int[] Extra)
{
    public const string KeyPrefix = "tournament/";
    /// <summary>For so many weeks a tournament is remembered.</summary>
    public const int WeeksKept = 52;

    private readonly string start = $"{KeyPrefix}{Id:D6}/";

    /// <summary>Where older ones end that nobody can ask for any more.</summary>
    public string OldestKeptKey => $"{KeyPrefix}{Id - WeeksKept:D6}/";
    public string LastSeatKey => start + "door";
    public string SeatKey(string player) => $"{start}seat/{player}";
    public string RoomKeyPrefix(int room) => $"{start}room/{room}/";
}
