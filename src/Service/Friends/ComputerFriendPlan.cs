using System.ComponentModel.DataAnnotations;
using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// Computes the names, levels and gifts of the computer players who can be friends. They stay near the player: everything follows from the
/// date and from the player's level in the morning, so nothing has to run in the background. The properties are read from the file.
/// </summary>
internal sealed record ComputerFriendPlan : IValidatableObject
{
    public const string FileName = "friends.json", NamesFileName = "../config/names.json", WorldsFileName = "../config/LevelLoopConfig_Sheet1.json";

    /// <summary>Must not change, because each computer player would get another name.</summary>
    private const int NamesSeed = 39;

    /// <summary>How many computer players appear on the player's map without being friends.</summary>
    [JsonProperty("Near"), Range(0, 1000)]
    public int NearbyCount { get; init; }

    /// <summary>How many levels each computer player is ahead of the player; negative if behind.</summary>
    public int[] Leads { get; init; } = [];

    /// <summary>By how many levels the lead of a computer player can vary from day to day.</summary>
    [JsonProperty("Mood"), Range(0, 1000)]
    public int LeadVariation { get; init; }

    /// <summary>The number of levels in all worlds that are open by now. This isn't in the file.</summary>
    [JsonProperty("Levels")]
    public int LevelCount { get; init; }

    /// <summary>How many points a computer player has per level, as long as the real player has no score.</summary>
    [JsonProperty("PointsALevel"), Range(0, 1_000_000)]
    public int PointsPerLevel { get; init; }

    /// <summary>The number of days from one gift of a computer player to the next.</summary>
    [JsonProperty("GiftDays"), Range(1, 1_000_000)]
    public int DaysPerGift { get; init; }

    /// <summary>How many gifts a player can send to one friend per day.</summary>
    [JsonProperty("GiftsADay"), Range(0, 1_000_000)]
    public int MaxGiftsPerDay { get; init; }

    /// <summary>How many gifts an inbox can hold.</summary>
    [JsonProperty("MostGifts"), Range(0, 1_000_000)]
    public int MaxInboxSize { get; init; }

    /// <summary>How many points a player can have per level. Higher scores are rejected.</summary>
    [JsonProperty("MostPointsALevel"), Range(0, 1_000_000)]
    public int MaxPointsPerLevel { get; init; }

    public string[] Names { get; init; } = [];

    public static ComputerFriendPlan Read(GameService service)
    {
        var names = service.Read(NamesFileName, JsonConvert.DeserializeObject<Dictionary<string, string[]>>).Values.SelectMany(static names => names).ToArray();
        new Random(NamesSeed).Shuffle(names);
        var openWorlds = service.Read(WorldsFileName, JsonConvert.DeserializeObject<Map>).dataList
            .Count(world => DateTime.ParseExact(world.UnLockMonth, "yyyy/M", CultureInfo.InvariantCulture) <= service.Now.DateTime);
        return service.Read<ComputerFriendPlan>(FileName) with { Names = names, LevelCount = new LevelPosition(openWorlds, 0, 0).Index };
    }

    public IEnumerable<ValidationResult> Validate(ValidationContext context) =>
        NearbyCount > Leads.Length ? [new($"\"Near\" is {NearbyCount}, and there are only {Leads.Length} \"Leads\".", [nameof(NearbyCount)])] : [];

    public static int GetDayNumber(DateTime now) => (int)(now - DateTime.UnixEpoch).TotalDays;

    /// <summary>
    /// Returns the account as of today. If this is the player's first request of the day, the computer players start at the levels that they had
    /// reached at the end of the player's last day.
    /// </summary>
    public PlayerAccount StartNewDay(PlayerAccount account, DateTime now)
    {
        var today = GetDayNumber(now);
        // Around midnight, the clock of another server can already be at the next day.
        if (account.Day == today || account.Day == today + 1) return account;
        if (account.Day > today)
        {
            // The clock was wrong when the account was last used. Friends who would only join after tomorrow join tomorrow.
            var friends = account.Friends.ToDictionary(static friend => friend.Key, friend => Math.Min(friend.Value, today + 1));
            return account with { Day = today, SentGiftCounts = [], Friends = friends };
        }
        var startLevels = new int[Leads.Length];
        for (var i = 0; i < startLevels.Length; i++)
            startLevels[i] = account.ComputerLevels.Length > i ? GetLevelAtMidnight(account, i) : ClampLevel(account.Level + Leads[i]);
        return account with { Day = today, MorningLevel = account.Level, ComputerLevels = startLevels, SentGiftCounts = [] };
    }

    /// <summary>Creates the record of a computer player with the level and score at this moment.</summary>
    public FBFriendItem CreateFriendItem(PlayerAccount account, int number, DateTime now, string id)
    {
        var startLevel = account.ComputerLevels[number];
        // All computer players progress evenly through the day, so that no gaps open between them.
        var level = startLevel + (int)((GetLevelAtMidnight(account, number) - startLevel) * now.TimeOfDay.TotalDays);
        // They get as many points per level as the player, so that the order by score is the same as the order by level.
        var score = account is { Score: > 0, Level: > 0 } ? (int)((long)account.Score * level / account.Level) : level * PointsPerLevel;
        return PlayerAccount.CreateFriendItem(id, Names[number % Names.Length], PlayerAppearance.GetPictureName(number * 7), level, score);
    }

    /// <summary>Returns the numbers of the computer players among the player's friends who send a gift on this day.</summary>
    public IEnumerable<int> GetGiftSenders(PlayerAccount account, int day) =>
        Enumerable.Range(0, Leads.Length).Where(number =>
            (day + number) % DaysPerGift == 0 && account.Friends.TryGetValue(ComputerFriend.GetId(number), out var since) && since <= day);

    /// <summary>Returns the level that a computer player reaches by the end of the account's day. It is never lower than in the morning.</summary>
    private int GetLevelAtMidnight(PlayerAccount account, int number)
    {
        var random = new Random(unchecked(account.Day * 100 + number));
        var level = ClampLevel(account.MorningLevel + Leads[number] + random.Next(-LeadVariation, LeadVariation + 1));
        return Math.Max(account.ComputerLevels[number], level);
    }

    private int ClampLevel(int level) => Math.Clamp(level, 0, LevelCount - 1);

    /// <summary>The part of the map's configuration that is needed here.</summary>
    private sealed record Map(World[] dataList);

    /// <param name="UnLockMonth">From when on the world can be played, such as "2026/3".</param>
    private sealed record World(string UnLockMonth);
}
