using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Game;
using Quillet.Tools.Levels;

namespace Quillet.Tools.Butterflies;

/// <summary>A level of the gardens as it is stored in its file.</summary>
/// <param name="FixedButterflies">The cells on which butterflies always sit at the start.</param>
/// <param name="Moves">How many words the player can find before the level is lost.</param>
/// <param name="Target">How many butterflies the player has to catch.</param>
/// <param name="ChainChance">See <see cref="ButterflyRules.ChainChance"/>.</param>
/// <param name="MinChainChance">See <see cref="ButterflyRules.MinChainChance"/>.</param>
/// <param name="RandomButterflies">How many more butterflies are placed at random cells at the start.</param>
/// <param name="MaxButterflies">The maximum number of butterflies on the board.</param>
internal sealed record GardenLevel(
    Level Level, (int Row, int Column)[] FixedButterflies, int Moves, int Target, int ChainChance, int MinChainChance, int RandomButterflies,
    int MaxButterflies)
{
    /// <summary>The number that stands for a butterfly in the file.</summary>
    private const int ButterflyType = 1;

    /// <summary>Whether the level teaches the game. Catches then don't reveal further butterflies.</summary>
    public bool IsTutorial { get; init; }

    /// <summary>Whether the level teaches chains: after the first catch, each one reveals another butterfly.</summary>
    public bool IsChainTutorial { get; init; }

    public static GardenLevel Read(JObject json) => new(json.ToObject<Level>()!,
        [.. json["itemDataList"]!.Select(static item => ((int)item["row"]!, (int)item["col"]!))],
        (int)json["move"]!, (int)json["target"]!, (int)json["rate"]!, (int)json["lowestRate"]!, (int)json["generateCount"]!, (int)json["maxCount"]!);

    public string ToJson()
    {
        var json = JObject.FromObject(Level);
        json["itemDataList"] =
            new JArray(FixedButterflies.Select(static place => new JObject { ["type"] = ButterflyType, ["row"] = place.Row, ["col"] = place.Column }));
        json["move"] = Moves;
        json["target"] = Target;
        json["rate"] = ChainChance;
        json["lowestRate"] = MinChainChance;
        json["generateCount"] = RandomButterflies;
        json["maxCount"] = MaxButterflies;
        return json.ToString(Formatting.None);
    }

    /// <summary>Returns the level with the highest target that the given share of careful players still reaches.</summary>
    /// <param name="players">How many players are simulated.</param>
    public GardenLevel RaiseTarget(int players, double wantedShare)
    {
        var level = this;
        while (true)
        {
            var harderLevel = level with { Target = level.Target + 1 };
            if (harderLevel.CountWins(players, careful: true) < wantedShare * players) return level;
            level = harderLevel;
        }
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
            Moves = Moves, Target = Target, MaxButterflies = MaxButterflies, ChainChance = ChainChance, MinChainChance = MinChainChance,
        };
        foreach (var place in FixedButterflies) spots[place].IsOccupied = true;
        rules.AddButterflies(RandomButterflies);
        if (IsTutorial) rules.RevealMode = WantButterfly.MustNone;
        while (!rules.IsWon && !rules.IsLost && !rules.NeedsMoves)
        {
            var openWords = words.Where(static word => word.Any(static spot => !spot.IsShown)).ToArray();
            chance.Shuffle(openWords);
            rules.Moves--;
            var word = careful ? openWords.MaxBy(static word => word.Count(static spot => spot.IsOccupied))! : openWords[0];
            var caught = rules.Reveal(word);
            if (caught.Count == 0) continue;
            rules.Refill();
            if (IsChainTutorial) rules.RevealMode = WantButterfly.MustHave;
        }
        return rules.IsWon;
    }
}
