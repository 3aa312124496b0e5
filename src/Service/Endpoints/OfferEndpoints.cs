using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json.Linq;

namespace Quillet.Service.Endpoints;

/// <summary>
/// Packs and sales, one after the other by the calendar of "offers.json". "Time" is what is left of the present one, and
/// "BuyStatus" marks what the player has bought of it.
/// </summary>
internal static class OfferEndpoints
{
    private const string File = "offers.json";

    public static void AddTo(GameService service)
    {
        var calendar = service.CacheUntilChanged(() => service.Read<Calendar>(File), File);
        // Test builds have an address of their own, and the same answers.
        foreach (var build in new[] { "", "Test" })
        {
            service.Add("PUT", "/quilletABusiness" + build, call =>
            {
                var asked = call.ReadBody<ReqGiftData>();
                var (turn, number, end) = calendar().At(service.Now.UtcDateTime);
                var ids = Enumerable.Range(number * Calendar.MostOffers, turn.Offers.Length).ToArray();
                var bought = Bought(service.Documents, $"bought/{service.Players.GetPlayerId(call)}", ids, [.. asked.Bought ?? []]);
                return DataResponse.From(turn.Offers.Zip(ids, (offer, id) => Present(offer, id, end - service.Now.UtcDateTime, bought.Contains(id))));
            });
        }
    }

    /// <summary>A game says what was bought with each question, so that nothing is lost while it is offline.</summary>
    private static int[] Bought(DocumentStore documents, string key, int[] offered, int[] news)
    {
        news = [.. offered.Intersect(news)];
        return news.Length > 0
            ? documents.Change<int[]>(key, before => [.. offered.Intersect([.. before ?? [], .. news])])
            : documents.Get<int[]>(key) ?? [];
    }

    private static JObject Present(JObject offer, int id, TimeSpan left, bool bought) =>
        new(offer) { ["GiftId"] = id, ["Time"] = (int)Math.Ceiling(left.TotalSeconds), ["BuyStatus"] = bought };

    private sealed class Turn
    {
        [Range(1, 1_000_000)] public int Days { get; init; } = 1;
        [MaxLength(Calendar.MostOffers)] public JObject[] Offers { get; init; } = [];
    }

    private sealed record Calendar(DateTime From, [property: Required, MinLength(1)] Turn[] Turns)
    {
        /// <summary>In one turn, so that each offer has a number of its own.</summary>
        public const int MostOffers = 4;

        /// <summary>Which turn it is, the how many-eth of all, and when it ends.</summary>
        public (Turn Turn, int Number, DateTime End) At(DateTime now)
        {
            var days = Turns.Sum(static turn => turn.Days);
            var round = (int)Math.Floor((now - From).TotalDays / days);
            var end = From.AddDays(round * days);
            for (var i = 0; ; i++)
            {
                end = end.AddDays(Turns[i].Days);
                if (now < end) return (Turns[i], round * Turns.Length + i, end);
            }
        }
    }
}
