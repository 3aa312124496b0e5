using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;

namespace Quillet.Service.Endpoints;

/// <summary>
/// Determines when tournaments run, what their prizes are, and which computer players take part. All of it is computed from the date and the
/// number of the room, so nothing has to run in the background. The properties are read from the file.
/// </summary>
internal sealed record TournamentPlan : IValidatableObject
{
    public const string FileName = "tournament.json", NamesFileName = "../config/names.json";

    private const int AvatarCount = 50, MaxLevelsInARow = 8;
    private static readonly TimeSpan MaxHeadStart = TimeSpan.FromHours(12), LevelDuration = TimeSpan.FromMinutes(2);

    /// <summary>When the tournament begins, in hours after Monday, 00:00 UTC.</summary>
    [JsonProperty("Begin"), Range(0, 167)]
    public int BeginHour { get; init; }

    /// <summary>When the tournament ends, in hours after Monday, 00:00 UTC.</summary>
    [JsonProperty("End"), Range(1, 168)]
    public int EndHour { get; init; }

    /// <summary>The number of weeks from one large tournament to the next.</summary>
    [JsonProperty("LargeEvery"), Range(1, 1_000_000)]
    public int WeeksPerLargeTournament { get; init; }

    /// <summary>Players can take part from this level on.</summary>
    [Range(1, 1_000_000)]
    public int StartLevel { get; init; }

    /// <summary>How many stars a player can win per day. If a game reports more, they don't count.</summary>
    [JsonProperty("MostStarsADay"), Range(1, 1_000_000)]
    public int MaxStarsPerDay { get; init; }

    /// <summary>The prizes in coins, from the first place on.</summary>
    public int[] Rewards { get; init; } = [];

    /// <summary>The prizes in large tournaments.</summary>
    public int[] LargeRewards { get; init; } = [];

    /// <summary>Coins that players get in large tournaments in addition to the prizes.</summary>
    [JsonProperty("LargeExtra")]
    public int[] LargeExtraRewards { get; init; } = [];

    /// <summary>How many levels the computer players win in a tournament, with a number for each of them.</summary>
    [JsonProperty("Levels"), MinLength(1)]
    public int[] LevelCounts { get; init; } = [];

    /// <summary>The lowest number of stars that a computer player can get for a level.</summary>
    [JsonProperty("LeastStars"), Range(0, 1_000_000)]
    public int MinStarsPerLevel { get; init; }

    /// <summary>The highest number of stars that a computer player can get for a level.</summary>
    [JsonProperty("MostStars"), Range(0, 1000)]
    public int MaxStarsPerLevel { get; init; }

    /// <summary>The names of the computer players.</summary>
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

    /// <summary>Returns the tournament that began last. It can be over.</summary>
    public Tournament GetLatest(DateTime now)
    {
        var thisWeek = GetTournament(GetWeekNumber(now));
        return thisWeek.Begin <= now ? thisWeek : GetTournament(thisWeek.Id - 1);
    }

    public Tournament GetNext(DateTime now) => GetTournament(GetLatest(now).Id + 1);

    /// <param name="id">The number of the week, counted from 1 January of the year 1, which was a Monday.</param>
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
    /// Returns the computer players of a room with the stars that they have at this moment. The random seed depends on the room, so the same
    /// players and stars are computed each time.
    /// </summary>
    /// <param name="roomOpened">When the first player joined. Computer players seem to have joined up to half a day earlier.</param>
    /// <param name="takenNames">The names of the players in the room.</param>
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
            var name = takenNames.Contains(names[i]) ? names[^(i + 1)] : names[i];
            yield return new(name, (firstAvatar + i) % AvatarCount, stars, joined, joined);
        }
    }

    /// <summary>Draws when a computer player wins levels, several in a row each time. Returns the stars for those that are won by now.</summary>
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
                // Levels that don't count yet draw their stars, too. Otherwise the random numbers after them would change with the time.
                var levelStars = DrawStars(random);
                if (time > joined && time <= now && time < tournament.End) stars += levelStars;
            }
        }
        return stars;
    }

    /// <summary>Draws the stars for one level.</summary>
    private int DrawStars(Random random) => random.Next(MinStarsPerLevel, MaxStarsPerLevel + 1);

    private static int GetWeekNumber(DateTime now) => (int)(now.Ticks / TimeSpan.TicksPerDay / 7);
}

/// <summary>The tournament of one week, and the keys of its documents in the store.</summary>
/// <param name="Type">1 for a large tournament, otherwise 0.</param>
/// <param name="Rewards">In coins, from the first place on.</param>
/// <param name="Extra">Additional coins, from the first place on.</param>
internal sealed record Tournament(int Id, int Type, DateTime Begin, DateTime End, int[] Rewards, int[] Extra)
{
    public const string KeyPrefix = "tournament/";

    /// <summary>How long the documents of a tournament are kept.</summary>
    public const int WeeksKept = 52;

    private readonly string ownKeyPrefix = $"{KeyPrefix}{Id:D6}/";

    /// <summary>All documents with a lower key belong to tournaments that are too old to be kept.</summary>
    public string OldestKeptKey => $"{KeyPrefix}{Id - WeeksKept:D6}/";

    /// <summary>The key of the seat that was assigned last.</summary>
    public string LastSeatKey => ownKeyPrefix + "door";

    public string SeatKey(string playerId) => $"{ownKeyPrefix}seat/{playerId}";
    public string RoomKeyPrefix(int room) => $"{ownKeyPrefix}room/{room}/";
}
