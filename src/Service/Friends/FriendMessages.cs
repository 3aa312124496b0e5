namespace Quillet.Service;

/// <summary>Where the game asks about friends, and with what. All of it needs the player's secret.</summary>
public static class FriendPaths
{
    public const string SignIn = "/api/friends/signin", Me = "/api/friends/me", List = "/api/friends", Invitable = "/api/friends/invitable",
        Invite = "/api/friends/invite", AddFriend = "/api/friends/meet", RemoveFriend = "/api/friends/end",
        TakeGifts = "/api/gifts/take", ReadRecord = "/api/records/read", WriteRecord = "/api/records/write";
}

/// <summary>Answered with the <see cref="Profile"/>.</summary>
/// <param name="Level">The newest one that is open, so that the others can stand near.</param>
public sealed record SignInRequest(string? Name, string? Picture, int Level = 1);

/// <param name="Code">Who enters it becomes a friend.</param>
public sealed record Profile(string Id, string Name, string Picture, string Code);

/// <summary>One whose record can't be read has an id and nothing else.</summary>
public sealed record FriendListResponse(IReadOnlyList<FBFriendItem> List);

public sealed record InviteRequest(IReadOnlyList<string>? Ids);

/// <param name="To">The ids that the new friends will have, with commas between. Nobody comes twice.</param>
/// <param name="IsFull">Whether the player has as many friends as one can have.</param>
public sealed record InviteResponse(string To, bool IsFull = false);

public sealed record AddFriendRequest(string? Code);

public enum AddFriendStatus { Friends, NoSuchCode, OwnCode, AlreadyFriends, TooManyFriends }

/// <param name="Name">The new friend's.</param>
public sealed record AddFriendResponse(AddFriendStatus Result, string? Name = null);

public sealed record RemoveFriendRequest(string? Id);

/// <param name="From">For testers: who seems to send it.</param>
public sealed record SendGiftRequest(string? To, string? From = null);

/// <summary>What became of a gift. The service says the names of those that it refuses.</summary>
public enum GiftStatus { Good = 100, NotFriends = 403, Missing = 404, EnoughToday = 429, Late = 503, InboxFull = 507 }

/// <summary>Gifts by their ids.</summary>
public sealed record GiftIds(IReadOnlyList<string>? Ids);

/// <summary>One of the records that friends share, under its path.</summary>
public sealed record ReadRecordRequest(string? Path);

/// <param name="Json">None if there is no such record.</param>
public sealed record ReadRecordResponse(string? Json);

/// <param name="Json">What takes its place, or what of it changes. Without a path its names are whole paths.</param>
/// <param name="IsPart">Whether the rest of the record stays.</param>
public sealed record WriteRecordRequest(string? Path, string? Json, bool IsPart = false);

public sealed record EmptyResponse;
