using System.Security.Cryptography;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// Stores one saved game per player. The player is identified by the secret in the header, not by the ids in the saved game. Purchases from all
/// computers of the player are combined.
/// </summary>
internal sealed class SaveEndpoints
{
    /// <summary>The maximum length of an uploaded save without its purchases, in characters. Unmodified games send much less.</summary>
    private const int MaxSaveLength = 16 * 1024;

    private readonly GameService service;
    private readonly Func<string> getCipherKey;

    private SaveEndpoints(GameService service)
    {
        this.service = service;
        getCipherKey = Cipher.CreateKeyReader(service);
    }

    private Players Players => service.Players;

    public static void AddTo(GameService service)
    {
        var endpoints = new SaveEndpoints(service);
        service.AddEndpoint("POST", SavePaths.Sync, request => endpoints.Encrypt(endpoints.Sync(request, endpoints.ReadSave(request))));
        service.AddEndpoint("POST", SavePaths.Replace, request => endpoints.Encrypt(endpoints.Replace(request, endpoints.ReadSave(request))));
    }

    /// <summary>
    /// Stores an uploaded save. If the player should choose between the stored save and the uploaded one, the stored one is kept and returned instead.
    /// </summary>
    private SyncResponse Sync(ServiceRequest request, SyncData uploaded)
    {
        var playerId = Players.GetPlayerId(request);
        var computerId = Players.GetComputerId(request);
        return service.Documents.RunInTransaction(documents => Sync(documents, playerId, computerId, uploaded));
    }

    private SyncResponse Sync(DocumentStore documents, string playerId, string computerId, SyncData uploaded)
    {
        var document = documents.Get<StoredSave>(DocumentKey(playerId));
        var firstComputerId = document?.FirstComputerId;
        if (firstComputerId is null && PlayerAccount.Find(documents, playerId) is not null) firstComputerId = computerId;
        var computer = ComputerList.RecordVisit(documents, playerId, computerId, service.Now);
        var hasPendingChoice = computer is { HasPendingChoice: true };

        // Combine the purchases of both saves. The player then keeps all of them, whichever save they choose.
        var stored = document?.GetSave();
        var hasNewPurchases = stored?.MergePurchases(uploaded.Purchases).Count > 0;
        if (stored is not null) uploaded.MergePurchases(stored.Purchases);

        var offered = stored is not null && ShouldOffer(stored, uploaded, hasPendingChoice) ? stored : null;
        var kept = offered ?? uploaded;
        if (offered is null && hasPendingChoice) ComputerList.ClearPendingChoice(documents, playerId, computerId);
        var hasChanged = offered is null || hasNewPurchases || firstComputerId != document?.FirstComputerId;
        if (hasChanged) documents.Set(DocumentKey(playerId), new StoredSave(kept, firstComputerId, kept.Purchases));
        return new()
        {
            code = DataResponse.StatusOk,
            is_first_fb_bind = firstComputerId == computerId ? 1 : 0,
            is_fb_bind_full = computer is { IsOverLimit: true } ? 1 : 0,
            web_data = offered,
            must_choose = offered is not null && hasPendingChoice ? 1 : 0,
            purchases = kept.Purchases,
        };
    }

    /// <summary>Whether the player should choose between the stored save and the uploaded one.</summary>
    /// <param name="hasPendingChoice">Whether the player has just signed in on this computer. They then always choose if the saves differ.</param>
    private static bool ShouldOffer(SyncData stored, SyncData uploaded, bool hasPendingChoice) =>
        hasPendingChoice ? !stored.IsEquivalentTo(uploaded) : stored.ShouldBeOfferedTo(uploaded);

    /// <summary>Replaces the stored save with the one that the player wants to keep.</summary>
    private UploadResponse Replace(ServiceRequest request, SyncData uploaded)
    {
        var playerId = Players.GetPlayerId(request);
        var computerId = Players.GetComputerId(request);
        return service.Documents.RunInTransaction(documents =>
        {
            var document = documents.Get<StoredSave>(DocumentKey(playerId));
            if (document?.GetSave() is { } stored)
            {
                if (HasUnseenProgress(stored, uploaded))
                    return new UploadResponse { code = SavePaths.Conflict, message = "The other game has gone on", purchases = stored.Purchases };
                uploaded.MergePurchases(stored.Purchases);
            }
            ComputerList.ClearPendingChoice(documents, playerId, computerId);
            documents.Set(DocumentKey(playerId), new StoredSave(uploaded, document?.FirstComputerId, uploaded.Purchases));
            return new UploadResponse { code = DataResponse.StatusOk, purchases = uploaded.Purchases };
        });
    }

    /// <summary>Whether the stored save has progress from another computer that the player didn't know about when choosing between the saves.</summary>
    private static bool HasUnseenProgress(SyncData stored, SyncData uploaded)
    {
        if (uploaded.LastSeenProgress is null || stored.DeviceId == uploaded.DeviceId) return false;
        return stored.Progress.CompareTo(Progress.Parse(uploaded.LastSeenProgress)) > 0;
    }

    private SyncData ReadSave(ServiceRequest request)
    {
        var json = Cipher.Decrypt(getCipherKey(), request.GetFormField("msg"));
        // Check the length before parsing. A client could choose thousands of garden numbers with the same hash, which take long to add to a dictionary.
        if (json.Length > MaxSaveLength) throw new BadRequestException("The uploaded save is too long");
        var save = ServiceRequest.ParseJson<SyncData>(json);
        var purchases = request.GetFormField(SavePaths.Purchases);
        save.Purchases = purchases != "" ? ServiceRequest.ParseJson<List<SavedPurchase>>(purchases) : GetCountedPurchases(request, save);
        if (!save.IsValid) throw new BadRequestException("The uploaded save has values that no game can reach");
        // The save can have another player's id if this computer was signed out and the game doesn't know it yet. The error informs the game.
        var hasOtherId = !string.IsNullOrEmpty(save.FbUserId) && save.FbUserId != Players.GetPlayerId(request);
        if (hasOtherId) Players.ThrowIfSignedOut(request);
        return save;
    }

    /// <summary>Returns the purchases in a save from an older version of the game. Such a save only has the number of purchases of each product.</summary>
    private List<SavedPurchase> GetCountedPurchases(ServiceRequest request, SyncData save)
    {
        var stored = service.Documents.Get<StoredSave>(DocumentKey(Players.GetPlayerId(request)));
        return SavedPurchase.FromCounts(save.PurchaseRecord, stored?.GetSave().Purchases);
    }

    private ServiceResponse Encrypt(object response) =>
        ServiceResponse.Text(Cipher.Encrypt(getCipherKey(), JsonConvert.SerializeObject(response), PaddingMode.PKCS7));

    private static string DocumentKey(string playerId) => $"save/{playerId}";

    /// <summary>A player's save in the store. The names in its JSON can't change.</summary>
    /// <param name="FirstComputerId">The id of the first computer that uploaded a save after the player had signed in.</param>
    /// <param name="Purchases">Null in old saves, which only have the counts in <see cref="SyncData.PurchaseRecord"/>.</param>
    private sealed record StoredSave(
        [property: JsonProperty("Record")] SyncData SaveWithoutPurchases,
        [property: JsonProperty("First")] string? FirstComputerId,
        List<SavedPurchase>? Purchases = null)
    {
        /// <summary>Returns the player's save, including the purchases. They are stored separately in <see cref="Purchases"/>.</summary>
        public SyncData GetSave()
        {
            SaveWithoutPurchases.Purchases = Purchases ?? SavedPurchase.FromCounts(SaveWithoutPurchases.PurchaseRecord);
            return SaveWithoutPurchases;
        }
    }
}
