using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;

namespace Quillet.Service.Endpoints;

/// <summary>
/// Computes when tournaments run, what their prizes are, and how many stars the computer players have at any time. Everything follows from the date and
/// the number of the room, so nothing has to run in the background. The properties are the settings in "tournament.json".
/// </summary>
internal sealed record TournamentPlan : IValidatableObject
{
    public const string FileName = "tournament.json", NamesFileName = "../config/names.json";

    private const int AvatarCount = 50, MaxLevelsInARow = 8;
    private static readonly TimeSpan MaxHeadStart = TimeSpan.FromHours(12), LevelDuration = TimeSpan.FromMinutes(2);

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

    public static TournamentPlan Read(GameService service) => service.Read<TournamentPlan>(FileName) with
    {
        Names = [.. service.Read(NamesFileName, JsonConvert.DeserializeObject<Dictionary<string, string[]>>).Values.SelectMany(static names => names)],
    };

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

    /// <param name="id">The number of the tournament's week. Week 0 began on 1 January of the year 1.</param>
    public Tournament GetTournament(int id)
    {
        var monday = new DateTime(0, DateTimeKind.Utc).AddDays(7 * id);
        var isLarge = id % WeeksPerLargeTournament == 0;
        var (begin, end) = (monday.AddHours(BeginHour), monday.AddHours(EndHour));
        return isLarge
            ? new(id, Type: 1, begin, end, LargeRewards, LargeExtraRewards)
            : new(id, Type: 0, begin, end, Rewards, Extra: []);
    }

    /// <summary>
    /// Creates the computer players of a room, with the stars that they have won by now. The room determines the random seed, so each call returns
    /// the same players.
    /// </summary>
    /// <param name="roomOpened">When the first player joined. Computer players seem to have joined up to half a day earlier.</param>
    /// <param name="takenNames">The names of the real players in the room.</param>
    public IEnumerable<RoomMember> CreateComputerPlayers(
        Tournament tournament, int room, DateTime roomOpened, DateTime now, int count, string[] takenNames)
    {
        var random = new Random(unchecked(tournament.Id * 100_003 + room));
        var names = Names.ToArray();
        var levelCounts = LevelCounts.ToArray();
        var firstAvatar = random.Next(AvatarCount);
        random.Shuffle(names);
        random.Shuffle(levelCounts);
        for (var i = 0; i < count; i++)
        {
            var joined = roomOpened - MaxHeadStart * random.NextDouble();
            var stars = DrawStars(random) + DrawStarsWonSince(joined, tournament, now, levelCounts[i % levelCounts.Length], random);
            // If a real player already has the name, the computer player gets one from the end of the list.
            var name = takenNames.Contains(names[i]) ? names[^(i + 1)] : names[i];
            yield return new(name, (firstAvatar + i) % AvatarCount, stars, joined, joined);
        }
    }

    /// <summary>
    /// Draws the random times at which a computer player wins levels. Returns how many stars the computer player has won since joining the
    /// tournament.
    /// </summary>
    private int DrawStarsWonSince(DateTime joined, Tournament tournament, DateTime now, int levelCount, Random random)
    {
        var stars = 0;
        var levelsLeft = levelCount;
        while (levelsLeft > 0)
        {
            var time = tournament.Begin + (tournament.End - tournament.Begin) * random.NextDouble();
            var levelsInARow = Math.Min(levelsLeft, random.Next(1, MaxLevelsInARow + 1));
            levelsLeft -= levelsInARow;
            for (var level = 0; level < levelsInARow; level++, time += LevelDuration)
            {
                // Draw the stars even if the level isn't won yet. Otherwise, the random numbers for all later levels would change over time.
                var levelStars = DrawStars(random);
                if (time > joined && time <= now && time < tournament.End) stars += levelStars;
            }
        }
        return stars;
    }

    /// <summary>Returns a random number of stars for a won level.</summary>
    private int DrawStars(Random random) => random.Next(MinStarsPerLevel, MaxStarsPerLevel + 1);

    private static int GetWeekNumber(DateTime now) => (int)(now.Ticks / TimeSpan.TicksPerDay / 7);
}

/// <summary>The tournament of one week, and the keys under which its data is stored.</summary>
/// <param name="Type">1 for a large tournament, otherwise 0.</param>
/// <param name="Rewards">How many coins each place wins, beginning with the first place.</param>
/// <param name="Extra">Additional coins for each place, beginning with the first place.</param>
internal sealed record Tournament(int Id, int Type, DateTime Begin, DateTime End, int[] Rewards, int[] Extra)
{
    public const string KeyPrefix = "tournament/";

    /// <summary>After this number of weeks, the stored data of a tournament is deleted.</summary>
    public const int WeeksKept = 52;

    private readonly string ownKeyPrefix = $"{KeyPrefix}{Id:D6}/";

    /// <summary>The start of the range of keys to keep. Data under lower keys belongs to older tournaments and can be deleted.</summary>
    public string OldestKeptKey => $"{KeyPrefix}{Id - WeeksKept:D6}/";

    /// <summary>The key that stores which seat in the tournament was assigned last.</summary>
    public string LastSeatKey => ownKeyPrefix + "door";

    public string SeatKey(string playerId) => $"{ownKeyPrefix}seat/{playerId}";
    public string RoomKeyPrefix(int room) => $"{ownKeyPrefix}room/{room}/";
}
