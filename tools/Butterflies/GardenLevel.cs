using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Game;
using Quillet.Tools.Levels;

namespace Quillet.Tools.Butterflies;

/// <summary>A level of the gardens as it is stored in its file.</summary>
/// <param name="Butterflies">The cells on which butterflies always sit at the start.</param>
/// <param name="Target">How many butterflies the player has to catch.</param>
/// <param name="AtStart">How many more butterflies are placed at random cells at the start.</param>
/// <param name="MostAtOnce">The maximum number of butterflies on the board.</param>
internal sealed record GardenLevel(
    Level Level, (int Row, int Column)[] Butterflies, int Moves, int Target, int Rate, int LowestRate, int AtStart, int MostAtOnce)
{
    /// <summary>The number that stands for a butterfly in the file.</summary>
    private const int ButterflyType = 1;

    /// <summary>Whether the level teaches the game. Catches then don't reveal further butterflies.</summary>
    public bool Teaches { get; init; }

    /// <summary>Whether the level teaches chains: after the first catch, each one reveals another butterfly.</summary>
    public bool TeachesChains { get; init; }

    public static GardenLevel Read(JObject json) => new(json.ToObject<Level>()!,
        [.. json["itemDataList"]!.Select(static item => ((int)item["row"]!, (int)item["col"]!))],
        (int)json["move"]!, (int)json["target"]!, (int)json["rate"]!, (int)json["lowestRate"]!, (int)json["generateCount"]!, (int)json["maxCount"]!);

    public string ToJson()
    {
        var json = JObject.FromObject(Level);
        json["itemDataList"] =
            new JArray(Butterflies.Select(static place => new JObject { ["type"] = ButterflyType, ["row"] = place.Row, ["col"] = place.Column }));
        json["move"] = Moves;
        json["target"] = Target;
        json["rate"] = Rate;
        json["lowestRate"] = LowestRate;
        json["generateCount"] = AtStart;
        json["maxCount"] = MostAtOnce;
        return json.ToString(Formatting.None);
    }

    /// <summary>Simulates players and returns how many win. They play the same each time, since each has a fixed random seed.</summary>
    /// <param name="careful">Whether they prefer words with many butterflies. Otherwise they find words in random order.</param>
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
        var rules = new ButterflyRules([.. spots.Values], words, chance.Next)
        {
            Moves = Moves, Target = Target, MaxButterflies = MostAtOnce, ChainChance = Rate, MinChainChance = LowestRate,
        };
        foreach (var place in Butterflies) spots[place].IsOccupied = true;
        rules.AddButterflies(AtStart);
        if (Teaches) rules.RevealMode = WantButterfly.MustNone;
        while (!rules.IsWon && !rules.IsLost && !rules.NeedsMoves)
        {
            var openWords = words.Where(static word => word.Any(static spot => !spot.IsShown)).ToArray();
            chance.Shuffle(openWords);
            rules.Moves--;
            var word = careful ? openWords.MaxBy(static word => word.Count(static spot => spot.IsOccupied))! : openWords[0];
            var caught = rules.Reveal(word);
            if (caught.Count == 0) continue;
            rules.Refill();
            if (TeachesChains) rules.RevealMode = WantButterfly.MustHave;
        }
        return rules.IsWon;
    }
}
