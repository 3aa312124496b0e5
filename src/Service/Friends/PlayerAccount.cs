namespace Quillet.Service;

/// <summary>What the service knows of a player who has signed in.</summary>
internal sealed record PlayerAccount(string Id, string Name, string Picture, string Code)
{
    public const int MaxFriends = 100;

    public int Score { get; init; }
    /// <summary>Counted from 0 over the whole road.</summary>
    public int Level { get; init; }

    /// <summary>By their ids, from which day on.</summary>
    public Dictionary<string, int> Friends { get; init; } = [];
    /// <summary>Those of them who came by this player's invitation.</summary>
    public HashSet<string> Invited { get; init; } = [];

    // Of the present day
    public int Day { get; init; }
    /// <summary>How many gifts went to whom.</summary>
    public Dictionary<string, int> Sent { get; init; } = [];
    /// <summary>Where the player stood in the morning, and where those whom the service makes up had come by then.</summary>
    public int Morning { get; init; }
    public int[] Others { get; init; } = [];

    public static string Key(string id) => $"person/{id}";

    public bool IsFriend(string id) => Friends.TryGetValue(id, out var since) && since <= Day;

    public FBFriendItem CreateFriendItem() => CreateFriendItem(Id, Name, Picture, Level, Score);

    public static FBFriendItem CreateFriendItem(string id, string name, string picture, int level, int score)
    {
        var place = LevelPosition.FromIndex(level);
        return new()
        {
            id = id, name = name, photoUrl = picture, score = $"{score}", world = $"{place.World}", subWorld = $"{place.SubWorld}", level = $"{place.Level}",
            sentInvited = null,
        };
    }
}

/// <summary>A level of the road, counted from 0 in its sub-world.</summary>
internal readonly record struct LevelPosition(int World, int SubWorld, int Level)
{
    private const int SubWorlds = 5, Levels = 18, FirstLevels = 12, MostWorlds = 1000;

    public int Index => (World * SubWorlds + SubWorld) * Levels + Level - (World + SubWorld > 0 ? Levels - FirstLevels : 0);

    /// <summary>Whether there can be such a level.</summary>
    public bool IsOnRoad => World is >= 0 and < MostWorlds && SubWorld is >= 0 and < SubWorlds && Level is >= 0 and < Levels;

    public static LevelPosition FromIndex(int index)
    {
        if (index >= FirstLevels) index += Levels - FirstLevels;
        return new(index / (SubWorlds * Levels), index / Levels % SubWorlds, index % Levels);
    }
}
