using System.Security.Cryptography;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// One record for each player, whom the secret tells and not the ids in what is sent. Whoever is ahead puts their record here, and
/// whoever is behind is shown it.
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
            var first = known?.First;
            if (first is null && documents.Get<Person>(Person.Key(player)) is not null) first = computer;
            var ahead = known?.Record is { } record && record.IsAheadOf(sent) ? record : null;
            sent.KeepPurchases(known?.Record);
            if (ahead is null || first != known?.First) documents.Set(Key(player), new Save(ahead ?? sent, first));
            return new SyncResponse
            {
                code = Good, web_data = ahead, is_first_fb_bind = first == computer ? 1 : 0, is_fb_bind_full = Computers.Meet(documents, player, computer, service.Now) ? 1 : 0,
            };
        });
    }

    private UploadResponse Keep(Call call, SyncData sent)
    {
        var player = Players.Of(call);
        return service.Documents.Together(documents =>
        {
            var known = documents.Get<Save>(Key(player));
            sent.KeepPurchases(known?.Record);
            documents.Set(Key(player), new Save(sent, known?.First));
            return new UploadResponse { code = Good };
        });
    }

    private SyncData Read(Call call)
    {
        var record = Call.ReadJson<SyncData>(Cipher.Read(key(), call.Field("msg")));
        if (!record.IsSound) throw new BadCallException("Nobody can be there");
        // Ids prove nothing: the record belongs to who asks. But whoever believes to be somebody has to hear that they were signed out.
        if (record.FbUserId is { Length: > 0 } named && named != Players.Of(call)) Players.RefuseSignedOut(call);
        return record;
    }

    private Answer Say(object answer) => Answer.Text(Cipher.Hide(key(), JsonConvert.SerializeObject(answer), PaddingMode.PKCS7));

    private static string Key(string player) => $"save/{player}";

    /// <param name="First">The computer with which it began, once the player had signed in.</param>
    private sealed record Save(SyncData Record, string? First);
}
