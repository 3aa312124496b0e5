using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>Sends the gift packs and sales that the calendar in "offers.json" has for this time.</summary>
internal static class OfferEndpoints
{
    private const string SourceFile = "offers.json";

    public static void AddTo(GameService service)
    {
        var getCalendar = service.CacheUntilChanged(() => service.Read<Calendar>(SourceFile), SourceFile);
        service.AddEndpointWithTestPath("PUT", "/quilletABusiness", request =>
        {
            var offerRequest = request.ReadBody<ReqGiftData>();
            var (turn, turnNumber, end) = getCalendar().GetTurn(service.Now.UtcDateTime);
            var ids = Enumerable.Range(turnNumber * Calendar.MaxOffersPerTurn, turn.Offers.Length).ToArray();
            var boughtIds = UpdateBoughtIds(service.Documents, $"bought/{service.Players.GetPlayerId(request)}", ids, [.. offerRequest.Bought ?? []]);
            var timeLeft = end - service.Now.UtcDateTime;
            return DataResponse.From(turn.Offers.Zip(ids, (offer, id) => CreateOffer(offer, id, timeLeft, boughtIds.Contains(id))));
        });
    }

    /// <summary>
    /// Stores which of the current offers the player has bought, and returns all of them. A game reports its purchases with each request, so
    /// none is lost while the game is offline.
    /// </summary>
    private static int[] UpdateBoughtIds(DocumentStore documents, string key, int[] currentIds, int[] reportedIds)
    {
        int[] newIds = [.. currentIds.Intersect(reportedIds)];
        return newIds.Length > 0
            ? documents.Update<int[]>(key, storedIds => [.. currentIds.Intersect([.. storedIds ?? [], .. newIds])])
            : documents.Get<int[]>(key) ?? [];
    }

    private static JObject CreateOffer(JObject offer, int id, TimeSpan timeLeft, bool isBought) =>
        new(offer) { ["GiftId"] = id, ["Time"] = (int)Math.Ceiling(timeLeft.TotalSeconds), ["BuyStatus"] = isBought };

    // The names of the properties are keys in the file.

    /// <summary>A period of the calendar, with the offers that run in it. A turn without offers is a pause.</summary>
    private sealed class Turn
    {
        [Range(1, 1_000_000)] public int Days { get; init; } = 1;
        [MaxLength(Calendar.MaxOffersPerTurn)] public JObject[] Offers { get; init; } = [];
    }

    /// <summary>After the last turn, the calendar starts again with the first one.</summary>
    private sealed record Calendar(DateTime From, [property: Required, MinLength(1)] Turn[] Turns)
    {
        /// <summary>Each turn reserves this many ids, so that every offer has its own.</summary>
        public const int MaxOffersPerTurn = 4;

        /// <summary>Returns the current turn, its number since the calendar began, and its end.</summary>
        public (Turn Turn, int Number, DateTime End) GetTurn(DateTime now)
        {
            var daysPerRound = Turns.Sum(static turn => turn.Days);
            var round = (int)Math.Floor((now - From).TotalDays / daysPerRound);
            var end = From.AddDays(round * daysPerRound);
            for (var i = 0; ; i++)
            {
                end = end.AddDays(Turns[i].Days);
                if (now < end) return (Turns[i], round * Turns.Length + i, end);
            }
        }
    }
}
