using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>
/// Reads and writes stored records, which have paths like files. The path decides who may read or write a record, and which values are valid. Unknown
/// paths are rejected.
/// </summary>
internal sealed class RecordEndpoints
{
    // The first part of a record's path says what the record contains: data about a player, gifts, or progress.
    private const string UserInfo = "androidUserInfo", Gifts = "androidGift", Progress = "UserData";

    // The last part of the path can name a part of the data about a player: the friends whom the player has invited, or the players nearby.
    private const string InvitedFriends = "sentInvited", NearbyPlayers = "playerAi";

    /// <summary>The key of a document that exists as soon as any player has stored progress.</summary>
    private const string AnyProgressKey = "progress-any";

    /// <summary>The maximum length of a player's stored progress, in characters. Unmodified games send much less.</summary>
    private const int MaxProgressLength = 16 * 1024;

    private readonly GameService service;
    private readonly PlayerAccounts accounts;

    private RecordEndpoints(GameService service, PlayerAccounts accounts)
    {
        this.service = service;
        this.accounts = accounts;
    }

    public static void AddTo(GameService service, PlayerAccounts accounts)
    {
        var endpoints = new RecordEndpoints(service, accounts);
        service.AddEndpoint("POST", FriendPaths.ReadRecord, request => endpoints.Read(request, request.ReadBody<ReadRecordRequest>().Path ?? ""));
        service.AddEndpoint("POST", FriendPaths.WriteRecord, request => endpoints.Write(request, request.ReadBody<WriteRecordRequest>()));
        // Games send a list of people here. The service ignores it and only checks that the player has signed in.
        service.AddEndpointWithTestPath("POST", "/checkFriends", request =>
        {
            accounts.Get(request);
            return new EmptyResponse();
        });
    }

    private ReadRecordResponse Read(ServiceRequest request, string path)
    {
        object? record = path.Split('/') switch
        {
            // This path only shows whether any player has stored progress, because players can't read each other's progress.
            [Progress] => service.Documents.Get<object>(AnyProgressKey),
            [Progress, _] => service.Documents.Get<JObject>(ProgressKey(request)),
            [Progress, _, var name] => service.Documents.Get<JObject>(ProgressKey(request))?[name],
            [UserInfo, var id] => accounts.FindFriend(accounts.Get(request), id),
            [UserInfo, var id, InvitedFriends] => GetOwnAccount(request, id).Invited.ToDictionary(static friendId => friendId, static _ => "sendSuccess"),
            [UserInfo, var id, NearbyPlayers] => accounts.GetNearbyPlayers(GetOwnAccount(request, id)),
            [Gifts, var id] => GiftInbox.GetOldest(service.Documents, GetOwnAccount(request, id).Id),
            _ => throw new BadRequestException("There is no such record"),
        };
        return new(record is null ? null : JsonConvert.SerializeObject(record));
    }

    private EmptyResponse Write(ServiceRequest request, WriteRecordRequest change)
    {
        // Check the request before the transaction begins. Other requests may have to wait until the transaction ends.
        if (change.Json is not { Length: <= MaxProgressLength } json) throw new BadRequestException("The record is missing or too long");
        var values = ServiceRequest.ParseJson<JObject>(json);
        switch ((change.Path ?? "").Split('/'))
        {
            case [Progress, _]:
                SaveProgress(request, values, change.IsPart);
                break;
            case [""]:
                // The request has no path. Instead, each value is named by its own full path. If one of these paths is invalid, GetProgressName throws,
                // and nothing is stored.
                var progress = new JObject();
                foreach (var (path, value) in values) progress[GetProgressName(path)] = value;
                SaveProgress(request, progress, isPart: true);
                break;
            case [UserInfo, var id]:
                var ownAccount = GetOwnAccount(request, id);
                var levelAndScore = ServiceRequest.ParseJson<Dictionary<string, string>>(json);
                accounts.Update(ownAccount.Id, account => UpdateLevelAndScore(account, levelAndScore));
                break;
            case [UserInfo, var id, InvitedFriends]:
                // The service already knows whom the player has invited. The list is only checked, not stored.
                var invitedIds = GetOwnAccount(request, id).Invited;
                if (!values.Properties().All(friend => invitedIds.Contains(friend.Name)))
                    throw new BadRequestException("The list has a player who wasn't invited");
                break;
            default: throw new BadRequestException("This path can't be written");
        }
        return new();
    }

    /// <summary>Returns the name of a value from its full path, such as "UserData/id/name".</summary>
    /// <exception cref="BadRequestException">The path doesn't belong to a player's progress.</exception>
    private static string GetProgressName(string path) =>
        path.Split('/') is [Progress, _, var name] ? name : throw new BadRequestException("This path can't be written");

    /// <summary>Stores the progress of the player who sends the request. The player's id in the path is ignored.</summary>
    private void SaveProgress(ServiceRequest request, JObject values, bool isPart)
    {
        service.Documents.Update<JObject>(ProgressKey(request), stored =>
        {
            if (!isPart || stored is null) return values;
            stored.Merge(values);
            return stored;
        }, MaxProgressLength);
        // Write this document only once. All players share it, and would have to wait for each other.
        if (service.Documents.Get<object>(AnyProgressKey) is null) service.Documents.Set(AnyProgressKey, true);
    }

    /// <summary>Updates the player's level and score. All other values are ignored, because players can't change them here.</summary>
    private PlayerAccount UpdateLevelAndScore(PlayerAccount account, Dictionary<string, string> values)
    {
        var current = LevelPosition.FromIndex(account.Level);
        var position = new LevelPosition(
            GetNumber("world", current.World), GetNumber("subWorld", current.SubWorld), GetNumber("level", current.Level));
        var score = GetNumber("score", account.Score);
        if (!position.IsValid || score < 0 || score > (position.Index + 1L) * accounts.Plan.MaxPointsPerLevel)
            throw new BadRequestException("The level or the score is impossible");
        return account with { Level = position.Index, Score = score };

        int GetNumber(string name, int currentValue)
        {
            if (!values.TryGetValue(name, out var text)) return currentValue;
            return int.TryParse(text, out var number) ? number : throw new BadRequestException($"The value of {name} isn't a number");
        }
    }

    /// <exception cref="BadRequestException">The id belongs to another player.</exception>
    private PlayerAccount GetOwnAccount(ServiceRequest request, string id)
    {
        var account = accounts.Get(request);
        return account.Id == id ? account : throw new BadRequestException("The record belongs to another player");
    }

    private string ProgressKey(ServiceRequest request) => $"progress/{service.Players.GetPlayerId(request)}";
}
