using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Game;
using Quillet.Tools.Levels;

namespace Quillet.Tools.Butterflies;

/// <summary>A level of the butterfly mode as it stands in its file: a crossword, what lies on it, and what is asked for.</summary>
/// <param name="Butterflies">The squares on which butterflies sit from the start.</param>
internal sealed record GardenLevel(Level Level, (int Row, int Column)[] Butterflies, int Moves, int Target, int Rate, int LowestRate, int AtStart, int MostAtOnce)
{
    private const int Butterfly = 1;

    /// <summary>Levels that teach leave less to chance; in the last of them each catch finds another after the first word.</summary>
    public bool Teaches { get; init; }
    public bool TeachesChains { get; init; }

    public static GardenLevel Read(JObject json) => new(json.ToObject<Level>()!,
        [.. json["itemDataList"]!.Select(static item => ((int)item["row"]!, (int)item["col"]!))],
        (int)json["move"]!, (int)json["target"]!, (int)json["rate"]!, (int)json["lowestRate"]!, (int)json["generateCount"]!, (int)json["maxCount"]!);

    public string ToJson()
    {
        var json = JObject.FromObject(Level);
        json["itemDataList"] =
            new JArray(Butterflies.Select(static place => new JObject { ["type"] = Butterfly, ["row"] = place.Row, ["col"] = place.Column }));
        (json["move"], json["target"], json["rate"], json["lowestRate"]) = (Moves, Target, Rate, LowestRate);
        (json["generateCount"], json["maxCount"]) = (AtStart, MostAtOnce);
        return json.ToString(Formatting.None);
    }

    /// <summary>How many of so many players win it.</summary>
    /// <param name="careful">They look for words with butterflies; others take any word.</param>
    public int CountWins(int players, bool careful)
    {
        var wins = 0;
        Parallel.For(0, players, player =>
        {
            if (TryWin(new(player), careful)) Interlocked.Increment(ref wins);
        });
        return wins;
    }

    public bool TryWin(Random chance, bool careful)
    {
        var (spots, words) = Level.CreateSpots();
        var meadow = new ButterflyRules([.. spots.Values], words, chance.Next)
        {
            Moves = Moves, Target = Target, MaxButterflies = MostAtOnce, Rate = Rate, LowestRate = LowestRate,
        };
        foreach (var place in Butterflies) spots[place].IsOccupied = true;
        meadow.AddButterflies(AtStart);
        if (Teaches) meadow.Wants = WantButterfly.MustNone;
        while (!meadow.IsWon && !meadow.IsLost && !meadow.NeedsMoves)
        {
            var open = words.Where(static word => word.Any(static spot => !spot.IsShown)).ToArray();
            chance.Shuffle(open);
            meadow.Moves--;
            if (meadow.Reveal(careful ? open.MaxBy(static word => word.Count(static spot => spot.IsOccupied))! : open[0]).Count == 0) continue;
            meadow.Refill();
            if (TeachesChains) meadow.Wants = WantButterfly.MustHave;
        }
        return meadow.IsWon;
    }
}
