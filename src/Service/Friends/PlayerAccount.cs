using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>The account of a player who has signed in. Stored as JSON, so the keys in the JSON can't change.</summary>
/// <param name="Code">The player's friend code. Anybody who enters it becomes a friend.</param>
internal sealed record PlayerAccount(string Id, string Name, string Picture, string Code)
{
    public const int MaxFriends = 100;

    /// <summary>The maximum number of friends after two accounts of the same person were merged.</summary>
    public const int MaxMergedFriends = 2 * MaxFriends;

    /// <summary>
    /// The maximum number of different friends to whom a player can send gifts on one day. A friend counts for the whole day, even if the player ends the
    /// friendship after sending the gift.
    /// </summary>
    public const int MaxGiftReceivers = 3 * MaxFriends;

    public int Score { get; init; }

    /// <summary>The index of the player's newest level, counted from 0 over the whole map.</summary>
    public int Level { get; init; }

    /// <summary>The ids of the player's friends, each with the day on which the friendship begins. That day can still be in the future.</summary>
    public Dictionary<string, int> Friends { get; init; } = [];

    /// <summary>The ids of the friends whom this player has invited.</summary>
    public HashSet<string> Invited { get; init; } = [];

    /// <summary>The day on which the player last used the service, in days since 1 January 1970.</summary>
    public int Day { get; init; }

    /// <summary>How many gifts the player has sent to each friend on the latest <see cref="Day"/>.</summary>
    [JsonProperty("Sent")]
    public Dictionary<string, int> SentGiftCounts { get; init; } = [];

    /// <summary>The player's level at the first request of the latest <see cref="Day"/>.</summary>
    [JsonProperty("Morning")]
    public int MorningLevel { get; init; }

    /// <summary>The level of each computer player at the beginning of the latest <see cref="Day"/>.</summary>
    [JsonProperty("Others")]
    public int[] ComputerLevels { get; init; } = [];

    public static PlayerAccount? Find(DocumentStore documents, string playerId) => documents.Get<PlayerAccount>(Key(playerId));

    public void Save(DocumentStore documents) => documents.Set(Key(Id), this);

    public static void Delete(DocumentStore documents, string playerId) => documents.Delete(Key(playerId));

    public bool IsFriend(string id) => Friends.TryGetValue(id, out var since) && since <= Day;

    public Profile CreateProfile() => new(Id, Name, Picture, Code);

    public FBFriendItem CreateFriendItem() => CreateFriendItem(Id, Name, Picture, Level, Score);

    public static FBFriendItem CreateFriendItem(string id, string name, string picture, int level, int score)
    {
        var position = LevelPosition.FromIndex(level);
        return new()
        {
            id = id,
            name = name,
            photoUrl = picture,
            score = $"{score}",
            world = $"{position.World}",
            subWorld = $"{position.SubWorld}",
            level = $"{position.Level}",
            sentInvited = null,
        };
    }

    private static string Key(string playerId) => $"person/{playerId}";
}
