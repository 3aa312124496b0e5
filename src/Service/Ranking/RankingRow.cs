using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>A row in a table of the weekly ranking. Its JSON is reused, because creating it takes most of the time of a request.</summary>
/// <param name="PlayerId">The id of the player; empty for computer players.</param>
internal sealed record RankingRow(string PlayerId, int Points, JRaw Json)
{
    public static RankingRow Create(string playerId, int points, GloInfoCardModel values) =>
        new(playerId, points, new(JsonConvert.SerializeObject(values)));
}
