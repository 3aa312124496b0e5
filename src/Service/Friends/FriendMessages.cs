using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>The endpoints for friends. All of them need the player's secret.</summary>
public static class FriendPaths
{
    public const string SignIn = "/api/friends/signin";
    public const string GetProfile = "/api/friends/me";
    public const string GetFriends = "/api/friends";
    public const string GetInvitablePlayers = "/api/friends/invitable";
    public const string Invite = "/api/friends/invite";
    public const string AddFriend = "/api/friends/meet";
    public const string RemoveFriend = "/api/friends/end";
    public const string TakeGifts = "/api/gifts/take";
    public const string ReadRecord = "/api/records/read";
    public const string WriteRecord = "/api/records/write";
}

/// <summary>Creates the player's account, or changes its name and picture. The response is a <see cref="Profile"/>.</summary>
/// <param name="Level">The newest unlocked level, so that computer players can appear near the player.</param>
public sealed record SignInRequest(string? Name, string? Picture, int Level = 1);

/// <param name="Code">The friend code. Another player who enters it becomes a friend.</param>
public sealed record Profile(string Id, string Name, string Picture, string Code);

/// <summary>A friend whose account is missing only has an id.</summary>
public sealed record FriendListResponse(IReadOnlyList<FBFriendItem> List);

public sealed record InviteRequest(IReadOnlyList<string>? Ids);

/// <param name="FriendIds">The ids that the invited players will have as friends, separated by commas. Players who were invited before are left out.</param>
/// <param name="IsFull">Whether the player already had the maximum number of friends.</param>
public sealed record InviteResponse([property: JsonProperty("To")] string FriendIds, bool IsFull = false);

public sealed record AddFriendRequest(string? Code);

public enum AddFriendStatus { Friends, NoSuchCode, OwnCode, AlreadyFriends, TooManyFriends }

/// <param name="Name">The friend's name.</param>
public sealed record AddFriendResponse(AddFriendStatus Result, string? Name = null);

public sealed record RemoveFriendRequest(string? Id);

/// <param name="From">Only for tests, where a player sends a gift to themselves: the friend who appears as the sender.</param>
public sealed record SendGiftRequest(string? To, string? From = null);

/// <summary>The result of sending a gift. If the service rejects a gift, the response is the name of the reason.</summary>
public enum GiftStatus { Good = 100, NotFriends = 403, Missing = 404, EnoughToday = 429, Late = 503, InboxFull = 507 }

/// <summary>Asks to take gifts out of the inbox. The response has those that the player may keep.</summary>
public sealed record GiftIds(IReadOnlyList<string>? Ids);

public sealed record ReadRecordRequest(string? Path);

/// <param name="Json">Null if there is no such record.</param>
public sealed record ReadRecordResponse(string? Json);

/// <param name="Path">The path of the record. If it is empty, the names in <paramref name="Json"/> are full paths.</param>
/// <param name="Json">The new record, or the properties that change.</param>
/// <param name="IsPart">Whether properties that aren't in <paramref name="Json"/> keep their values.</param>
public sealed record WriteRecordRequest(string? Path, string? Json, bool IsPart = false);

public sealed record EmptyResponse;
