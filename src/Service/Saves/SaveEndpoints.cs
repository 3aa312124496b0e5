using System.Security.Cryptography;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// One record for each player, whom the secret tells and not the ids in what is sent. Whoever is ahead puts their record here, and
/// whoever is behind is shown it. What was bought for one game comes to all others.
/// </summary>
internal sealed class SaveEndpoints
{
    private const int Good = 200;

    private readonly GameService service;
    private readonly Func<string> key;

    private SaveEndpoints(GameService service) => (this.service, key) = (service, Cipher.Key(service));

    private Players Players => service.Players;

    public static void AddTo(GameService service)
    {
        var saves = new SaveEndpoints(service);
        service.Add("POST", SavePaths.Sync, call => saves.Say(saves.Sync(call, saves.Read(call))));
        service.Add("POST", SavePaths.Keep, call => saves.Say(saves.Keep(call, saves.Read(call))));
    }

    private SyncResponse Sync(Call call, SyncData sent)
    {
        var (player, computer) = (Players.Of(call), Players.Computer(call));
        return service.Documents.Together(documents =>
        {
            var known = documents.Get<Save>(Key(player));
            var (first, record) = (known?.First, known?.Game);
            if (first is null && documents.Get<Person>(Person.Key(player)) is not null) first = computer;
            var (isOver, hasJoined) = Computers.Meet(documents, player, computer, service.Now);
            var hasNews = record?.Take(sent.Purchases) is { Count: > 0 };
            if (record is not null) sent.Take(record.Purchases);
            // Whoever has just come in with the words is asked, also if the game here is further.
            var other = record is not null && (hasJoined ? !record.IsLike(sent) : record.IsNewsFor(sent)) ? record : null;
            if (other is null && hasJoined) Computers.Choose(documents, player, computer);
            if (other is null || hasNews || first != known?.First) documents.Set(Key(player), Save.Of(other ?? sent, first));
            return new SyncResponse
            {
                code = Good, web_data = other, must_choose = other is not null && hasJoined ? 1 : 0, purchases = (other ?? sent).Purchases,
                is_first_fb_bind = first == computer ? 1 : 0, is_fb_bind_full = isOver ? 1 : 0,
            };
        });
    }

    private UploadResponse Keep(Call call, SyncData sent)
    {
        var (player, computer) = (Players.Of(call), Players.Computer(call));
        return service.Documents.Together(documents =>
        {
            var known = documents.Get<Save>(Key(player));
            // The other game can have gone on while the player thought about it.
            if (sent.Heard is not null && known?.Game is { } other && other.DeviceId != sent.DeviceId
                && other.Progress.CompareTo(Progress.Read(sent.Heard)) > 0)
            {
                return new UploadResponse { code = SavePaths.GoneOn, message = "The other game has gone on", purchases = other.Purchases };
            }
            if (known is not null) sent.Take(known.Game.Purchases);
            Computers.Choose(documents, player, computer);
            documents.Set(Key(player), Save.Of(sent, known?.First));
            return new UploadResponse { code = Good, purchases = sent.Purchases };
        });
    }

    private SyncData Read(Call call)
    {
        var record = Call.ReadJson<SyncData>(Cipher.Read(key(), call.Field("msg")));
        // Older games only count what was bought.
        record.Purchases = call.Field(SavePaths.Purchases) is { Length: > 0 } list ? Call.ReadJson<List<Bought>>(list)
            : Bought.Of(record.PurchaseRecord, service.Documents.Get<Save>(Key(Players.Of(call)))?.Game.Purchases);
        if (!record.IsSound) throw new BadCallException("Nobody can be there");
        // Ids prove nothing: the record belongs to who asks. But whoever believes to be somebody has to hear that they were signed out.
        if (record.FbUserId is { Length: > 0 } named && named != Players.Of(call)) Players.RefuseSignedOut(call);
        return record;
    }

    private Answer Say(object answer) => Answer.Text(Cipher.Hide(key(), JsonConvert.SerializeObject(answer), PaddingMode.PKCS7));

    private static string Key(string player) => $"save/{player}";

    /// <param name="First">The computer with which it began, once the player had signed in.</param>
    /// <param name="Purchases">None where they were only counted.</param>
    private sealed record Save(SyncData Record, string? First, List<Bought>? Purchases = null)
    {
        [JsonIgnore]
        public SyncData Game
        {
            get
            {
                Record.Purchases = Purchases ?? Bought.Of(Record.PurchaseRecord);
                return Record;
            }
        }

        public static Save Of(SyncData game, string? first) => new(game, first, game.Purchases);
    }
}
