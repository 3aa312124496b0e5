using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>The paths of the endpoints for friends. Each request needs the player's secret.</summary>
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

/// <summary>Creates an account for the player, or changes its name and picture. The response is a <see cref="Profile"/>.</summary>
/// <param name="Level">The player's newest level. Computer players are then placed near it on the map.</param>
public sealed record SignInRequest(string? Name, string? Picture, int Level = 1);

/// <param name="Code">The player's friend code. Anybody who enters it becomes a friend.</param>
public sealed record Profile(string Id, string Name, string Picture, string Code);

/// <param name="List">The player's friends. If a friend's account is missing, only the id is set.</param>
public sealed record FriendListResponse(IReadOnlyList<FBFriendItem> List);

public sealed record InviteRequest(IReadOnlyList<string>? Ids);

/// <param name="FriendIds">
/// The ids that the newly invited players will have as friends, separated by commas. Their ids before the invitation are longer.
/// </param>
/// <param name="IsFull">Whether the player already had the maximum number of friends.</param>
public sealed record InviteResponse([property: JsonProperty("To")] string FriendIds, bool IsFull = false);

public sealed record AddFriendRequest(string? Code);

public enum AddFriendStatus { Friends, NoSuchCode, OwnCode, AlreadyFriends, TooManyFriends }

/// <param name="Name">The name of the player to whom the entered code belongs.</param>
public sealed record AddFriendResponse(AddFriendStatus Result, string? Name = null);

public sealed record RemoveFriendRequest(string? Id);

/// <param name="From">Only used when testers send a gift to themselves: the id of the friend who is shown as the sender.</param>
public sealed record SendGiftRequest(string? To, string? From = null);

/// <summary>
/// The result of sending a gift. If the service rejects the gift, the response is the name of one of these values. The game
/// uses "Missing" and "Late" when it has received no response.
/// </summary>
public enum GiftStatus { Good = 100, NotFriends = 403, Missing = 404, EnoughToday = 429, Late = 503, InboxFull = 507 }

/// <summary>
/// The request to take gifts out of the inbox, and also the response. The response only lists the gifts that this computer may give to the player.
/// </summary>
public sealed record GiftIds(IReadOnlyList<string>? Ids)
{
    /// <summary>The maximum number of ids in a request.</summary>
    public const int MaxCount = RewardEndpoints.MaxClaims;
}

public sealed record ReadRecordRequest(string? Path);

/// <param name="Json">The content of the record; null if it doesn't exist.</param>
public sealed record ReadRecordResponse(string? Json);

/// <param name="Path">The path of the record. If it is empty, the keys in <paramref name="Json"/> are full paths.</param>
/// <param name="Json">The new content of the record, or only the properties that change.</param>
/// <param name="IsPart">Whether to keep the properties that aren't in <paramref name="Json"/>.</param>
public sealed record WriteRecordRequest(string? Path, string? Json, bool IsPart = false);

public sealed record EmptyResponse;
