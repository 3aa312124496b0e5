using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// Computes the names, levels and gifts of the computer players who can be friends. Their levels stay close to the player's. Everything follows from
/// the date and the player's level in the morning, so nothing has to run in the background. The properties are the settings in "friends.json".
/// </summary>
internal sealed record ComputerFriendPlan : IValidatableObject
{
    public const string FileName = "friends.json";

    /// <summary>The random seed for the names of the computer players. Another seed would rename all of them.</summary>
    private const int NamesSeed = 39;

    /// <summary>The number of computer players who appear on the player's map although they aren't friends.</summary>
    [JsonProperty("Near"), Range(0, 1000)]
    public int NearbyCount { get; init; }

    /// <summary>For each computer player, the number of levels that they are ahead of the player. Negative if they are behind.</summary>
    public int[] Leads { get; init; } = [];

    /// <summary>The maximum number of levels by which the lead of a computer player changes at random each day.</summary>
    [JsonProperty("Mood"), Range(0, 1000)]
    public int LeadVariation { get; init; }

    /// <summary>The number of levels that are open to players today. It is calculated and not read from the file.</summary>
    [JsonProperty("Levels")]
    public int LevelCount { get; init; }

    /// <summary>The number of points that a computer player has per level. Only used while the real player has no score.</summary>
    [JsonProperty("PointsALevel"), Range(0, 1_000_000)]
    public int PointsPerLevel { get; init; }

    /// <summary>The number of days between two gifts from the same computer player.</summary>
    [JsonProperty("GiftDays"), Range(1, 1_000_000)]
    public int DaysPerGift { get; init; }

    /// <summary>The maximum number of gifts that a player can send to the same friend per day.</summary>
    [JsonProperty("GiftsADay"), Range(0, 1_000_000)]
    public int MaxGiftsPerDay { get; init; }

    /// <summary>The maximum number of gifts in a player's inbox.</summary>
    [JsonProperty("MostGifts"), Range(0, 1_000_000)]
    public int MaxInboxSize { get; init; }

    /// <summary>The maximum number of points that a player can get per level. Higher scores are rejected.</summary>
    [JsonProperty("MostPointsALevel"), Range(0, 1_000_000)]
    public int MaxPointsPerLevel { get; init; }

    public string[] Names { get; init; } = [];

    public static ComputerFriendPlan Read(GameService service)
    {
        var names = ComputerPlayerNames.ReadShuffled(service, NamesSeed);
        var levelCount = OpenLevels.Count(service);
        return service.Content.Read<ComputerFriendPlan>(FileName) with { Names = names, LevelCount = levelCount };
    }

    public IEnumerable<ValidationResult> Validate(ValidationContext context) =>
        NearbyCount > Leads.Length ? [new($"\"Near\" is {NearbyCount}, and there are only {Leads.Length} \"Leads\".", [nameof(NearbyCount)])] : [];

    public static int GetDayNumber(DateTime now) => (int)(now - DateTime.UnixEpoch).TotalDays;

    /// <summary>
    /// Prepares the player's account for a new day. Computer players continue from the levels that they reached on the last day on which the player
    /// used the service.
    /// </summary>
    public PlayerAccount StartNewDay(PlayerAccount account, DateTime now)
    {
        var today = GetDayNumber(now);
        // Several servers can share the accounts, and their clocks differ a little. Around midnight, one of them may already have started the next day.
        var hasStarted = account.Day == today || account.Day == today + 1;
        if (hasStarted) return account;
        if (account.Day > today) return ReturnToToday(account, today);
        var startLevels = Enumerable.Range(0, Leads.Length).Select(number => GetStartLevel(account, number)).ToArray();
        return account with { Day = today, MorningLevel = account.Level, ComputerLevels = startLevels, SentGiftCounts = [] };
    }

    /// <summary>Creates the data that the game shows about a computer player: name, picture, level and score.</summary>
    public FBFriendItem CreateFriendItem(PlayerAccount account, int number, DateTime now, string id)
    {
        var startLevel = account.ComputerLevels[number];
        // The levels of all computer players rise evenly from midnight to midnight, so that no gaps open between them.
        var levelsToday = GetLevelAtMidnight(account, number) - startLevel;
        var level = startLevel + (int)(levelsToday * now.TimeOfDay.TotalDays);
        var name = Names[number % Names.Length];
        return PlayerAccount.CreateFriendItem(id, name, PlayerAppearance.GetPictureName(number * 7), level, GetScore(account, level));
    }

    /// <summary>Returns the numbers of the computer players who send the player a gift on this day. Only friends send gifts.</summary>
    public IEnumerable<int> GetGiftSenders(PlayerAccount account, int day)
    {
        for (var number = 0; number < Leads.Length; number++)
        {
            var isGiftDay = (day + number) % DaysPerGift == 0;
            if (isGiftDay && account.Friends.TryGetValue(ComputerFriend.GetId(number), out var since) && since <= day) yield return number;
        }
    }

    /// <summary>
    /// Corrects an account that was last updated on a day that is still in the future, because a clock was wrong. Invited players nevertheless become
    /// friends tomorrow at the latest.
    /// </summary>
    private static PlayerAccount ReturnToToday(PlayerAccount account, int today)
    {
        var friends = account.Friends.ToDictionary(static friend => friend.Key, friend => Math.Min(friend.Value, today + 1));
        return account with { Day = today, SentGiftCounts = [], Friends = friends };
    }

    /// <summary>
    /// Returns the level at which a computer player starts a new day: the one reached on the account's last day. If the account doesn't have this
    /// computer player yet, their level is near the real player's.
    /// </summary>
    private int GetStartLevel(PlayerAccount account, int number) =>
        number < account.ComputerLevels.Length ? GetLevelAtMidnight(account, number) : ClampLevel(account.Level + Leads[number]);

    /// <summary>Returns the level that a computer player reaches by the end of the account's day. It is never lower than at the beginning.</summary>
    private int GetLevelAtMidnight(PlayerAccount account, int number)
    {
        var random = new Random(unchecked(account.Day * 100 + number));
        var level = ClampLevel(account.MorningLevel + Leads[number] + random.Next(-LeadVariation, LeadVariation + 1));
        return Math.Max(account.ComputerLevels[number], level);
    }

    private int ClampLevel(int level) => Math.Clamp(level, 0, LevelCount - 1);

    /// <summary>
    /// Returns the score of a computer player with this level. Computer players get as many points per level as the real player. A higher level therefore
    /// always means a higher score.
    /// </summary>
    private int GetScore(PlayerAccount account, int level)
    {
        if (account.Score <= 0 || account.Level <= 0) return level * PointsPerLevel;
        return (int)((long)account.Score * level / account.Level);
    }
}
