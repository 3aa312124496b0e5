using System.ComponentModel.DataAnnotations;
using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// The people whom the service makes up: their names, how far they are, and what they give. All of it follows from the date and from
/// where the player stood in the morning, so that nothing has to run.
/// </summary>
internal sealed record ComputerFriendPlan : IValidatableObject
{
    public const string FileName = "friends.json", NamesFileName = "../config/names.json", WorldsFileName = "../config/LevelLoopConfig_Sheet1.json";

    /// <summary>Chosen so that the names stay the same people's.</summary>
    private const int Seed = 39;

    [Range(0, 1000)] public int Near { get; init; }
    public int[] Leads { get; init; } = [];
    [Range(0, 1000)] public int Mood { get; init; }
    /// <summary>How many there are on the whole road, as long as it is by now.</summary>
    public int Levels { get; init; }
    [Range(0, 1_000_000)] public int PointsALevel { get; init; }
    [Range(1, 1_000_000)] public int GiftDays { get; init; }
    [Range(0, 1_000_000)] public int GiftsADay { get; init; }
    [Range(0, 1_000_000)] public int MostGifts { get; init; }
    [Range(0, 1_000_000)] public int MostPointsALevel { get; init; }
    public string[] Names { get; init; } = [];

    public static ComputerFriendPlan Read(GameService service)
    {
        var names = service.Read(NamesFileName, JsonConvert.DeserializeObject<Dictionary<string, string[]>>).Values.SelectMany(static names => names).ToArray();
        new Random(Seed).Shuffle(names);
        var worlds = service.Read(WorldsFileName, JsonConvert.DeserializeObject<Road>).dataList
            .Count(world => DateTime.ParseExact(world.UnLockMonth, "yyyy/M", CultureInfo.InvariantCulture) <= service.Now.DateTime);
        return service.Read<ComputerFriendPlan>(FileName) with { Names = names, Levels = new LevelPosition(worlds, 0, 0).Index };
    }

    public IEnumerable<ValidationResult> Validate(ValidationContext all) =>
        Near > Leads.Length ? [new($"\"Near\" is {Near}, and there are only {Leads.Length} \"Leads\".", [nameof(Near)])] : [];

    public static int GetDayNumber(DateTime now) => (int)(now - DateTime.UnixEpoch).TotalDays;

    /// <summary>The player's first look at a day: the others begin where they stopped the evening before.</summary>
    public PlayerAccount StartNewDay(PlayerAccount person, DateTime now)
    {
        var day = GetDayNumber(now);
        // At midnight one of two servers can be ahead.
        if (person.Day == day || person.Day == day + 1) return person;
        // A clock was wrong. Whom the player has invited meanwhile comes tomorrow.
        if (person.Day > day)
        {
            var friends = person.Friends.ToDictionary(static friend => friend.Key, friend => Math.Min(friend.Value, day + 1));
            return person with { Day = day, Sent = [], Friends = friends };
        }
        var others = new int[Leads.Length];
        for (var i = 0; i < others.Length; i++)
            others[i] = person.Others.Length > i ? Goal(person, i) : Clamp(person.Level + Leads[i]);
        return person with { Day = day, Morning = person.Level, Others = others, Sent = [] };
    }

    /// <summary>One of them as the player meets them at this moment.</summary>
    public FBFriendItem CreateFriendItem(PlayerAccount person, int number, DateTime now, string id)
    {
        var from = person.Others[number];
        // All at the same pace, so that no gap opens between them.
        var level = from + (int)((Goal(person, number) - from) * now.TimeOfDay.TotalDays);
        // They play as well as the player, so that who is ahead on the road is ahead in points.
        var score = person is { Score: > 0, Level: > 0 } ? (int)((long)person.Score * level / person.Level) : level * PointsALevel;
        return PlayerAccount.CreateFriendItem(id, Names[number % Names.Length], PlayerAppearance.GetPictureName(number * 7), level, score);
    }

    /// <summary>Which of the invited ones have sent a gift on that day.</summary>
    public IEnumerable<int> GetGiftSenders(PlayerAccount person, int day) =>
        Enumerable.Range(0, Leads.Length).Where(number =>
            (day + number) % GiftDays == 0 && person.Friends.TryGetValue(ComputerFriend.Id(number), out var since) && since <= day);

    /// <summary>Where one of them gets to in the course of the day. Nobody goes back.</summary>
    private int Goal(PlayerAccount person, int number) =>
        Math.Max(person.Others[number], Clamp(person.Morning + Leads[number] + Chance(person.Day, number).Next(-Mood, Mood + 1)));

    private int Clamp(int level) => Math.Clamp(level, 0, Levels - 1);

    private static Random Chance(int day, int number) => new(unchecked(day * 100 + number));

    /// <summary>The worlds of the map, each with the month from which it is open.</summary>
    private sealed record Road(World[] dataList);
    private sealed record World(string UnLockMonth);
}
