using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>Sends the shop's current offers. The calendar in "offers.json" defines when each offer is available.</summary>
internal static class OfferEndpoints
{
    private const string SourceFile = "offers.json";

    public static void AddTo(GameService service)
    {
        var getCalendar = service.Content.CacheUntilChanged(() => service.Content.Read<Calendar>(SourceFile), SourceFile);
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
    /// Stores which of the current offers the player has bought, and returns their ids. Games send their purchases with each request, so purchases made
    /// offline are included.
    /// </summary>
    private static int[] UpdateBoughtIds(DocumentStore documents, string key, int[] currentIds, int[] reportedIds)
    {
        // Intersect creates a hash set of its argument. Pass the short list, because a client could choose thousands of ids with the same hash.
        int[] newIds = [.. reportedIds.Intersect(currentIds)];
        return newIds.Length > 0
            ? documents.Update<int[]>(key, storedIds => [.. currentIds.Intersect([.. storedIds ?? [], .. newIds])])
            : documents.Get<int[]>(key) ?? [];
    }

    private static JObject CreateOffer(JObject offer, int id, TimeSpan timeLeft, bool isBought) =>
        new(offer) { ["GiftId"] = id, ["Time"] = (int)Math.Ceiling(timeLeft.TotalSeconds), ["BuyStatus"] = isBought };

    // These types are read from "offers.json". Their properties are named like the keys in that file.

    /// <summary>A period of some days, and the offers that are available during it. A period can also have no offers.</summary>
    private sealed class Turn
    {
        [Range(1, 1_000_000)] public int Days { get; init; } = 1;
        [MaxLength(Calendar.MaxOffersPerTurn)] public JObject[] Offers { get; init; } = [];
    }

    /// <summary>The periods in which offers are available. After the last period, the first one begins again.</summary>
    private sealed record Calendar(DateTime From, [property: Required, MinLength(1)] Turn[] Turns)
    {
        /// <summary>The maximum number of offers in a period. Offer ids are calculated from it, so that each offer has its own.</summary>
        public const int MaxOffersPerTurn = 4;

        /// <summary>Returns the current period, its number since the calendar began, and when it ends.</summary>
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
