namespace Quillet.Service;

/// <summary>Where the game asks about friends, and with what. All of it needs the player's secret.</summary>
public static class FriendPaths
{
    public const string SignIn = "/api/friends/signin", Me = "/api/friends/me", All = "/api/friends", Invitable = "/api/friends/invitable",
        Invite = "/api/friends/invite", Meet = "/api/friends/meet", End = "/api/friends/end",
        TakeGifts = "/api/gifts/take", Read = "/api/records/read", Write = "/api/records/write";
}

/// <summary>Answered with the <see cref="Profile"/>.</summary>
/// <param name="Level">The newest one that is open, so that the others can stand near.</param>
public sealed record SignIn(string? Name, string? Picture, int Level = 1);

/// <param name="Code">Who enters it becomes a friend.</param>
public sealed record Profile(string Id, string Name, string Picture, string Code);

/// <summary>One whose record can't be read has an id and nothing else.</summary>
public sealed record People(IReadOnlyList<FBFriendItem> List);

public sealed record Invitation(IReadOnlyList<string>? Ids);

/// <param name="To">The ids that the new friends will have, with commas between. Nobody comes twice.</param>
/// <param name="IsFull">Whether the player has as many friends as one can have.</param>
public sealed record Invited(string To, bool IsFull = false);

public sealed record Meeting(string? Code);

public enum Met { Friends, NoSuchCode, OwnCode, AlreadyFriends, TooManyFriends }

/// <param name="Name">The new friend's.</param>
public sealed record MeetingResult(Met Result, string? Name = null);

public sealed record Parting(string? Id);

/// <param name="From">For testers: who seems to send it.</param>
public sealed record GiftSending(string? To, string? From = null);

/// <summary>What became of a gift. The service says the names of those that it refuses.</summary>
public enum GiftCode { Good = 100, NotFriends = 403, Missing = 404, EnoughToday = 429, Late = 503, InboxFull = 507 }

/// <summary>Gifts by their ids.</summary>
public sealed record TakenGifts(IReadOnlyList<string>? Ids);

/// <summary>One of the records that friends share, under its path.</summary>
public sealed record RecordQuestion(string? Path);

/// <param name="Json">None if there is no such record.</param>
public sealed record RecordAnswer(string? Json);

/// <param name="Json">What takes its place, or what of it changes. Without a path its names are whole paths.</param>
/// <param name="IsPart">Whether the rest of the record stays.</param>
public sealed record RecordChange(string? Path, string? Json, bool IsPart = false);

public sealed record Done;
