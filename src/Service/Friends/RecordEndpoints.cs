using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>
/// Records under paths, each with its own rule: who reads it, who writes it, and what may stand in it. There are no others.
/// </summary>
internal sealed class RecordEndpoints
{
    private const string People = "androidUserInfo", Gifts = "androidGift", Progress = "UserData", AnyProgress = "progress-any";

    /// <summary>Several times what a game tells of itself.</summary>
    private const int LongestProgress = 16 * 1024;

    private readonly GameService service;
    private readonly FriendEndpoints friends;

    private RecordEndpoints(GameService service, FriendEndpoints friends) => (this.service, this.friends) = (service, friends);

    public static void AddTo(GameService service, FriendEndpoints friends)
    {
        var records = new RecordEndpoints(service, friends);
        service.Add("POST", FriendPaths.ReadRecord, call => ServiceResponse.Json(records.Read(call, call.ReadBody<ReadRecordRequest>().Path ?? "")));
        service.Add("POST", FriendPaths.WriteRecord, call => ServiceResponse.Json(records.Write(call, call.ReadBody<WriteRecordRequest>())));
        // Those who stand near are known without it.
        foreach (var build in new[] { "", "Test" }) service.Add("POST", "/checkFriends" + build, call =>
        {
            friends.GetAccount(call);
            return ServiceResponse.Json(new EmptyResponse());
        });
    }

    private ReadRecordResponse Read(ServiceRequest call, string path)
    {
        object? record = path.Split('/') switch
        {
            // Whether there is anything at all; nobody sees another player's.
            [Progress] => service.Documents.Get<object>(AnyProgress),
            [Progress, _] => service.Documents.Get<JObject>(ProgressKey(call)),
            [Progress, _, var name] => service.Documents.Get<JObject>(ProgressKey(call))?[name],
            [People, var id] => friends.Find(friends.GetAccount(call), id),
            [People, var id, "sentInvited"] => Own(call, id).Invited.ToDictionary(static one => one, static _ => "sendSuccess"),
            [People, var id, "playerAi"] => friends.GetNearbyPlayers(Own(call, id)),
            [Gifts, var id] => GiftEndpoints.GetInbox(service.Documents, Own(call, id).Id),
            _ => throw new BadRequestException("There is no such record"),
        };
        return new(record is null ? null : JsonConvert.SerializeObject(record));
    }

    private EmptyResponse Write(ServiceRequest call, WriteRecordRequest change)
    {
        // Whoever could only be refused shouldn't keep the others waiting for it.
        if (change.Json is not { Length: <= LongestProgress } json) throw new BadRequestException("Nobody has so much to keep");
        var values = ServiceRequest.ReadJson<JObject>(json);
        switch ((change.Path ?? "").Split('/'))
        {
            case [Progress, _]:
                Keep(call, values, change.IsPart);
                break;
            // All of them or none.
            case [""]:
                Keep(call, new(values.Properties().Select(static value => value.Name.Split('/') is [Progress, _, var name]
                    ? new JProperty(name, value.Value) : throw new BadRequestException("Nobody writes there"))), isPart: true);
                break;
            case [People, var id]:
                friends.Change(Own(call, id), person => Changed(person, values.ToObject<Dictionary<string, string>>()!));
                break;
            // Who was invited is known already.
            case [People, var id, "sentInvited"]:
                if (!values.Properties().All(one => Own(call, id).Invited.Contains(one.Name))) throw new BadRequestException("Somebody there wasn't invited");
                break;
            default: throw new BadRequestException("Nobody writes there");
        }
        return new();
    }

    /// <summary>Whomever the path names, it is the record of who asks.</summary>
    private void Keep(ServiceRequest call, JObject values, bool isPart)
    {
        service.Documents.Change<JObject>(ProgressKey(call), known =>
        {
            if (!isPart || known is null) return values;
            known.Merge(values);
            return known;
        }, LongestProgress);
        // Everybody comes by here.
        if (service.Documents.Get<object>(AnyProgress) is null) service.Documents.Set(AnyProgress, true);
    }

    /// <summary>Only what a player can change: how far they are.</summary>
    private PlayerAccount Changed(PlayerAccount person, Dictionary<string, string> values)
    {
        var known = LevelPosition.FromIndex(person.Level);
        var place = new LevelPosition(Number("world", known.World), Number("subWorld", known.SubWorld), Number("level", known.Level));
        var score = Number("score", person.Score);
        if (!place.IsOnRoad || score < 0 || score > (place.Index + 1L) * friends.Plan.MostPointsALevel) throw new BadRequestException("Nobody can be that far");
        return person with { Level = place.Index, Score = score };

        int Number(string name, int before) => !values.TryGetValue(name, out var text) ? before
            : int.TryParse(text, out var number) ? number : throw new BadRequestException("This is no number");
    }

    private PlayerAccount Own(ServiceRequest call, string id) => friends.GetAccount(call) is var me && me.Id == id ? me : throw new BadRequestException("This is another player's");

    private string ProgressKey(ServiceRequest call) => $"progress/{service.Players.GetPlayerId(call)}";
}
