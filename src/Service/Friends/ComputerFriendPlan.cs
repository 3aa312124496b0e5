using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// Creates the computer players who can be friends, and the gifts that they send. Everything follows from the date and the player's level in the
/// morning, so nothing has to run in the background. The properties are the settings in "friends.json".
/// </summary>
internal sealed record ComputerFriendPlan : IValidatableObject
{
    public const string FileName = "friends.json";

    /// <summary>The random seed for the names of the computer players. Another seed would rename all of them.</summary>
    private const int NamesSeed = 39;

    /// <summary>The difference between the picture numbers of two successive computer players.</summary>
    private const int PictureStep = 7;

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

    /// <summary>
    /// Prepares the player's account for a new day. Computer players continue from the levels that they reached on the last day on which the player
    /// used the service.
    /// </summary>
    public PlayerAccount StartNewDay(PlayerAccount account, DateTime now)
    {
        var today = ServiceDay.GetNumber(now);
        if (ServiceDay.IsCurrent(account.Day, today)) return account;
        if (account.Day > today) return ReturnToToday(account, today);
        var startLevels = new ComputerFriendLevels(this, account).GetNextStartLevels();
        return account with { Day = today, MorningLevel = account.Level, ComputerLevels = startLevels, SentGiftCounts = [] };
    }

    /// <summary>Creates the data that the game shows about a computer player: name, picture, level and score.</summary>
    public FBFriendItem CreateFriendItem(PlayerAccount account, int number, DateTime now, string id)
    {
        var levels = new ComputerFriendLevels(this, account);
        var level = levels.GetLevel(number, now);
        var name = Names[number % Names.Length];
        var picture = PlayerAppearance.GetPictureName(number * PictureStep);
        return PlayerAccount.CreateFriendItem(id, name, picture, level, levels.GetScore(level));
    }

    /// <summary>Returns the numbers of the computer players who send the player a gift on this day. Only friends send gifts.</summary>
    public IEnumerable<int> GetGiftSenders(PlayerAccount account, int day)
    {
        for (var number = 0; number < Leads.Length; number++)
        {
            var isGiftDay = (day + number) % DaysPerGift == 0;
            var isFriend = account.Friends.TryGetValue(ComputerFriend.GetId(number), out var since) && since <= day;
            if (isGiftDay && isFriend) yield return number;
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
}
